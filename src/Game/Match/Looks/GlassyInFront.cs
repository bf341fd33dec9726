using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Looks;

/// <summary>Something large that thins out in front of an avatar whom the player may see. One at a time: his own first, then who is nearest.</summary>
public sealed class GlassyInFront : TQBehaviour
{
    const string c_Place = "_Position";
    const float c_Behind = 4, c_OwnFirst = 0.5f, c_Moves = 0.05f;

    MeshRenderer? m_Renderer;
    Material? m_Place;
    Vector3 m_Shown;

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Renderer = Get<MeshRenderer>();
        Enabled = !World.Options.Headless && m_Renderer != null;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (WhoIsBehind() is not { } avatar)
        {
            if (m_Place != null) m_Renderer!.Overrides = m_Place = null;
            return;
        }
        var place = avatar.Object.Position;
        if (m_Place != null && Vector3.Distance(place, m_Shown) < c_Moves) return;
        if (m_Place == null) m_Renderer!.Overrides = m_Place = new Material();
        m_Place.SetVector(c_Place, new Vector4(m_Shown = place, 0));
    }

    VoduzNetworker? WhoIsBehind()
    {
        if (!VoduzNetworker.IsMainPlayerSet || Visuals.Current.MainCamera is not { } camera) return null;
        var (me, own, eye) = (VoduzNetworker.MainPlayer, Object.Position, camera.Object.Position);
        float nearest = c_Behind, depth = Vector3.DistanceSquared(own, eye);
        VoduzNetworker? behind = null;
        foreach (var avatar in VoduzNetworker.Players)
        {
            var place = avatar.Object.Position;
            float distance = Vector3.Distance(place, own) * (avatar == me ? c_OwnFirst : 1);
            if (distance > nearest || Vector3.DistanceSquared(place, eye) < depth || avatar.Killed || avatar.UnitHider.IsHiddenFrom(me.Team)) continue;
            (nearest, behind) = (distance, avatar);
        }
        return behind;
    }
}
