namespace PawBrawl.Engine.Sound;

/// <summary>Gets the samples of both sides.</summary>
public delegate void SoundTap(ReadOnlySpan<float> left, ReadOnlySpan<float> right);
