namespace PawBrawl.Services.Audio.Clips;

/// <summary>
/// Fades at both ends of the clip, fades asked for once, and changes of volume. All are straight lines that end at the
/// absolute volume.
/// </summary>
public sealed partial class AudioElement
{
    float m_FadeInDuration, m_FadeOutDuration, m_OldVolume = 1;

    /// <summary>Its own, 1 as recorded.</summary>
    public float Volume { get; set; } = 1;

    /// <summary>With its group's.</summary>
    public float AbsoluteVolume => (Group?.Volume ?? 1) * Volume;

    /// <summary>Seconds at the beginning of the clip.</summary>
    public float FadeInDuration { get => m_FadeInDuration; set => (m_FadeInDuration, MustFadeIn) = (value, value > 0); }

    /// <summary>Seconds at the end of the clip.</summary>
    public float FadeOutDuration { get => m_FadeOutDuration; set => (m_FadeOutDuration, MustFadeOut) = (value, value > 0); }

    public bool MustFadeIn { get; private set; }
    public bool MustFadeOut { get; private set; }

    /// <summary>A fade that was asked for once runs.</summary>
    public bool Fading { get; set; }
    public float FadeOnceDuration { get; set; }
    public float FadeTimer { get; set; }

    public bool ChangingVolume { get; set; }
    public float ChangeVolumeDuration { get; set; }
    public float ChangeVolumeTimer { get; set; }

    /// <summary>Once a frame while no other fade runs.</summary>
    public void UpdateUsualFadeAndVolume()
    {
        float time = Time, fadeOutAt = (Clip?.Length ?? 0) - m_FadeOutDuration;
        if (MustFadeOut && time >= fadeOutAt) SetByTime(1 - Share(time - fadeOutAt, m_FadeOutDuration));
        else if (MustFadeIn && time <= m_FadeInDuration) SetByTime(Share(time, m_FadeInDuration));
        else if (!ChangingVolume) SourceVolume = AbsoluteVolume;
    }

    public void UpdateFadeInOnce() => SourceVolume = AbsoluteVolume * Share(FadeTimer += World.Clock.Delta, FadeOnceDuration);
    public void UpdateFadeOutOnce() => SourceVolume = AbsoluteVolume * (1 - Share(FadeTimer += World.Clock.Delta, FadeOnceDuration));

    public void StopFadeInOnce()
    {
        (FadeTimer, Fading) = (0, false);
        SourceVolume = AbsoluteVolume;
    }

    public void StopFadeOutOnce()
    {
        (FadeTimer, Fading) = (0, false);
        SourceVolume = 0;
        Stop();
    }

    /// <param name="changeDuration">Seconds.</param>
    public void SettingForVolumeChanged(float newVolume, float changeDuration)
    {
        (ChangeVolumeTimer, ChangeVolumeDuration, ChangingVolume) = (0, changeDuration, true);
        (m_OldVolume, Volume) = (AbsoluteVolume, newVolume);
    }

    public void UpdateChangeVolume() =>
        SourceVolume = float.Lerp(m_OldVolume, AbsoluteVolume, Share(ChangeVolumeTimer += World.Clock.Delta, ChangeVolumeDuration));

    public void StopChangeVolume()
    {
        (ChangeVolumeTimer, ChangingVolume) = (0, false);
        SourceVolume = AbsoluteVolume;
    }

    void SetByTime(float share)
    {
        SourceVolume = AbsoluteVolume * share;
        ChangingVolume = false;
    }

    static float Share(float time, float duration) => duration > 0 ? Math.Clamp(time / duration, 0, 1) : 1;
}
