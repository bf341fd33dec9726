using PawBrawl.App.Panels;
using PawBrawl.Data.Saves;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Analytics;

namespace PawBrawl.Menus.Settings;

/// <summary>
/// How loud everything is, the effects and the music: a slider and a switch for each. The ear hears a quarter of a volume as half as loud, so a slider's place is
/// the root of the volume that is played and stored.
/// </summary>
public sealed class AudioContentTabRenderer : TabsContentRenderer
{
    static readonly Channel[] s_Channels =
    [
        new("Master", "MasterVolume", static player => player.BusMaster, static () => MainSave.MasterVolume, static volume => MainSave.MasterVolume = volume, static () => MainSave.NoMasterSound, static isMuted => MainSave.NoMasterSound = isMuted),
        new("SFX", "SFX", static player => player.BusEffects, static () => MainSave.SoundVolume, static volume => MainSave.SoundVolume = volume, static () => MainSave.NoSound, static isMuted => MainSave.NoSound = isMuted, ESettingInfo.Sfx_Changed),
        new("Music", "Music", static player => player.BusMusic, static () => MainSave.MusicVolume, static volume => MainSave.MusicVolume = volume, static () => MainSave.NoMusic, static isMuted => MainSave.NoMusic = isMuted, ESettingInfo.Bgm_Changed),
    ];

    readonly Dictionary<Channel, (Slider Slider, Toggle Toggle)> m_Controls = [];

    /// <summary>When its slider was taken.</summary>
    readonly Dictionary<Channel, float> m_Loudness = [];

    /// <param name="Name">Of its slider; the toggle has a name of its own.</param>
    sealed record Channel(string Name, string ToggleName, Func<FmodAudioPlayer, FmodBusHandler?> Bus, Func<float> Volume, Action<float> SetVolume, Func<bool> IsMuted, Action<bool> SetMuted,
        ESettingInfo Report = ESettingInfo.None)
    {
        public void Play(float volume)
        {
            if (FmodAudioPlayer.IsInstanciated && Bus(FmodAudioPlayer.Instance) is { } bus) bus.Volume = volume;
        }
    }

    public override bool OnUIToggle(Toggle toggle, bool onOff)
    {
        if (base.OnUIToggle(toggle, onOff)) return true;
        if (Array.Find(s_Channels, channel => toggle.Name.Contains(channel.ToggleName)) is not { } changed) return false;
        changed.SetMuted(!onOff);
        // Whoever switches it on wants to hear something.
        if (onOff && changed.Volume() <= 0) changed.SetVolume(1);
        float volume = onOff ? changed.Volume() : 0;
        changed.Play(volume);
        if (m_Controls.TryGetValue(changed, out var controls)) controls.Slider.SetSilently(MathF.Sqrt(volume));
        if (changed.Report != ESettingInfo.None) AmplitudeAnalytics.Instance.LogSettingInfo(changed.Report);
        return true;
    }

    public override bool OnUISlider(Slider slider, float value)
    {
        if (base.OnUISlider(slider, value)) return true;
        if (Array.Find(s_Channels, channel => slider.Name.Contains(channel.Name)) is not { } changed) return false;
        // Drawn down to nothing it is only switched off, and comes back as loud as it was.
        float volume = value * value;
        if (value > 0) changed.SetVolume(volume);
        else if (slider.State == EControlState.Pressed && m_Loudness.TryGetValue(changed, out float before)) changed.SetVolume(before);
        changed.Play(volume);
        if (m_Controls.TryGetValue(changed, out var controls)) controls.Toggle.SetSilently(value > 0);
        changed.SetMuted(value <= 0);
        return true;
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        foreach (var channel in s_Channels)
        {
            if (!FindComponent(out Slider slider, channel.Name + (channel.Name == "Master" ? "VolumeSlider" : "Slider")) || !FindComponent(out Toggle toggle, channel.ToggleName + "Toggle")) continue;
            m_Controls[channel] = (slider, toggle);
            slider.StateChanged += state =>
            {
                // Told again when the pointer leaves the slider with it.
                if (state == EControlState.Pressed) m_Loudness.TryAdd(channel, channel.Volume());
                else m_Loudness.Remove(channel);
            };
        }
        if (m_Controls.TryGetValue(s_Channels[1], out var effects)) effects.Slider.Changed += static _ => PlayEffect();
    }

    /// <summary>Silently: to look at a volume must not change it.</summary>
    protected override void OnContentSelected()
    {
        base.OnContentSelected();
        foreach (var (channel, (slider, toggle)) in m_Controls)
        {
            slider.SetSilently(channel.IsMuted() ? 0 : MathF.Sqrt(channel.Volume()));
            toggle.SetSilently(slider.Value > 0);
        }
    }

    static void PlayEffect() => new SoundEvent(EFmodEvent.Menu_SelectMenuItem).Play();
}
