namespace PawBrawl.Engine.Sound;

/// <summary>The game is heard from where this stands.</summary>
public sealed class Ear : Component
{
    protected override void OnLateUpdate()
    {
        var listener = SoundEngine.Current.Listener;
        (listener.Position, listener.Rotation) = (Object.Position, Object.Rotation);
    }
}
