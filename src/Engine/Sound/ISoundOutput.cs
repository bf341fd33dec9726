namespace PawBrawl.Engine.Sound;

/// <summary>Writes the next samples, left and right in turn. May be called on any thread.</summary>
public delegate void SoundPull(Span<float> samples);

/// <summary>A sound device: the only thing the mixer needs of the outside.</summary>
public interface ISoundOutput : IDisposable
{
    /// <summary>Begins to pull. False when there is no device that works; the game then goes on in silence.</summary>
    bool Start(SoundPull pull);
}
