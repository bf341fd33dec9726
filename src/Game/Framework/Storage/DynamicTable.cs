namespace PawBrawl.Framework.Storage;

/// <summary>
/// A table of anything to anything, keys compared by value and type. What may be stored in a file: null, bool, byte,
/// short, ushort, int, uint, long, float, double, string, StringUtf16, vectors, colours, quaternions, arrays of
/// bytes, ints and floats, and tables and lists of these.
/// </summary>
public class DynamicTable : Dictionary<object, object?>
{
    public DynamicTable() { }
    public DynamicTable(IDictionary<object, object?> source) : base(source) { }
}

/// <summary>A list of anything that a <see cref="DynamicTable"/> may hold.</summary>
public class DynamicList : List<object?>
{
    public DynamicList() { }
    public DynamicList(IEnumerable<object?> items) : base(items) { }
}
