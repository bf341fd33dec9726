namespace PawBrawl.Services.Platform;

/// <summary>What <see cref="TimeProfiler"/> marks besides packages.</summary>
public enum ETimeProfile
{
    Scene = 0,
    Bundle = 1,
    Animations = 2,
    Sounds = 3,
}
