namespace PawBrawl.Services.Audio;

public sealed partial class FmodAudioPlayer
{
    /// <summary>Seconds after a fade until its end is told.</summary>
    const float c_FadeMargin = .1f;

    readonly Dictionary<EFmodBusTarget, FmodBusHandler> m_AllBus = [];

    public FmodBusHandler? BusMaster { get; set; }
    public FmodBusHandler? BusMusic { get; set; }
    public FmodBusHandler? BusEffects { get; set; }
    public FmodBusHandler? BusReverb { get; set; }

    /// <summary>Makes the buses; called once the master banks are in.</summary>
    public void Init()
    {
        if (m_AwakeFailed) return;
        try
        {
            m_AllBus[EFmodBusTarget.Master] = BusMaster = new(EFmodBus.Master, 1);
            m_AllBus[EFmodBusTarget.Music] = BusMusic = new(EFmodBus.Music, 1);
            m_AllBus[EFmodBusTarget.Effects] = BusEffects = new(EFmodBus.Effects, 1);
            m_AllBus[EFmodBusTarget.Reverb] = BusReverb = new(EFmodBus.Reverb, 1);
        }
        catch (Exception e) { TQLog.Error("FmodAudioPlayer.Init() - " + e); }
    }

    /// <summary>None before the master banks are loaded.</summary>
    public FmodBusHandler? GetBus(EFmodBusTarget target) => m_AllBus.GetValueOrDefault(target);

    public void MuteBus(EFmodBusTarget target, bool mute)
    {
        if (m_AwakeFailed || GetBus(target) is not { } bus) return;
        Log($"{(mute ? "Mute" : "Unmute")} bus {target}");
        bus.Volume = mute ? 0 : bus.InitialVolume;
    }

    /// <param name="delay">Seconds.</param>
    /// <param name="onEnd">Called a moment after the fade, also when there is nothing to fade.</param>
    public void FadeBus(FmodBusHandler? bus, float delay, float start, float end, Action? onEnd = null)
    {
        if (m_AwakeFailed || bus == null)
        {
            onEnd?.Invoke();
            return;
        }
        bus.Fade(delay, start, end);
        if (onEnd != null) CoroutineManager.Delay(delay + c_FadeMargin, onEnd, mode: ECoroutinePersistanceMode.Persistent);
    }

    /// <summary>Fades to silence, then ends all sounds of the bus.</summary>
    /// <param name="lockBus">Refuses new ones afterwards, until it is faded in or reset.</param>
    public void FadeOutBus(EFmodBusTarget target, float delay, bool lockBus = true, Action? onEnd = null)
    {
        var bus = GetBus(target);
        Log($"Fade out bus {target}{Mark(lockBus)}");
        FadeBus(bus, delay, bus?.InitialVolume ?? 1, 0, () =>
        {
            StopBus(bus, lockBus, EFmodStopMode.Immediate);
            onEnd?.Invoke();
        });
    }

    public void FadeInBus(EFmodBusTarget target, float delay = 1, Action? onEnd = null)
    {
        var bus = GetBus(target);
        Log($"Fade in bus {target}");
        if (bus != null) bus.IsLocked = false;
        FadeBus(bus, delay, 0, bus?.InitialVolume ?? 1, onEnd);
    }

    public void StopBus(FmodBusHandler? bus, bool lockBus = false, EFmodStopMode stopMode = EFmodStopMode.AllowFadeOut)
    {
        if (m_AwakeFailed || bus == null) return;
        Log($"Stop bus {bus}{Mark(lockBus)}");
        bus.IsLocked = lockBus;
        bus.Stop(stopMode);
        if (bus == BusMusic || bus == BusMaster) ForgetMusic(fade: stopMode == EFmodStopMode.AllowFadeOut);
    }

    /// <summary>Opens a locked bus again and brings it back to its level.</summary>
    public void ResetBus(EFmodBusTarget target)
    {
        if (m_AwakeFailed || GetBus(target) is not { } bus) return;
        Log($"Reset bus {target}");
        bus.IsLocked = false;
        bus.ResetFadePoints();
    }

    static string Mark(bool isLocked) => isLocked ? "[LOCKED]" : "";
}
