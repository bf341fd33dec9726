using System.Collections.Concurrent;
using System.Reflection;

namespace PawBrawl.Engine.Content;

/// <summary>What the attributes of a class say to content files. To ask .NET for them at each element took longer than all else in making a template.</summary>
sealed class ContentTraits
{
    static readonly ConcurrentDictionary<Type, ContentTraits> s_Known = new();

    readonly Dictionary<string, Setting> m_Settings = new(StringComparer.OrdinalIgnoreCase);

    ContentTraits(Type type)
    {
        IsOwnObject = type.IsDefined(typeof(OwnObjectAttribute));
        IsReadFirst = type.IsDefined(typeof(ReadFirstAttribute));
        IsSettings = type.IsDefined(typeof(SettingsAttribute), true);
        Needs = [.. type.GetCustomAttributes<RequiresAttribute>(true).Select(static need => need.Component)];
        foreach (var setting in Setting.Of(type)) m_Settings.TryAdd(setting.Name, setting);
    }

    public bool IsOwnObject { get; }
    public bool IsReadFirst { get; }

    /// <summary>Its values can be written in files, below whoever holds it.</summary>
    public bool IsSettings { get; }

    /// <summary>Components that come with it.</summary>
    public Type[] Needs { get; }

    public static ContentTraits Of(Type type) => s_Known.GetOrAdd(type, static t => new(t));

    public Setting? Find(string setting) => m_Settings.GetValueOrDefault(setting);
}
