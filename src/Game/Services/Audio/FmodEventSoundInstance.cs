using PawBrawl.Engine.Sound;

namespace PawBrawl.Services.Audio;

/// <summary>A sound that calls an action when it has ended. At most one lives for each event.</summary>
public sealed class FmodEventSoundInstance : IDisposable
{
    static readonly Dictionary<Guid, Action?> s_Actions = [];

    readonly SoundInstance? m_EventInstance;
    readonly Guid m_Guid;

    /// <exception cref="ArgumentException">One for this event is still playing.</exception>
    public FmodEventSoundInstance(Guid guid, Action? action)
    {
        m_Guid = guid;
        s_Actions.Add(guid, action);
        m_EventInstance = FmodAudioPlayer.CreateInstance(guid);
        if (m_EventInstance == null) return;
        m_EventInstance.Stopped += FmodEventCallback;
        m_EventInstance.Start();
    }

    /// <summary>Whether there is anything to hear of it.</summary>
    public bool IsPlaying => m_EventInstance is { IsPlaying: true };

    public void Dispose()
    {
        m_EventInstance?.Stop();
        m_EventInstance?.Release();
    }

    /// <summary>The sound has ended. It is forgotten before its action runs, which may play it again.</summary>
    internal void FmodEventCallback()
    {
        if (!s_Actions.Remove(m_Guid, out var action)) return;
        FmodAudioPlayer.Instance.RemoveSoundEvent(m_Guid);
        action?.Invoke();
    }
}
