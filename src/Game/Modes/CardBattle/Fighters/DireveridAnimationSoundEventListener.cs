namespace PawBrawl.Modes.CardBattle.Fighters;

/// <summary>Lets the boss roar where its clip says so.</summary>
public sealed class DireveridAnimationSoundEventListener : TQBehaviour
{
    public void PlayRoarSound() => new SoundEvent(EFmodEvent.Boss_Roar1).Play();
}
