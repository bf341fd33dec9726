/*
 * Holds the volumes in fields and mirrors them in a save file. Initialize calls OpenSave, which
 * reads the fields from the file and applies the master volume to the listener. After that a
 * property setter skips equal values, stores through Keep and then calls its callback, while the
 * mute methods go straight to Keep.
 */
using PawBrawl.Engine.Sound;

namespace PawBrawl.Services.Audio.Clips;

/// <summary>Volumes that are kept on the device. The master's is applied here; the others are for callers, as volumes of their groups.</summary>
public sealed partial class SoundManager
{
    /// <summary>
    /// These strings are the keys in the save, so a renamed one no longer finds the value stored
    /// under the old name.
    /// </summary>
    const string c_Master = "MasterVolume", c_Music = "MusicVolume", c_Fx = "FxVolume", c_DefaultMusic = "DefaultMusicVolume", c_DefaultFx = "DefaultFxVolume";

    SaveFile? m_SaveFile;
    float m_MasterVolume = 1, m_MusicVolume = .5f, m_FxVolume = .5f, m_DefaultMusicVolume = .5f, m_DefaultFxVolume = .5f;
    /// <summary>
    /// Neither distance goes through Keep or OpenSave, so they last only as long as this object.
    /// </summary>
    float m_3DSoundsMaxDistance = 500, m_3DSoundsMinDistance;

    public Action<float>? OnMasterVolumeChanged { get; set; }
    public Action<float>? OnMusicVolumeChanged { get; set; }
    public Action<float>? OnFxVolumeChanged { get; set; }

    /// <summary>Of all elements.</summary>
    public float MasterVolume
    {
        get => m_MasterVolume;
        set
        {
            // The field is updated before the callback runs, so a callback that sets the same
            // value again ends here instead of looping.
            if (m_MasterVolume == value) return;
            SoundEngine.Current.Listener.Volume = value;
            Keep(c_Master, ref m_MasterVolume, value);
            OnMasterVolumeChanged?.Invoke(value);
        }
    }

    public float MusicVolume
    {
        get => m_MusicVolume;
        set
        {
            if (m_MusicVolume == value) return;
            Keep(c_Music, ref m_MusicVolume, value);
            OnMusicVolumeChanged?.Invoke(value);
        }
    }

    public float FxVolume
    {
        get => m_FxVolume;
        set
        {
            if (m_FxVolume == value) return;
            Keep(c_Fx, ref m_FxVolume, value);
            OnFxVolumeChanged?.Invoke(value);
        }
    }

    /// <summary>Sets the volume without telling anyone.</summary>
    public void MuteMusic(bool state) => Keep(c_Music, ref m_MusicVolume, state ? 0 : m_DefaultMusicVolume);

    /// <summary>Sets the volume without telling anyone.</summary>
    public void MuteFX(bool state) => Keep(c_Fx, ref m_FxVolume, state ? 0 : m_DefaultFxVolume);

    /// <summary>Kept for callers.</summary>
    public void Set3DSoundsMaxDistance(float distance) => m_3DSoundsMaxDistance = distance;
    public float Get3DSoundsMaxDistance() => m_3DSoundsMaxDistance;
    public void Set3DSoundsMinDistance(float distance) => m_3DSoundsMinDistance = distance;
    public float GetDSoundsMinDistance() => m_3DSoundsMinDistance;

    void OpenSave()
    {
        m_SaveFile = new SaveFile(c_Tag, EOutputMode.Json, 0);
        foreach (var (key, value) in (ReadOnlySpan<(string, float)>)[(c_Master, 1), (c_DefaultMusic, .5f), (c_DefaultFx, .5f), (c_Fx, 1), (c_Music, .5f)])
            m_SaveFile.AddPatternEntry(key, value);
        m_SaveFile.Initialize();
        float Read(string key) => m_SaveFile.GetValue<float>(key);
        (m_MasterVolume, m_MusicVolume, m_FxVolume, m_DefaultMusicVolume, m_DefaultFxVolume) = (Read(c_Master), Read(c_Music), Read(c_Fx), Read(c_DefaultMusic), Read(c_DefaultFx));
        // The fields were filled directly, not through the setters, so the listener has to be told
        // here; no callback runs.
        SoundEngine.Current.Listener.Volume = m_MasterVolume;
    }

    /// <summary>
    /// Before OpenSave there is no file and only the field changes. Muting also writes its 0 to the
    /// save, and unmuting brings the default: music at .8 with a default of .5 goes to 0, then to
    /// .5.
    /// </summary>
    void Keep(string key, ref float volume, float value)
    {
        volume = value;
        m_SaveFile?.SetValue(key, value);
        m_SaveFile?.WriteSave();
    }
}
