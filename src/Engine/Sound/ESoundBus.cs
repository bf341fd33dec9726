namespace PawBrawl.Engine.Sound;

/// <summary>The groups that sounds are mixed in. All four kinds of effects run through Effects, everything through Master.</summary>
public enum ESoundBus
{
    Master,
    Effects,
    Ambient,
    Player,
    Sfx,
    Interface,
    Music,

    /// <summary>What the shared room gives back.</summary>
    Reverb,
}
