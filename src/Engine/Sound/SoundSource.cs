namespace PawBrawl.Engine.Sound;

/// <summary>Plays one event of the banks for its object, and ends with it.</summary>
public sealed class SoundSource : Component
{
    SoundInstance? m_Playing;
    bool m_IsPaused;

    /// <summary>The event's name. A change counts from the next start.</summary>
    public string Event { get; set; } = "";

    /// <summary>1 as written, 0 silent.</summary>
    public float Volume { get; set; } = 1;

    /// <summary>Speed, 1 as written.</summary>
    public float Pitch { get; set; } = 1;

    public bool Mute { get; set; }

    /// <summary>Begins again at its end. Without it also loops and music end after one run.</summary>
    public bool Loop { get; set; }

    /// <summary>Sounds from where the object is; else in the middle, near by.</summary>
    public bool HasPlace { get; set; }

    public ERolloff Rolloff { get; set; }

    /// <summary>Left alone by <see cref="SoundListener.Volume"/>.</summary>
    public bool IgnoresListenerVolume { get; set; }

    public bool IsPlaying => m_Playing is { IsPlaying: true } && !m_IsPaused;

    /// <summary>Seconds from the beginning of the recording; 0 once it has ended.</summary>
    [NotSetting]
    public float Time
    {
        get => m_Playing?.Time ?? 0;
        set { if (m_Playing != null) m_Playing.Time = value; }
    }

    /// <summary>From the beginning, also while it plays.</summary>
    /// <param name="from">Seconds of the recording that are left out.</param>
    public void Play(float from = 0)
    {
        Stop();
        if (!EnabledInHierarchy || SoundEngine.Current.Create(Event) is not { } playing) return;
        m_Playing = playing;
        if (HasPlace) playing.Follow(() => IsDestroyed ? null : Object.Position);
        Apply();
        playing.Start();
        if (from > 0) playing.Time = from;
        playing.Release();
    }

    public void Pause() => SetPaused(true);
    public void Resume() => SetPaused(false);

    public void Stop()
    {
        m_Playing?.Stop();
        (m_Playing, m_IsPaused) = (null, false);
    }

    protected override void OnLateUpdate() => Apply();
    protected override void OnDisabled() => Stop();

    void SetPaused(bool isPaused)
    {
        m_IsPaused = isPaused;
        Apply();
    }

    void Apply()
    {
        if (m_Playing == null) return;
        var listener = SoundEngine.Current.Listener;
        m_Playing.Volume = Mute ? 0 : Volume * (IgnoresListenerVolume ? 1 : listener.Volume);
        m_Playing.Pitch = Pitch;
        m_Playing.Repeat = Loop ? ERepeat.Always : ERepeat.Never;
        m_Playing.Rolloff = Rolloff;
        m_Playing.IsPaused = m_IsPaused || listener.IsPaused;
    }
}
