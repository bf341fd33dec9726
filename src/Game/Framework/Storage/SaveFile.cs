namespace PawBrawl.Framework.Storage;

/// <summary>The form of a save on the disk.</summary>
public enum EOutputMode { Json = 0, Xml = 1, Binary = 2 }

/// <summary>
/// A local save: a table of named values. Its owner declares each key with a default and a revision, then initialises it.
/// Stored values of the same revision are taken over, with the types of their defaults; unknown ones go, new ones come in.
/// A save of another file revision is given up. One that cannot be read is kept beside under another name.
/// </summary>
public sealed partial class SaveFile : TQObject
{
    public delegate object? UpgradeKeyDlg(string key, int saveRevision, object? saveValue, int patternRevision, object? patternValue);

    const string c_FileRevision = "FileRevision";
    const string c_KeyRevision = "Rev";
    const string c_KeyValue = "Value";
    const string c_Tag = "Save";
    const string c_Root = "SaveGame";
    const string c_UnreadableMark = "unreadable";

    readonly DynamicTable m_Pattern = [];
    readonly DynamicTable m_SaveTable = [];
    readonly EOutputMode m_OutputMode;
    readonly string m_CloudDataPath;
    readonly bool m_HighPrecisionNumber;

    /// <param name="saveName">Also the file's name, without its extension.</param>
    /// <param name="cloudDataPath">A folder in place of the program's data folder.</param>
    /// <param name="saveRevision">Raise it to give up all older saves.</param>
    /// <param name="highPrecisionNumber">Numbers inside of tables come back as double instead of float.</param>
    public SaveFile(string saveName, EOutputMode outputMode, int saveRevision, string cloudDataPath = "", bool highPrecisionNumber = false)
    {
        SaveName = saveName;
        (m_OutputMode, m_CloudDataPath, m_HighPrecisionNumber) = (outputMode, cloudDataPath, highPrecisionNumber);
        AddPatternEntry(c_FileRevision, saveRevision);
    }

    /// <summary>Stands before the folder "Saves", for all saves.</summary>
    public static string CustomSavePath { get; set; } = "";

    /// <summary>These four take the place of files where there are none; the name of the save goes in.</summary>
    public static Func<string, bool>? Exists { get; set; }
    public static Func<string, string>? LoadData { get; set; }
    public static Action<string, string>? SaveData { get; set; }
    public static Action<string>? DeleteData { get; set; }

    public string SaveName { get; }

    /// <summary>Something was set since the last write.</summary>
    public bool IsDirty { get; private set; }

    /// <summary>Who owns the save, for messages. From then on no key can be declared.</summary>
    public object? Reference { get; set; }

    /// <summary>Nothing is loaded, written or deleted.</summary>
    public bool PreventSave { get; set; }

    /// <summary>Converts a stored value whose key has another revision now; without it the default comes back.</summary>
    public UpgradeKeyDlg? UpgradeKey { get; set; }

    string Extension => m_OutputMode switch
    {
        EOutputMode.Json => ".json",
        EOutputMode.Xml => ".xml",
        _ => ".bin",
    };

    /// <summary>Declares a key. Raise its revision to have stored values upgraded or dropped.</summary>
    public void AddPatternEntry(string key, object? defaultValue, int revision = 0)
    {
        if (Reference != null)
            TQLog.Error($"SaveFile.AddPatternEntry cannot add new entries as the save file was already registered and initialized - Pattern Key: {key}");
        else if (!m_Pattern.TryAdd(key, Entry(revision, defaultValue)))
            TQLog.Error($"SaveFile.Pattern already contains key: {key}");
    }

    /// <summary>Loads what is stored and writes the file if that changed anything.</summary>
    public override void Initialize()
    {
        CreateSaveTable();
        if (!IsStored()) IsDirty = true;
        else
        {
            try { LoadSave(); }
            catch (Exception e)
            {
                TQLog.Error($"SaveFile.LoadSave() failed - Recreating deprecated save file: '{Reference}' - {e.Message}");
                SetAside();
            }
        }
        WriteSave();
    }

    public void SetValue(string key, object? value)
    {
        if (EntryOf(key) is not { } entry) return;
        entry[c_KeyValue] = value;
        IsDirty = true;
    }

    public object? GetValue(string key) => EntryOf(key)?[c_KeyValue];

    /// <summary>The value if it is of exactly that type, else the type's zero.</summary>
    public T GetValue<T>(string key) => GetValue(key) is T value ? value : default!;

    /// <summary>Removes the file; all values are their defaults again.</summary>
    public void DeleteSave()
    {
        if (PreventSave) return;
        if (IsStored())
        {
            if (DeleteData != null) DeleteData(SaveName);
            else IO.DeleteFile(GetFilePath(true));
        }
        CreateSaveTable();
        IsDirty = false;
    }

    /// <summary>The same, and writes the defaults.</summary>
    public void ResetSave()
    {
        DeleteSave();
        IsDirty = true;
        WriteSave();
    }

    string GetSavePath() => Path.Join(CustomSavePath.Length > 0 ? CustomSavePath : m_CloudDataPath.Length > 0 ? m_CloudDataPath : IO.DataPath, "Saves");

    string GetFilePath(bool addFileNameAndExtension) => addFileNameAndExtension ? Path.Join(GetSavePath(), SaveName + Extension) : GetSavePath();

    bool IsStored() => Exists != null ? Exists(SaveName) : IO.FileExists(GetFilePath(true));

    void CreateSaveTable()
    {
        m_SaveTable.Clear();
        foreach (var (key, entry) in m_Pattern) m_SaveTable[key] = new DynamicTable((DynamicTable)entry!);
    }

    DynamicTable? EntryOf(string key)
    {
        if (m_SaveTable.TryGetValue(key, out var entry)) return (DynamicTable)entry!;
        TQLog.Error($"SaveFile.SaveTable does not contain key: {key}");
        return null;
    }

    static DynamicTable Entry(int revision, object? value) => new() { [c_KeyRevision] = revision, [c_KeyValue] = value };
}
