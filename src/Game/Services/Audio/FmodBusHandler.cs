using PawBrawl.Engine.Sound;

namespace PawBrawl.Services.Audio;

/// <summary>A mixing bus as the game uses it: the player's volume, and beside it fades and a lock for the game's own needs.</summary>
public sealed class FmodBusHandler
{
    const int c_DefaultSampleRate = 48000;

    readonly int m_SampleRate = c_DefaultSampleRate;
    SoundBus? m_ChannelGroup;
    bool m_HasFadePoints;

    /// <param name="volume">What a mute returns to, and fades go to or come from.</param>
    public FmodBusHandler(Guid bus, float volume)
    {
        InitialVolume = volume;
        Bus = EFmodBus.Find(bus);
        if (FmodAudioPlayer.IsInstanciated && FmodAudioPlayer.Instance.SampleRate > 0) m_SampleRate = FmodAudioPlayer.Instance.SampleRate;
    }

    public SoundBus Bus { get; }
    public float InitialVolume { get; }

    /// <summary>While it is set, new sounds for this bus are refused.</summary>
    public bool IsLocked { get; set; }

    /// <summary>1 as written, 0 silent.</summary>
    public float Volume { get => Bus.Volume; set => Bus.Volume = value; }

    public SoundBus ChannelGroup => m_ChannelGroup ??= GetChannelGroup(Bus);

    /// <summary>A bus is the group of its sounds.</summary>
    public static SoundBus GetChannelGroup(SoundBus bus) => bus;

    public static SoundInstance[] GetChannels(SoundBus channelGroup) => channelGroup.GetPlaying();
    public static ESoundProcessor[] GetSoundProcessors(SoundInstance channel) => [.. channel.GetProcessors()];

    public void Stop(EFmodStopMode mode = EFmodStopMode.AllowFadeOut) => Bus.StopAll(fade: mode == EFmodStopMode.AllowFadeOut);

    /// <summary>Takes the level from one value to another. What is left of an earlier fade ends here.</summary>
    public void Fade(float delay, float fromValue, float toValue)
    {
        GetChannelGroup(Bus).Fade(fromValue, toValue, (long)(delay * m_SampleRate));
        m_HasFadePoints = true;
    }

    /// <summary>Brings a bus that was faded back from silence within a second.</summary>
    public void ResetFadePoints()
    {
        if (m_HasFadePoints) Fade(1, 0, 1);
    }

    public void SetPitch(float pitch) => ChannelGroup.Pitch = pitch;

    public override string ToString() => Bus.Name.ToString();
}
