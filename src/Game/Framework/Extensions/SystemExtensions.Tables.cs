namespace PawBrawl.Framework.Extensions;

public static partial class SystemExtensions
{
    /// <summary>
    /// The value under a key if it is a <typeparamref name="T"/>. A key that holds nothing gives the type's zero, a missing
    /// one the default; a value of another type is reported and gives the default.
    /// </summary>
    public static T ReadValue<T>(this DynamicTable table, object key, T defaultValue, bool addIfMissing = false) =>
        Read(table, key, defaultValue, addIfMissing, "Hashtable.ReadValue.key");

    public static T ReadTQValue<T>(this DynamicTable table, object key, T defaultValue, bool addIfMissing = false) where T : TQObject? =>
        Read(table, key, defaultValue, addIfMissing, "Hashtable.ReadTQValue.key");

    /// <summary>The stored value as it is, even if that is nothing.</summary>
    public static object? ReadValue(this DynamicTable table, object key, object? defaultValue, bool addIfMissing = false)
    {
        if (table.TryGetValue(key, out var value)) return value;
        if (addIfMissing) table[key] = defaultValue;
        return defaultValue;
    }

    /// <summary>The same, for keys that may be missing themselves.</summary>
    public static object? ReadValueSimple(this DynamicTable table, object key, object? defaultValue, bool addIfMissing = false) =>
        key.IsValid("Hashtable.ReadValueSimple.key") ? table.ReadValue(key, defaultValue, addIfMissing) : defaultValue;

    public static void WriteValue(this DynamicTable table, object key, object? value) => table[key] = value;

    static T Read<T>(DynamicTable table, object key, T defaultValue, bool addIfMissing, string keyName)
    {
        if (!key.IsValid(keyName)) return defaultValue;
        if (table.TryGetValue(key, out var value))
        {
            if (value is T found) return found;
            if (value == null) return default!;
            TQLog.Error($"Hastable.ReadValue - Trying to convert '{value.GetType().Name}' to '{typeof(T).Name}'");
            return defaultValue;
        }
        if (addIfMissing) table[key] = defaultValue;
        return defaultValue;
    }
}
