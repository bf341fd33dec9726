using PawBrawl.Engine.Animation;

namespace PawBrawl.Modes.CardBattle.Fighters;

/// <summary>Lets the boss roar where its clip says so. On the map it is small, and so is its voice.</summary>
public sealed class DireveridAnimationSoundEventListener : TQBehaviour, IAnimatorListener
{
    public void PlayRoarSound()
    {
        if (FmodAudioPlayer.IsInstanciated) FmodAudioPlayer.Instance.PlaySound(EFmodEvent.Boss_Roar1, Object.Position, volume: MathF.Min(1, MathF.Sqrt(Object.Scale.Y)));
    }

    void IAnimatorListener.OnClipEvent(string name, object? argument)
    {
        if (name == nameof(PlayRoarSound)) PlayRoarSound();
    }
}
