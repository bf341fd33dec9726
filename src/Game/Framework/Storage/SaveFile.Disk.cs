/*
 * Moves a save between its table in memory and its stored form in binary, JSON or XML. Loading
 * needs m_SaveTable to hold the defaults already: ReloadSaveTable checks the file revision, then
 * Merge lays each known stored value over its default. IsDirty links the two directions, as
 * loading sets it where the stored form no longer fits the declared keys, and WriteSave does
 * nothing without it. Exceptions while loading leave LoadSave; Initialize answers them with
 * SetAside.
 */
using System.Xml.Linq;

namespace PawBrawl.Framework.Storage;

public sealed partial class SaveFile
{
    /// <summary>Takes over what is stored. A file that makes no sense leaves the values as they are.</summary>
    public void LoadSave()
    {
        if (PreventSave) return;
        if (m_OutputMode == EOutputMode.Binary)
        {
            if (!IO.LoadFile(GetFilePath(true), out byte[] bytes))
            {
                TQLog.Error("string file is Null Or Empty");
                return;
            }
            var stored = TypedBinarySerializer.ParseBinary(bytes, out bool isDamaged);
            // Damaged bytes count as no table at all: whatever was parsed is dropped, and
            // ReloadSaveTable sets the file aside.
            ReloadSaveTable(isDamaged ? null : stored);
            return;
        }
        string text;
        if (LoadData != null) text = LoadData(SaveName);
        else IO.LoadFile(GetFilePath(true), out text);
        if (string.IsNullOrEmpty(text)) TQLog.Error("string file is Null Or Empty");
        else if (m_OutputMode == EOutputMode.Json) ReloadSaveTable(CollectionSerializer.HashtableFromJson(text, highPrecisionNumber: true));
        else ReloadSaveTable(CollectionSerializer.HashtableFromXML(XDocument.Parse(text).Element(c_Root)!.Element("Hashtable")));
    }

    /// <summary>Writes the file if anything was set. Whatever fails is logged, the old file stays, and the next call tries again.</summary>
    public void WriteSave()
    {
        if (PreventSave || !IsDirty) return;
        // Only a Write that returns true clears the mark; a refusal gives false, and an exception
        // skips the assignment.
        try { IsDirty = !Write(); }
        catch (Exception e) { TQLog.Error(e.Message); }
    }

    bool Write()
    {
        if (m_OutputMode == EOutputMode.Binary)
        {
            // A value without a form would make the whole file unreadable.
            foreach (var (key, entry) in m_SaveTable)
                if (((DynamicTable)entry!)[c_KeyValue] is { } value && !TypedBinarySerializer.CanWrite(value))
                {
                    TQLog.Error($"'{key}' of the save '{SaveName}' has no binary form: {value.GetType().Name}");
                    return false;
                }
            IO.SaveFile(GetSavePath(), SaveName + Extension, TypedBinarySerializer.ToBinary(m_SaveTable).ToArray());
            return true;
        }
        string? text = m_OutputMode == EOutputMode.Json ? CollectionSerializer.ToJson(m_SaveTable, indent: true) : ToXml();
        if (string.IsNullOrEmpty(text))
        {
            TQLog.Error("Failed to convert save to JSON file");
            return false;
        }
        if (SaveData != null) SaveData(SaveName, text);
        else IO.SaveFile(GetSavePath(), SaveName + Extension, text);
        return true;
    }

    /// <summary>
    /// Works on copies without the null values. Such an entry still has its revision, so on loading
    /// its key counts as known and the value comes back as null.
    /// </summary>
    string ToXml()
    {
        var root = new XElement(c_Root);
        var filled = new DynamicTable();
        foreach (var (key, entry) in m_SaveTable) filled[key] = new DynamicTable(((DynamicTable)entry!).Where(static e => e.Value != null).ToDictionary());
        CollectionSerializer.ToXML(filled, root);
        return root.ToString();
    }

    void ReloadSaveTable(DynamicTable? stored)
    {
        if (stored == null)
        {
            TQLog.Error($"Hashtable Unreadable in {m_OutputMode} Save");
            SetAside();
            return;
        }
        var revision = (DynamicTable)m_Pattern[c_FileRevision]!;
        // Compared as objects, so the type counts too: an int 2 does not equal a long 2. A missing
        // revision also gives up the save.
        if (stored.GetValueOrDefault(c_FileRevision) is not DynamicTable storedRevision || !Equals(storedRevision.GetValueOrDefault(c_KeyValue), revision[c_KeyValue]))
        {
            TQLog.Log(c_Tag, $"Recreating deprecated save file: '{Reference}'");
            DeleteSave();
            // Has to follow DeleteSave, which clears the mark; otherwise Initialize would not
            // write the defaults.
            IsDirty = true;
            return;
        }
        int known = 0;
        foreach (var (key, entry) in stored)
        {
            if (!m_Pattern.TryGetValue(key, out var pattern))
            {
                TQLog.Log(c_Tag, $"Removing deprecated value from table: {key}");
                IsDirty = true;
                continue;
            }
            known++;
            Merge((string)key, entry as DynamicTable ?? [], (DynamicTable)pattern!);
        }
        // The file revision is a pattern key too and is counted. With 4 declared keys of which 3
        // are stored, known is 3; the fourth has its default since CreateSaveTable and only needs
        // writing.
        if (known == m_Pattern.Count) return;
        TQLog.Log(c_Tag, "Upgrading save file with new entries");
        IsDirty = true;
    }

    void Merge(string key, DynamicTable stored, DynamicTable pattern)
    {
        int storedRevision = stored.GetValueOrDefault(c_KeyRevision) is int r ? r : 0;
        int revision = (int)pattern[c_KeyRevision]!;
        // Restored before the revisions are compared, so that UpgradeKey also gets the value in
        // the type of the present default, where it converts.
        var value = SavedValue.Restore(stored.GetValueOrDefault(c_KeyValue), pattern[c_KeyValue], m_HighPrecisionNumber);
        var entry = (DynamicTable)m_SaveTable[key]!;
        if (storedRevision == revision)
        {
            entry[c_KeyValue] = value;
            return;
        }
        // For a stored revision 1 and a declared 2 the delegate gets both numbers, and its result
        // becomes the value. Without it the entry is left alone, as it still holds the default.
        if (UpgradeKey != null) entry[c_KeyValue] = UpgradeKey(key, storedRevision, value, revision, pattern[c_KeyValue]);
        else TQLog.Log(c_Tag, $"Resetting value to default as KeyRevision changed: {storedRevision} vs {revision}");
        IsDirty = true;
    }

    /// <summary>Gives an unreadable file another name, so that nothing ever replaces it.</summary>
    void SetAside()
    {
        // Set ahead of the early return, so that the WriteSave at the end of Initialize stores a
        // readable save again.
        IsDirty = true;
        string path = GetFilePath(true);
        if (Exists != null || !IO.FileExists(path)) return;
        try { TQLog.Error($"The unreadable save is kept as '{Path.GetFileName(IO.MoveAside(path, c_UnreadableMark))}'"); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            TQLog.Error($"The unreadable save '{path}' cannot be set aside, so nothing is saved this time: {e.Message}");
            // Keeps WriteSave from writing over the file that could not be moved.
            PreventSave = true;
        }
    }
}
