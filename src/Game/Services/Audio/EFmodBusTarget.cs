namespace PawBrawl.Services.Audio;

/// <summary>The buses that the game turns up and down.</summary>
public enum EFmodBusTarget
{
    Master = 0,
    Music = 1,
    Effects = 2,
    Reverb = 3,
}
