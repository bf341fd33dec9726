namespace PawBrawl.Services.Audio;

/// <summary>One effect on a bus.</summary>
public readonly struct FmodFX(EFmodEffectType type, EFmodBusTarget target, float amplitude = 0, float startDelay = 0)
{
    public readonly EFmodEffectType Type = type;

    /// <summary>None before the master banks are loaded.</summary>
    public readonly FmodBusHandler? Handler = target switch
    {
        EFmodBusTarget.Music => FmodAudioPlayer.Instance.BusMusic,
        EFmodBusTarget.Effects => FmodAudioPlayer.Instance.BusEffects,
        _ => FmodAudioPlayer.Instance.BusMaster,
    };

    /// <summary>Gain, side, share of the room, speed or openness, as the type wants it.</summary>
    public readonly float Amplitude = amplitude;

    /// <summary>Seconds of a fade.</summary>
    public readonly float Delay = startDelay;
}
