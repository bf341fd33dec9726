/*
 * Offers two ways to stop; AllowFadeOut is 0, the default.
 */
namespace PawBrawl.Services.Audio;

public enum EFmodStopMode { AllowFadeOut, Immediate }
