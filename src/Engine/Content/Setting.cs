using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace PawBrawl.Engine.Content;

/// <summary>
/// A value of a component or data class that content files can write and copies take over: its public settable
/// properties and fields, and private ones marked <see cref="SettingAttribute"/>. A property without a getter is a short
/// word for files, which sets others; copies pass it over.
/// </summary>
public sealed class Setting
{
    const BindingFlags c_Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly ConcurrentDictionary<Type, Setting[]> s_Tables = new();

    readonly PropertyInfo? m_Property;
    readonly FieldInfo? m_Field;
    readonly Accessors? m_Accessors;

    Setting(MemberInfo member)
    {
        m_Property = member as PropertyInfo;
        m_Field = m_Property != null ? FieldBehind(m_Property) : (FieldInfo)member;
        m_Accessors = m_Property != null ? Accessors.Of(m_Property) : null;
        Type = m_Property?.PropertyType ?? m_Field!.FieldType;
        Name = member.GetCustomAttribute<SettingAttribute>()?.Name ?? (member.Name.StartsWith("m_") ? member.Name[2..] : member.Name);
        IsPlain = Type.IsPrimitive || Type.IsEnum || Type == typeof(string) || typeof(Delegate).IsAssignableFrom(Type);
    }

    public string Name { get; }
    public Type Type { get; }

    /// <summary>Holds no reference that a copy would have to look into.</summary>
    public bool IsPlain { get; }

    public bool CanRead => m_Field != null || m_Property!.CanRead;

    public object? Get(object owner) => m_Accessors is Accessors<object?> quick ? quick.Get(owner) : m_Field != null ? m_Field.GetValue(owner) : m_Property!.GetValue(owner);

    public void Set(object owner, object? value)
    {
        if (m_Accessors is Accessors<object?> quick && (value == null || Type.IsInstanceOfType(value))) quick.Set(owner, value);
        else if (m_Field != null) m_Field.SetValue(owner, value);
        else m_Property!.SetValue(owner, value);
    }

    /// <summary>From one object to another of the same class. False for what refers to something.</summary>
    internal bool Copy(object from, object to)
    {
        if (m_Accessors != null && (IsPlain || Type.IsValueType)) m_Accessors.Copy(from, to);
        else if (IsPlain || Type.IsValueType) Set(to, Get(from));
        else return false;
        return true;
    }

    /// <summary>Of a property that does nothing but keep its value. To go through it would cost .NET a method of its own, compiled at the first use.</summary>
    static FieldInfo? FieldBehind(PropertyInfo property) =>
        new[] { property.GetMethod, property.SetMethod }.All(static accessor => accessor is { IsVirtual: false } && accessor.IsDefined(typeof(CompilerGeneratedAttribute)))
            ? property.DeclaringType!.GetField($"<{property.Name}>k__BackingField", BindingFlags.Instance | BindingFlags.NonPublic)
            : null;

    /// <summary>Settings of a class, base classes first, each in the order it is written in.</summary>
    public static Setting[] Of(Type type) => s_Tables.GetOrAdd(type, static t =>
    {
        var bases = new Stack<Type>();
        for (var b = t; b != null && b != typeof(object) && b != typeof(EngineObject); b = b.BaseType) bases.Push(b);
        return [.. bases.SelectMany(b => b.GetMembers(c_Own).Where(IsSetting).OrderBy(m => m.MetadataToken))
            .Select(m => new Setting(m)).GroupBy(s => s.Name).Select(g => g.Last())];
    });

    static bool IsSetting(MemberInfo member)
    {
        if (member.IsDefined(typeof(NotSettingAttribute))) return false;
        bool marked = member.IsDefined(typeof(SettingAttribute));
        return member switch
        {
            PropertyInfo p => p.GetIndexParameters().Length == 0 && p.CanWrite && (marked || p.SetMethod!.IsPublic && p.GetMethod is null or { IsPublic: true }),
            FieldInfo f => !f.IsInitOnly && !f.Name.StartsWith('<') && (marked || f.IsPublic),
            _ => false,
        };
    }
}
