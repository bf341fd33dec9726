using PawBrawl.Engine.Graphics;

namespace PawBrawl.App.Cameras;

/// <summary>Tells when an object comes into the camera's picture and leaves it.</summary>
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

    bool Sees(Camera camera) => camera.Sees(Object.Layer) && camera.WorldToViewport(Object.Position) is { Z: > 0, X: >= 0 and <= 1, Y: >= 0 and <= 1 };
}
