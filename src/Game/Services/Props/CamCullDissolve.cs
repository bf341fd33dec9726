using System.Numerics;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.Services.Props;

/// <summary>Tells its material where someone is, so that the surface can open around him. Waits for its first user: what stands in an arena has GlassyInFront, which finds him by itself.</summary>
public sealed class CamCullDissolve : Component
{
    [Setting] SceneObject? m_ObjectToTrack = null;

    Material? m_MaterialRef;

    protected override void OnCreate() => m_MaterialRef = Get<Renderer>()?.Material;

    protected override void OnUpdate()
    {
        if (m_ObjectToTrack == null) return;
        m_MaterialRef = m_MaterialRef.Live() ?? Get<Renderer>()?.Material;
        m_MaterialRef.Live()?.SetVector("_Position", new Vector4(m_ObjectToTrack.Position, 0));
    }
}
