using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.Engine.Physics;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Looks;

namespace PawBrawl.Modes.ActionWorld.Exploration;

/// <summary>Lets the player be seen through what stands between him and the camera: that is on the layer "SeeThrough" meanwhile.</summary>
public sealed class MaskAroundCam : TQBehaviour
{
    const string c_Accept = "AcceptSeeThrough", c_SeeThrough = "SeeThrough";
    const int c_Most = 50;

    readonly List<Collider> m_AroundCamSeeThrough = [];
    readonly Collider[] m_Found = new Collider[c_Most];
    int m_Accept, m_SeeThrough;
    uint m_Mask;

    protected override void OnStart()
    {
        base.OnStart();
        (m_Accept, m_SeeThrough, m_Mask) = (World.Layers.Find(c_Accept), World.Layers.Find(c_SeeThrough), World.Layers.Mask(c_Accept));
        DitheringEffect.EnableDithering();
        DitheringEffect.RefreshDitheringRenderScale();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (CameraManager.Camera is not { } camera) return;
        var (eye, avatar) = (camera.Object.Position, VoduzManager.Player.Live()?.Object.Position ?? Vector3.Zero);
        Object.LookAt(eye);
        DitheringEffect.SetPlace(avatar);
        Release(eye, Vector3.DistanceSquared(eye, avatar));
        var below = eye with { Y = avatar.Y };
        int found = PhysicsWorld.Current.OverlapSphere(below, Vector3.Distance(below, avatar), m_Mask, m_Found);
        foreach (var collider in m_Found.AsSpan(0, found))
        {
            m_AroundCamSeeThrough.Add(collider);
            collider.Object.SetLayer(m_SeeThrough);
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        DitheringEffect.DisableDithering();
    }

    /// <summary>What is behind the player, or gone.</summary>
    void Release(Vector3 eye, float toAvatar) => m_AroundCamSeeThrough.RemoveAll(collider =>
    {
        if (collider == null) return true;
        if (Vector3.DistanceSquared(eye, collider.Object.Position) <= toAvatar) return false;
        collider.Object.SetLayer(m_Accept);
        return true;
    });
}
