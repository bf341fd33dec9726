namespace PawBrawl.Services.Audio.Clips;

/// <summary>What a key of the <see cref="SoundManager"/> plays: one clip.</summary>
public class AudioReference(string clipPath = "", float volume = 1, bool recorded = false)
{
    public virtual string? ClipPath { get; set; } = clipPath;

    /// <summary>Kept for callers; elements start at their own.</summary>
    public virtual float Volume { get; set; } = volume;

    /// <summary>Whether it belongs into replays; kept for callers.</summary>
    public bool Recorded => recorded;

    public AudioClip? Clip => LoadClip();

    /// <summary>A new element is about to be made for it.</summary>
    public virtual void OnNewAudioElement() { }

    /// <summary>Adjusts an element that was made for it.</summary>
    public virtual void InitializeAudioElement(AudioElement element) { }

    public virtual AudioClip? LoadClip() => SoundManager.Instance.LoadClipFromPath(ClipPath);
}
