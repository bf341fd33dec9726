namespace PawBrawl.Services.Audio.Clips;

/// <summary>Several clips whose elements are kept when they end, for sounds that come often.</summary>
public sealed class RandomizedAudioReference(IReadOnlyList<string> clipPaths, float volume = 1, bool recorded = false) : MultiAudioReference(clipPaths, volume, recorded)
{
    public override void InitializeAudioElement(AudioElement element) => (element.DestroySourceOnStop, element.UnloadClipOnStop) = (false, false);
}
