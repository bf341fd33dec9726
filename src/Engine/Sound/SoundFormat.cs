namespace PawBrawl.Engine.Sound;

/// <summary>The form in which all sound is made, mixed and handed out: floats, left and right in turn.</summary>
public static class SoundFormat
{
    /// <summary>Samples per second and side.</summary>
    public const int SampleRate = 48000;
}
