using System.Numerics;
using PawBrawl.Engine.Animation;

namespace PawBrawl.Engine.Graphics.Cameras;

/// <summary>
/// Carries its camera to the live virtual camera: blending when another one becomes live, cutting when it was switched
/// off and on again in between.
/// </summary>
public sealed class CameraBrain : Component
{
    static readonly Curve s_Ease = Curve.EaseInOut;

    Camera m_Camera = null!;
    VirtualCamera? m_Live;
    CameraShot m_Base, m_From;
    float m_Blended;

    /// <summary>After each step, with the camera where it will be drawn from.</summary>
    public event Action<Camera>? Updated;

    /// <summary>Seconds from one shot to the next.</summary>
    public float BlendTime { get; set; } = 1;

    /// <summary>Goes on moving while the game is paused.</summary>
    public bool IgnoreTimeScale { get; set; }

    /// <summary>Ends a running blend.</summary>
    public void Cut()
    {
        m_Live = null;
        foreach (var camera in Visuals.Current.VirtualCameras) camera.Snap();
    }

    protected override void OnCreate() => m_Camera = Object.GetOrAdd<Camera>();

    protected override void OnEnabled()
    {
        m_Live = null;
        Visuals.Current.Brains.Add(this);
    }

    protected override void OnDisabled() => Visuals.Current.Brains.Remove(this);

    internal void Step()
    {
        float seconds = IgnoreTimeScale ? World.Clock.RealDelta : World.Clock.Delta;
        if (Choose() is { } next)
        {
            float time = next.BlendTime ?? BlendTime;
            if (next != m_Live) (m_From, m_Blended, m_Live) = (m_Base, m_Live == null || time <= 0 ? 1 : 0, next);
            next.Move(seconds);
            m_Blended = time > 0 ? MathF.Min(1, m_Blended + seconds / time) : 1;
            m_Base = m_Blended < 1 ? CameraShot.Blend(m_From, next.Shot, s_Ease.At(m_Blended)) : next.Shot;
            var (move, turn) = Object.Get<ImpulseSource>()?.Shake(seconds) ?? default;
            Object.Place(m_Base.Position + Vector3.Transform(move, m_Base.Rotation), Quaternion.Normalize(m_Base.Rotation * Angles.ToRotation(turn)));
            m_Camera.FieldOfView = m_Base.FieldOfView;
        }
        Updated?.Invoke(m_Camera);
    }

    static VirtualCamera? Choose()
    {
        VirtualCamera? best = null;
        foreach (var camera in Visuals.Current.VirtualCameras)
            if (best == null || (camera.Priority, camera.Raised).CompareTo((best.Priority, best.Raised)) > 0) best = camera;
        return best;
    }
}
