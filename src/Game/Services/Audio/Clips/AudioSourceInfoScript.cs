using PawBrawl.Engine.Sound;

namespace PawBrawl.Services.Audio.Clips;

/// <summary>What the source on its object does right now, for a look at it while the game runs.</summary>
public sealed class AudioSourceInfoScript : TQBehaviour
{
    SoundSource? m_Source;

    public string AudioClip { get; private set; } = "";
    public float Time { get; private set; }
    public float Length { get; private set; }
    public bool IsPlaying { get; private set; }
    public bool IgnoreListenerVolume { get; private set; }

    protected override void OnStart() => Init();

    protected override void OnUpdate()
    {
        base.OnUpdate();
        UpdateInfos();
    }

    void Init() => m_Source = Get<SoundSource>();

    void UpdateInfos()
    {
        if (m_Source == null) return;
        (AudioClip, Time, IsPlaying, IgnoreListenerVolume) = (m_Source.Event, m_Source.Time, m_Source.IsPlaying, m_Source.IgnoresListenerVolume);
        Length = SoundEngine.Current.LengthOf(AudioClip) ?? Length;
    }
}
