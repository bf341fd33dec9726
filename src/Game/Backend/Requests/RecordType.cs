using System.Collections.Concurrent;
using System.Reflection;

namespace PawBrawl.Backend.Requests;

/// <summary>
/// What queries and JSON need to know of a record class: its members in order, own ones first, then those of its base
/// classes.
/// </summary>
public sealed class RecordType
{
    const BindingFlags c_Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly;

    static readonly ConcurrentDictionary<Type, RecordType> s_Types = new();

    RecordType(Type type)
    {
        for (var t = type; t != null && t != typeof(object); t = t.BaseType)
            Properties.AddRange(t.GetProperties(c_Own).OrderBy(p => p.MetadataToken).Where(p => !Properties.Exists(k => k.Name == p.Name)));
        Selectable = [.. Properties.Where(p => !p.IsDefined(typeof(SparrowIgnoreAttribute)))];
    }

    public List<PropertyInfo> Properties { get; } = [];

    /// <summary>Those that queries may ask for.</summary>
    public PropertyInfo[] Selectable { get; }

    public static RecordType Of(Type type) => s_Types.GetOrAdd(type, static t => new RecordType(t));

    public PropertyInfo? Find(string name) => Properties.Find(p => p.Name.Equals(name, StringComparison.OrdinalIgnoreCase));
}
