namespace PawBrawl.Services.Audio.Clips;

/// <summary>What is registered: clips and groups by keys, mostly members of enumerations.</summary>
public sealed partial class SoundManager
{
    /// <summary>None when there is no clip of that path.</summary>
    public delegate AudioClip? LoadClipDlg(string path);

    readonly Dictionary<object, AudioReference> m_AudioReferences = [];
    readonly Dictionary<string, AudioClip> m_AudioClips = [];
    readonly Dictionary<object, AudioGroup> m_AudioGroups = [];
    readonly HashSet<object> m_AllowedAudioGroups = [];

    /// <summary>Where clips come from.</summary>
    public LoadClipDlg LoadClipMethod { get; set; } = GetClipFromPath;

    /// <summary>Tells of clips that were not loaded ahead.</summary>
    public bool AllowLoadingLog { get; set; }

    /// <summary>The paths of a sound for each member, such as "Menu/Reward/" with Lumite.</summary>
    /// <param name="containsCount">Whether the last member only counts the others.</param>
    public static string[]? ComputeClipPaths(string basePath, Type enumType, bool containsCount)
    {
        if (!enumType.IsEnum)
        {
            TQLog.Error("enumType argument is not enum");
            return null;
        }
        var values = Enum.GetValues(enumType).Cast<object>().OrderBy(Convert.ToInt64).ToArray();
        return [.. values.SkipLast(containsCount ? 1 : 0).Select(value => basePath + value)];
    }

    /// <summary>An event of the banks by its path, such as "Menu/PopUp/Open".</summary>
    public static AudioClip? GetClipFromPath(string path) => FmodAudioPlayer.FindGUID(path) is { } id ? new(EFmodEvent.NameOf(id)!) : null;

    public void AddGroup(object key)
    {
        m_AudioGroups[key] = new(key, AudioListener.Live()?.Object);
        AllowGroup(key);
    }

    /// <summary>Registers a sound. A key that is known gets the new one.</summary>
    public void AddClipPath(object key, string path, float volume = 1) => m_AudioReferences[key] = new(path, volume);

    /// <param name="random">Whether its elements are kept for the next time.</param>
    public void AddClipPath(object key, IReadOnlyList<string> paths, bool random = true) => Add(key, paths, random, recorded: false);

    public void AddClipPath(object key, string basePath, Type enumType, bool containsCount, bool random = true) =>
        Add(key, ComputeClipPaths(basePath, enumType, containsCount), random, recorded: false);

    /// <summary>The same for sounds that belong into replays.</summary>
    public void AddClipPathReplay(object key, string path, float volume = 1) => m_AudioReferences[key] = new(path, volume, recorded: true);

    public void AddClipPathReplay(object key, IReadOnlyList<string> paths, bool random = true) => Add(key, paths, random, recorded: true);

    public void AddClipPathReplay(object key, string basePath, Type enumType, bool containsCount, bool random = true) =>
        Add(key, ComputeClipPaths(basePath, enumType, containsCount), random, recorded: true);

    public void SetClipVolume(object key, float volume)
    {
        if (GetAudioReference(key) is { } reference) reference.Volume = volume;
    }

    public AudioReference? GetAudioReference(object key)
    {
        if (m_AudioReferences.TryGetValue(key, out var reference)) return reference;
        TQLog.Error("reference not found " + key);
        return null;
    }

    public AudioGroup? GetAudioGroup(object? key) =>
        key.IsValid("SoundManager.GetAudioGroup.reference") ? m_AudioGroups.GetValueOrDefault(key) : null;

    public AudioClip? GetClip(object? key)
    {
        if (GetClipNoLog(key) is { } clip) return clip;
        TQLog.Error(key == null ? "Clip reference null." : m_AudioReferences.ContainsKey(key) ? "This audio clip does not exist for " + key : key + " not found");
        return null;
    }

    public AudioClip? GetClipNoLog(object? key) => key != null && m_AudioReferences.TryGetValue(key, out var reference) ? reference.Clip : null;

    /// <summary>Ahead of its first use.</summary>
    public void LoadClip(object key) => GetClip(key);

    public void AllowGroup(object? key)
    {
        if (key != null) m_AllowedAudioGroups.Add(key);
        TQLog.Log(c_Tag, $"AllowGroup: '{key}'");
    }

    /// <summary>Its sounds are neither handed out nor played from now on.</summary>
    public void DontAllowGroup(object? key)
    {
        if (key != null) m_AllowedAudioGroups.Remove(key);
        TQLog.Log(c_Tag, $"DontAllowGroup: '{key}'");
    }

    public void AllowGroup(AudioGroup group) => AllowGroup(group.GroupReference);
    public void DontAllowGroup(AudioGroup group) => DontAllowGroup(group.GroupReference);
    public bool IsGroupAllowed(AudioGroup? group) => IsGroupAllowed(group?.GroupReference);
    public bool IsGroupAllowed(object? key) => key == null || m_AllowedAudioGroups.Contains(key);

    /// <summary>Loaded once and kept until an element lets go of it.</summary>
    internal AudioClip? LoadClipFromPath(string? path)
    {
        if (string.IsNullOrEmpty(path))
        {
            TQLog.Error("path is null or empty");
            return null;
        }
        if (m_AudioClips.TryGetValue(path, out var known)) return known;
        if (AllowLoadingLog) TQLog.LogYellow($"Loaded clip {path} from memory. It should have been done at level initialization.");
        if (LoadClipMethod(path) is not { } clip) return null;
        return m_AudioClips[path] = clip;
    }

    void Add(object key, IReadOnlyList<string>? paths, bool random, bool recorded)
    {
        if (paths == null) return;
        m_AudioReferences[key] = random ? new RandomizedAudioReference(paths, recorded: recorded) : new MultiAudioReference(paths, recorded: recorded);
    }

    void Unload(AudioClip clip)
    {
        foreach (var (path, known) in m_AudioClips)
            if (known == clip)
            {
                m_AudioClips.Remove(path);
                return;
            }
    }

    void ForgetKeys()
    {
        m_AudioReferences.Clear();
        m_AudioClips.Clear();
        m_AudioGroups.Clear();
        m_AllowedAudioGroups.Clear();
        m_DelayedPlayingElements.Clear();
        m_SoundPlayingCount.Clear();
    }
}
