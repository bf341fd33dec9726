/*
 * Numbers the effect kinds explicitly, so reordering members changes no value.
 */
namespace PawBrawl.Services.Audio;

public enum EFmodEffectType
{
    Volume = 0,
    Pan = 1,
    Reverb = 2,
    Pitch = 3,
    FadeOut = 4,
    FadeIn = 5,
    LowPass = 6,
}
