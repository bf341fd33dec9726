using PawBrawl.Engine.Sound;

namespace PawBrawl.Services.Audio.Clips;

/// <summary>How the listener hears right now, for a look at it while the game runs.</summary>
public sealed class AudioListenerInfoScript : TQBehaviour
{
    SoundListener? m_Listener;

    public float Volume { get; private set; }
    public bool IsPaused { get; private set; }

    protected override void OnStart() => Init();

    protected override void OnUpdate()
    {
        base.OnUpdate();
        UpdateInfos();
    }

    void Init() => m_Listener = SoundEngine.Current.Listener;

    void UpdateInfos() => (Volume, IsPaused) = (m_Listener!.Volume, m_Listener.IsPaused);
}
