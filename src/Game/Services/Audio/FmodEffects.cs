namespace PawBrawl.Services.Audio;

/// <summary>Effects on buses, each under a key by which it is taken back. Waits for its first user.</summary>
public sealed class FmodEffects<T> where T : notnull
{
    readonly Dictionary<T, FmodFX> m_EffectsList = [];

    public void Volume(T id, EFmodBusTarget target, float vol) => ApplyEffect(id, new(EFmodEffectType.Volume, target, vol));
    public void Pan(T id, EFmodBusTarget target, float pan) => ApplyEffect(id, new(EFmodEffectType.Pan, target, pan));
    public void Pitch(T id, EFmodBusTarget target, float pitch) => ApplyEffect(id, new(EFmodEffectType.Pitch, target, pitch));
    public void FadeOut(T id, EFmodBusTarget target, float delay) => ApplyEffect(id, new(EFmodEffectType.FadeOut, target, 0, delay));
    public void FadeIn(T id, EFmodBusTarget target, float delay) => ApplyEffect(id, new(EFmodEffectType.FadeIn, target, 0, delay));
    public void LowPass(T id, EFmodBusTarget target, float gain) => ApplyEffect(id, new(EFmodEffectType.LowPass, target, gain));
    public void Reverb(T id, EFmodBusTarget target, float wet) => ApplyEffect(id, new(EFmodEffectType.Reverb, target, wet));

    /// <summary>Takes back the first effect that was given that key. False when there was none.</summary>
    public bool RemoveEffect(T id)
    {
        if (!m_EffectsList.Remove(id, out var fx)) return false;
        RevertEffect(fx);
        return true;
    }

    void ApplyEffect(T id, FmodFX fx)
    {
        m_EffectsList.TryAdd(id, fx);
        if (fx.Type == EFmodEffectType.FadeOut) fx.Handler?.Fade(fx.Delay, 1, 0);
        else if (fx.Type == EFmodEffectType.FadeIn) fx.Handler?.Fade(fx.Delay, 0, 1);
        else Set(fx, fx.Amplitude);
    }

    static void RevertEffect(FmodFX fx)
    {
        if (fx.Type == EFmodEffectType.FadeOut) fx.Handler?.Fade(fx.Delay, 0, 1);
        else if (fx.Type == EFmodEffectType.FadeIn) fx.Handler?.Fade(fx.Delay, 1, 0);
        else Set(fx, fx.Type is EFmodEffectType.Pan or EFmodEffectType.Reverb ? 0 : 1);
    }

    static void Set(FmodFX fx, float amplitude)
    {
        if (fx.Handler?.ChannelGroup is not { } group) return;
        switch (fx.Type)
        {
            case EFmodEffectType.Volume: group.Gain = amplitude; break;
            case EFmodEffectType.Pan: group.Pan = amplitude; break;
            case EFmodEffectType.Reverb: group.ReverbSend = amplitude; break;
            case EFmodEffectType.Pitch: group.Pitch = amplitude; break;
            case EFmodEffectType.LowPass: group.LowPassGain = Math.Clamp(amplitude, 0, 1); break;
        }
    }
}
