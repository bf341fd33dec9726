/*
 * Chooses a conversion by the types of the stored value and of the key's default; the first case
 * that fits wins. Where ToWhole or ToArray gives null, Restore returns the stored value unchanged,
 * so the result can differ in type from the default. Pairs without a case of their own end in
 * Narrow, which looks only at the stored value.
 */
namespace PawBrawl.Framework.Storage;

/// <summary>Gives what was read from a file the type with which it went in; a file knows fewer types than a save.</summary>
static class SavedValue
{
    /// <param name="declared">The key's default, whose type counts.</param>
    /// <param name="highPrecision">Whether numbers without a declared type stay double.</param>
    public static object? Restore(object? stored, object? declared, bool highPrecision) => (stored, declared) switch
    {
        (int or long, byte or short or ushort or int or uint or long) => ToWhole(Convert.ToInt64(stored), declared.GetType()) ?? stored,
        (int or long, float or double) => Convert.ChangeType(stored, declared.GetType()), // other programs write 1.0 as 1
        (int, Enum) => Enum.ToObject(declared.GetType(), stored),
        (double d, double) => d,
        (double d, float) => (float)d,
        (string s, StringUtf16) => new StringUtf16(s),
        (string s, not (string or null)) when StringSerializer.CanSerialize(declared) && declared is not IConvertible => FromText(s, declared),
        (DynamicList items, Array array) => ToArray(items, array.GetType().GetElementType()!) ?? stored,
        _ => Narrow(stored, highPrecision),
    };

    /// <summary>
    /// Null when the number is out of range: for a byte, 200 converts, while 300 overflows and
    /// Restore keeps it as it was read.
    /// </summary>
    static object? ToWhole(long value, Type type)
    {
        try { return Convert.ChangeType(value, type); }
        catch (OverflowException) { return null; }
    }

    static object FromText(string text, object declared)
    {
        int index = 0;
        // A serializer object is created anew, because the default is shared with the pattern and
        // reading into it would change it. Its type therefore needs a public constructor without
        // parameters.
        object value = declared is IStringSerializer ? Activator.CreateInstance(declared.GetType())! : declared;
        StringSerializer.UnSerializeS(text, ref index, ref value);
        return value;
    }

    /// <summary>
    /// All or nothing: a null, a nested list or a single number out of range, such as 300 for a
    /// byte array, gives up the whole array.
    /// </summary>
    static Array? ToArray(DynamicList items, Type element)
    {
        var array = Array.CreateInstance(element, items.Count);
        for (int i = 0; i < array.Length; i++)
        {
            if (items[i] is not IConvertible item) return null;
            try { array.SetValue(Convert.ChangeType(item, element), i); }
            catch (Exception e) when (e is OverflowException or FormatException or InvalidCastException) { return null; }
        }
        return array;
    }

    /// <summary>
    /// Changes tables and lists in place, at every depth, and only touches doubles; whole numbers
    /// stay. A double whose default is a double never gets here, so it keeps its precision either
    /// way.
    /// </summary>
    static object? Narrow(object? value, bool highPrecision)
    {
        if (highPrecision) return value;
        if (value is double d) return (float)d;
        // The keys are copied first, since the loop writes to the table it goes through.
        if (value is DynamicTable table)
            foreach (object key in table.Keys.ToArray()) table[key] = Narrow(table[key], highPrecision);
        else if (value is DynamicList list)
            for (int i = 0; i < list.Count; i++) list[i] = Narrow(list[i], highPrecision);
        return value;
    }
}
