using PawBrawl.Engine.Graphics;

namespace PawBrawl.App.Cameras;

/// <summary>Tells when an object comes into the camera's picture and leaves it. Waits for its first user.</summary>
public sealed class VisibleListener : TQBehaviour
{
    public event Action? OnScreenEnter, OnScreenExit;

    public bool IsOnScreen { get; private set; }

    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        bool isSeen = Visuals.Current.Cameras.Exists(camera => Sees(camera));
        if (isSeen == IsOnScreen) return;
        IsOnScreen = isSeen;
        (isSeen ? OnScreenEnter : OnScreenExit)?.Invoke();
    }

    /// <summary>Any part of what is drawn here; of an empty object its place.</summary>
    bool Sees(Camera camera)
    {
        if (!camera.Sees(Object.Layer)) return false;
        if (Get<Renderer>() is not { } drawn) return camera.CanSee(Object.Position, 0);
        return drawn.Enabled && drawn.Bounds is var (centre, radius) && camera.CanSee(centre, radius);
    }
}
