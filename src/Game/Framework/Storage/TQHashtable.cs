using System.Collections;

namespace PawBrawl.Framework.Storage;

/// <summary>
/// A table that knows whether it was changed, and tells the tables that hold it. Waits for its first user; <c>DynamicTable</c>
/// is what saves hold.
/// </summary>
public class TQHashtable : DynamicTable
{
    public enum EState { Updated = 0, Dirty = 1, Clean = 2 }

    readonly EState m_DefaultModifiedState = EState.Dirty;

    public TQHashtable() { }

    /// <summary>A deep copy: nested tables become tables of this kind below this one, nested collections new lists.</summary>
    public TQHashtable(IDictionary source)
    {
        foreach (DictionaryEntry entry in source) this[entry.Key] = CheckEntry(entry);
    }

    public EState State { get; private set; } = EState.Clean;
    public bool IsDirty => State == EState.Dirty;
    public bool IsClean => State == EState.Clean;

    /// <summary>The tables that hold this one.</summary>
    public List<TQHashtable> Parents { get; } = [];

    public virtual void Commit() => State = EState.Clean;

    /// <summary>The value to store for an entry of a copied table.</summary>
    protected virtual object? CheckEntry(DictionaryEntry entry) => Convert(entry.Value);

    /// <summary>Stores a value and marks this table and the topmost ones above it; those between are clean again.</summary>
    public void SetValue(object key, object? value) => SetValue(key, value, m_DefaultModifiedState);

    public void SetValue(object key, object? value, EState modified)
    {
        this[key] = value;
        if (value is TQHashtable daughter && !daughter.Parents.Contains(this)) daughter.Parents.Add(this);
        Modify(modified);
    }

    /// <summary>The value if it is a <typeparamref name="T"/>. A missing key takes the default in.</summary>
    public T GetValue<T>(object? key, T defaultValue)
    {
        if (key == null) TQLog.Error("TQHashtable.GetValue<T> has invalid null key");
        else if (!TryGetValue(key, out var value))
        {
            if (defaultValue != null) SetValue(key, defaultValue);
        }
        else if (value is T found) return found;
        else TQLog.Error($"TQHashtable.GetValue<{typeof(T).Name}> differs from {value?.GetType().Name ?? "null"} for the key {key}");
        return defaultValue;
    }

    /// <summary>The first key that holds a value or, if asked, a collection with it.</summary>
    public object? FindFirstKeyFor(object? value, bool seekInCollection)
    {
        foreach (var (key, held) in this)
        {
            if (Equals(held, value)) return key;
            if (!seekInCollection || held is not ICollection collection) continue;
            foreach (var item in collection is IDictionary table ? table.Values : collection)
                if (Equals(item, value)) return key;
        }
        return null;
    }

    void Modify(EState modified)
    {
        State = modified;
        Parents.RemoveAll(parent => !parent.OnDaughterChanged(this, modified));
    }

    bool OnDaughterChanged(TQHashtable daughter, EState modified)
    {
        if (FindFirstKeyFor(daughter, seekInCollection: true) == null) return false;
        Modify(modified);
        daughter.Commit();
        return true;
    }

    object? Convert(object? value)
    {
        if (value is IDictionary table)
        {
            var copy = new TQHashtable(table);
            copy.Parents.Add(this);
            return copy;
        }
        return value is ICollection items ? new DynamicList(items.Cast<object?>().Select(Convert)) : value;
    }
}
