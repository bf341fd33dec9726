using PawBrawl.Engine.Sound;

namespace PawBrawl.Services.Audio;

public sealed partial class FmodAudioPlayer
{
    readonly List<SoundTransition> m_SoundTransitions = [];
    readonly Dictionary<string, object?> m_ParametersForNextMusic = [];
    Guid? m_CurrentMusicGUID;
    SoundInstance? m_MusicTrack;
    Dictionary<string, object?>? m_MusicParameters;
    Routine? m_MusicQueuedCoroutine;

    public SoundInstance? CurrentMusic => m_MusicTrack;

    /// <summary>
    /// Fades to another piece of music. For the one that is playing only the parameter is sent. Several requests during a
    /// fade decide only what plays after it.
    /// </summary>
    /// <param name="fadeOut">Seconds.</param>
    public void PlayMusic(Guid guid, float fadeOut = .5f, string? parameterName = null, object? paramValue = null)
    {
        if (m_AwakeFailed) return;
        ForgetDroppedSwitch();
        if (m_CurrentMusicGUID == null)
        {
            // A change that was queued for the stopped music would restart this one.
            CoroutineManager.StopCoroutine(m_MusicQueuedCoroutine);
            m_MusicQueuedCoroutine = null;
            m_CurrentMusicGUID = guid;
            PlayMusicInstantly(guid, parameterName, paramValue);
            return;
        }
        if (m_CurrentMusicGUID == guid)
        {
            if (parameterName != null) SendMusicParameter(parameterName, paramValue);
            return;
        }

        m_CurrentMusicGUID = guid;
        if (m_MusicQueuedCoroutine != null) return;
        if (m_MusicTrack != null) m_SoundTransitions.Add(new(fadeOut, 0, m_MusicTrack, releaseAtEnd: true));
        m_ParametersForNextMusic.Clear();
        m_MusicQueuedCoroutine = CoroutineManager.Delay(fadeOut, () =>
        {
            m_MusicQueuedCoroutine = null;
            if (m_CurrentMusicGUID is not { } next || BusMusic is { IsLocked: true }) return;
            PlayMusicInstantly(next, parameterName, paramValue);
            foreach (var (name, value) in m_ParametersForNextMusic) SendMusicParameter(name, value);
        });
    }

    public void PlayMusicInstantly(Guid guid, string? parameterName = null, object? paramValue = null)
    {
        if (m_AwakeFailed) return;
        Log("Play music " + NameOf(guid));
        End(ref m_MusicTrack);
        m_MusicTrack = CreateInstance(guid);
        m_MusicTrack?.Start();
        m_MusicParameters = [];
        if (parameterName != null) SendMusicParameter(parameterName, paramValue);
    }

    /// <summary>During a fade also the music that follows gets it.</summary>
    /// <param name="value">A number or a label.</param>
    public void SendMusicParameter(string name, object? value)
    {
        if (m_MusicQueuedCoroutine is { IsRunning: true }) m_ParametersForNextMusic[name] = value;
        if (m_AwakeFailed || m_MusicTrack == null) return;
        Log($"Music parameter {name}={value}");
        m_MusicParameters![name] = value;
        ApplyParameter(m_MusicTrack, name, value);
    }

    /// <summary>What was last sent to the music that is playing.</summary>
    public object? GetMusicParameter(string name) => m_MusicParameters?.GetValueOrDefault(name);

    /// <summary>A scene change ends a switch that was waiting. The old music is faded out by then, so there is none.</summary>
    void ForgetDroppedSwitch()
    {
        if (m_MusicQueuedCoroutine is not { IsRunning: false }) return;
        m_MusicQueuedCoroutine = null;
        m_CurrentMusicGUID = null;
    }

    void ForgetMusic(bool fade)
    {
        m_CurrentMusicGUID = null;
        End(ref m_MusicTrack, fade);
        End(ref m_AmbiantTrack, fade);
        m_MusicParameters = null;
    }
}
