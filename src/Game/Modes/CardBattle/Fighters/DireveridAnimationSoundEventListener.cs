using PawBrawl.Engine.Animation;

namespace PawBrawl.Modes.CardBattle.Fighters;

/// <summary>Lets the boss roar where its clip says so.</summary>
public sealed class DireveridAnimationSoundEventListener : TQBehaviour, IAnimatorListener
{
    public void PlayRoarSound() => new SoundEvent(EFmodEvent.Boss_Roar1).Play();

    void IAnimatorListener.OnClipEvent(string name, object? argument)
    {
        if (name == nameof(PlayRoarSound)) PlayRoarSound();
    }
}
