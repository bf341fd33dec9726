namespace PawBrawl.Engine.Sound;

/// <summary>The game is heard from where this stands. Of several the one that was switched on last is heard with.</summary>
public sealed class Ear : Component
{
    static SoundListener Listener => SoundEngine.Current.Listener;

    protected override void OnEnabled() => Listener.Ears.Add(this);

    protected override void OnDisabled() => Listener.Ears.Remove(this);

    protected override void OnLateUpdate()
    {
        if (!ReferenceEquals(Listener.Ears[^1], this)) return;
        (Listener.Position, Listener.Rotation) = (Object.Position, Object.Rotation);
    }
}
