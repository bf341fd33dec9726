using PawBrawl.Engine.Sound;

namespace PawBrawl.Services.Audio.Clips;

/// <summary>A sound that <see cref="AudioElement"/>s can play: one event of the banks. Two of the same name are the same.</summary>
public sealed record AudioClip(string Name)
{
    /// <summary>Seconds of one run; 0 while no bank has it.</summary>
    public float Length => SoundEngine.Current.LengthOf(Name) ?? 0;
}
