using PawBrawl.Engine.Interface;

namespace PawBrawl.Engine.Graphics.Cameras;

/// <summary>
/// A shot that the game's camera can take. The enabled one with the highest priority is live; among equals, the one
/// raised last. Without a way to follow on the same object it stands where its object does.
/// </summary>
public sealed class VirtualCamera : Component
{
    int m_Priority;

    public int Priority
    {
        get => m_Priority;
        set => (m_Priority, Raised) = (value, ++Visuals.Current.CamerasRaised);
    }

    public float FieldOfView { get; set; } = 30;

    /// <summary>In windows so narrow that the interface shrinks, the picture shrinks with it and shows more above and below: what stands behind an area stays there.</summary>
    public bool KeepsWidth { get; set; }

    /// <summary>Seconds in which the picture comes here. None takes the brain's own time.</summary>
    public float? BlendTime { get; set; }

    /// <summary>Faced all the time. None keeps the object's own direction.</summary>
    public SceneObject? LookAt { get; set; }

    public SceneObject? Follow { get; set; }

    /// <summary>When the priority was last written.</summary>
    internal int Raised { get; private set; }

    internal CameraShot Shot => new(Object.Position, Object.Rotation, SeenField);

    /// <summary>In the window as it is.</summary>
    public float SeenField
    {
        get
        {
            if (!KeepsWidth) return FieldOfView;
            var screen = Visuals.Current.ScreenSize;
            float shrinks = MathF.Max(1, Canvas.c_NarrowestWidth / Canvas.c_Height * screen.Y / screen.X);
            return 2 * MathF.Atan(shrinks * MathF.Tan(FieldOfView * Angles.ToRadians / 2)) * Angles.ToDegrees;
        }
    }

    internal void Move(float seconds)
    {
        if (Object.Get<CameraFollower>() is { Enabled: true } follower && Follow != null) follower.Move(this, seconds);
        if (LookAt != null) Object.LookAt(LookAt.Position);
    }

    /// <summary>The next step takes its place at once, without damping.</summary>
    public void Snap() => Object.Get<CameraFollower>()?.Snap();

    protected override void OnEnabled()
    {
        Raised = ++Visuals.Current.CamerasRaised;
        Visuals.Current.VirtualCameras.Add(this);
        Snap();
    }

    protected override void OnDisabled() => Visuals.Current.VirtualCameras.Remove(this);
}
