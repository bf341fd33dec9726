namespace PawBrawl.Services.Audio.Clips;

/// <summary>
/// One piece of music at a time out of the <see cref="SoundManager"/>, or a list of them. The game's own music comes from
/// <see cref="FmodAudioPlayer"/>. Whoever uses it also runs its <see cref="Update"/> each frame.
/// </summary>
public sealed partial class MusicManager : TQManager<MusicManager>
{
    public delegate void MusicEventDlg(AudioElement? element);

    const string c_Tag = "MusicManager";
    const float c_MasterVolume = .6f, c_PreviewMusicVolume = .4f, c_PreviewVolumeChangeDuration = 2, c_FadeDuration = 1;

    SoundManager? m_SoundManager;
    AudioElement? m_CurrentElement;
    object? m_NextElementRef;
    double m_TimeToStartPlaying;
    float m_OldVolume;
    bool m_InLevelPreview, m_Muted;
    MusicEventDlg? m_OnMusicStart, m_OnMusicEnd;

    public static float MasterVolume => c_MasterVolume;

    /// <summary>Writing adds a listener. It is called without an element when a key has no music.</summary>
    public MusicEventDlg OnMusicStart { set => m_OnMusicStart += value; }

    /// <summary>Writing adds a listener.</summary>
    public MusicEventDlg OnMusicEnd { set => m_OnMusicEnd += value; }

    /// <summary>Music begins again at its end; a list then stays at its first piece.</summary>
    public bool LoopMusic { get; set; } = true;

    public bool IsPlaying => m_CurrentElement is { IsPlaying: true };

    /// <summary>Of the current piece.</summary>
    public float Volume => m_CurrentElement?.Volume ?? 0;

    public bool Muted
    {
        get => m_Muted;
        set
        {
            m_Muted = value;
            if (m_CurrentElement != null) m_CurrentElement.Volume = value ? 0 : 1;
        }
    }

    public override void Initialize()
    {
        base.Initialize();
        m_SoundManager = SoundManager.Instance;
    }

    public override void Shutdown()
    {
        base.Shutdown();
        (m_ElementsToPlay, m_ElementsLoopCount, m_SoundManager) = (null, null, null);
    }

    public override void Update()
    {
        base.Update();
        if (!FollowPlaylist()) return;
        if (m_CurrentElement is { IsPlaying: false }) Stop(eraseElementsToPlay: false);
        if (m_NextElementRef is not { } next || World.Time < m_TimeToStartPlaying) return;
        m_NextElementRef = null;
        PlayMusic(next);
    }

    public void PlayMusic(object key)
    {
        Stop(eraseElementsToPlay: false);
        if (m_SoundManager == null) return;
        bool log = m_SoundManager.AllowLoadingLog;
        m_SoundManager.AllowLoadingLog = false;
        m_CurrentElement = m_SoundManager.GetNewAudioElement(key, EAudioGroup.Music);
        m_SoundManager.AllowLoadingLog = log;
        if (m_CurrentElement is { } element)
        {
            (element.FadeInDuration, element.FadeOutDuration) = (c_FadeDuration, c_FadeDuration);
            (element.DestroySourceOnStop, element.UnloadClipOnStop, element.Loop) = (false, true, LoopMusic);
            element.Volume = m_Muted ? 0 : 1;
        }
        else TQLog.Warning("couldn't load music " + key);
        TQLog.Log(c_Tag, $"Playing music {key}");
        m_SoundManager.Play(m_CurrentElement);
        m_OnMusicStart?.Invoke(m_CurrentElement);
    }

    /// <param name="delay">Seconds of game time.</param>
    public void PlayMusicWithDelay(object key, float delay)
    {
        Stop(eraseElementsToPlay: false);
        (m_NextElementRef, m_TimeToStartPlaying) = (key, World.Time + delay);
        if (delay > 0) TQLog.Log(c_Tag, $"Music {key} will be played at {m_TimeToStartPlaying} (in {delay}s)");
    }

    /// <param name="eraseElementsToPlay">Also forgets what would come next.</param>
    public void Stop(bool eraseElementsToPlay) => Stop(c_FadeDuration, eraseElementsToPlay);

    public void Stop(float fadeOutDuration, bool eraseElementsToPlay)
    {
        if (m_CurrentElement is { } element)
        {
            if (m_SoundManager == null) element.Stop();
            else if (element.IsPlaying) m_SoundManager.FadeOut(element, fadeOutDuration);
            else m_SoundManager.Stop(element);
            TQLog.Log(c_Tag, "MusicManager stopped");
            m_OnMusicEnd?.Invoke(element);
        }
        m_CurrentElement = null;
        if (eraseElementsToPlay) (m_ElementsToPlay, m_ElementsLoopCount, m_NextElementRef) = (null, null, null);
    }

    public void ChangeVolume(float newVolume, float duration)
    {
        if (IsPlaying) m_SoundManager?.ChangeVolume(m_CurrentElement, newVolume, duration);
    }

    /// <summary>Makes room for something else until <see cref="ResetVolume"/>.</summary>
    public void SetLowVolume(float volume = c_MasterVolume * c_PreviewMusicVolume, float fade = c_PreviewVolumeChangeDuration)
    {
        if (m_InLevelPreview) return;
        (m_OldVolume, m_InLevelPreview) = (Volume, true);
        ChangeVolume(volume, fade);
    }

    public void ResetVolume()
    {
        if (!m_InLevelPreview) return;
        ChangeVolume(m_OldVolume, c_PreviewVolumeChangeDuration);
        m_InLevelPreview = false;
    }
}
