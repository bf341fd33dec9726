using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Graphics.Cameras;
using PawBrawl.Match.Control;

namespace PawBrawl.Match.Fighters;

/// <summary>Out in the world: while the player walks, his shot draws back and looks ahead of him.</summary>
public sealed class VoduzCamera(VoduzManager manager) : TQObject
{
    /// <summary>What is added while he walks away from the camera, towards it, and across the picture.</summary>
    readonly record struct Border(float Top, float Bottom, float Side);

    const float c_CameraMinDist = 13, c_StillDamping = 3, c_Still = 0.03f, c_Diagonal = 0.25f, c_ZoomRate = 2;
    /// <summary>How much of the way ahead is taken: with all of it the player himself would leave the picture.</summary>
    const float c_AdaptativForwardFactor = 0.35f;
    const float c_LookaheadMin = 8, c_CameraTargetDampingRatio = 3;

    static readonly Border s_Portrait = new(3, -2, 6), s_Landscape = new(6, -4, 2), s_LookaheadAdd = new(10, 13, 0);

    CameraFraming? m_Framing;
    Vector3 m_Damping;
    Vector3? m_PrevCamTargetPos;

    /// <summary>Takes the shot that is on now, and begins at the player. Follows him from now on, also when it was switched off.</summary>
    public void ResetCam()
    {
        (TQActive, m_PrevCamTargetPos) = (true, null);
        if (CameraManager.CurrentVirtualCam.Live()?.Get<CameraFraming>() is { } framing && framing != m_Framing)
            (m_Framing, m_Damping) = (framing, new(framing.XDamping, framing.YDamping, framing.ZDamping));
        UpdateCam();
    }

    public override void Update()
    {
        base.Update();
        UpdateCam();
    }

    void UpdateCam()
    {
        if (m_Framing.Live() is not { } framing) return;
        var input = PlayerControls.Move;
        float length = Math.Min(input.Length(), 1);
        var view = framing.Object.Forward;
        float along = length > 0 ? Vector2.Dot(new(view.X, view.Z), Vector2.Normalize(input)) : 0;
        var damping = m_Damping * (length > c_Still ? 1 : c_StillDamping);
        (framing.XDamping, framing.YDamping, framing.ZDamping) = (damping.X, damping.Y, damping.Z);
        framing.CameraDistance = float.Lerp(framing.CameraDistance, c_CameraMinDist + Zoom(along) * length, Math.Min(c_ZoomRate * World.Clock.Delta, 1));
        LookAhead(along);
    }

    static float Zoom(float along)
    {
        var screen = Visuals.Current.ScreenSize;
        var add = screen.X > screen.Y ? s_Landscape : s_Portrait;
        float amount = Math.Abs(along), across = (1 - amount) * (1 - amount) * add.Side;
        return across + (amount <= c_Diagonal ? 0 : amount * (along > 0 ? add.Top : add.Bottom));
    }

    void LookAhead(float along)
    {
        var (at, navigator) = (manager.Object.Position, manager.Navigator);
        var speed = navigator.RigidBody.Velocity with { Y = 0 } / navigator.MaxSpeed;
        if (speed.LengthSquared() > 1) speed = Vector3.Normalize(speed);
        float ahead = c_LookaheadMin + MathF.Pow(Math.Abs(along), 3) * (along > 0 ? s_LookaheadAdd.Top : s_LookaheadAdd.Bottom);
        var target = Vector3.Lerp(m_PrevCamTargetPos ?? at, at + speed * (ahead * c_AdaptativForwardFactor), Math.Min(c_CameraTargetDampingRatio * World.Clock.Delta, 1));
        m_PrevCamTargetPos = target;
        manager.CameraTarget.Position = target;
    }
}
