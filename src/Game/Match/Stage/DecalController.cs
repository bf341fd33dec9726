using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Graphics.Effects;

namespace PawBrawl.Match.Stage;

/// <summary>One picture on the ground, drawn by its child "Decal".</summary>
public sealed class DecalController : TQBehaviour
{
    DecalFadeIn? m_Fader;
    DecalProjector? m_Projector;

    public void DrawDecal(Material material)
    {
        if (m_Projector != null) m_Projector.SharedMaterials = [material];
        if (m_Fader != null) m_Fader.StartFade();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        var decal = Object.Find("Decal");
        (m_Fader, m_Projector) = (decal.Live()?.Get<DecalFadeIn>(), decal.Live()?.Get<DecalProjector>());
    }
}
