using System.Diagnostics.CodeAnalysis;

namespace PawBrawl.Services.Audio;

/// <summary>A sound that content files choose by the name of its event; nothing when left out.</summary>
public readonly record struct SoundEvent(Guid Id) : IParsable<SoundEvent>
{
    public bool IsSet => Id != Guid.Empty;

    /// <summary>Once, without a place. Silent where there is no sound.</summary>
    public void Play()
    {
        if (IsSet && FmodAudioPlayer.IsInstanciated) FmodAudioPlayer.Instance.PlaySound(Id);
    }

    public static SoundEvent Parse(string s, IFormatProvider? provider) => TryParse(s, provider, out var sound) ? sound : throw new FormatException($"There is no sound '{s}'.");

    public static bool TryParse([NotNullWhen(true)] string? s, IFormatProvider? provider, out SoundEvent result)
    {
        var id = s == null ? null : EFmodEvent.Find(s);
        result = new(id ?? default);
        return id != null;
    }
}
