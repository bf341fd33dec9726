using System.Reflection;

namespace PawBrawl.Engine.Content;

/// <summary>
/// The classes that content files may name: every component, data asset, reader and check of the given assemblies, and
/// nothing else.
/// </summary>
public sealed class ContentTypes
{
    readonly Dictionary<string, Type> m_Types = new(StringComparer.Ordinal);
    readonly HashSet<Type> m_Read = [];

    public ContentTypes(params ReadOnlySpan<Assembly> assemblies)
    {
        foreach (var assembly in assemblies)
            foreach (var type in assembly.GetTypes())
            {
                if (type.IsAbstract || type.IsNestedPrivate || type.ContainsGenericParameters || type.GetConstructor([]) == null) continue;
                if (typeof(Component).IsAssignableFrom(type) || typeof(DataAsset).IsAssignableFrom(type))
                {
                    if (!m_Types.TryAdd(type.Name, type)) throw new InvalidOperationException($"Two content classes are called {type.Name}.");
                }
                else if (typeof(IAssetReader).IsAssignableFrom(type)) Readers.Add((IAssetReader)Activator.CreateInstance(type)!);
                else if (typeof(IContentCheck).IsAssignableFrom(type)) Checks.Add((IContentCheck)Activator.CreateInstance(type)!);
            }
        foreach (var reader in Readers) m_Read.Add(reader.AssetType);
    }

    public List<IAssetReader> Readers { get; } = [];
    public List<IContentCheck> Checks { get; } = [];
    public IEnumerable<string> Names => m_Types.Keys;

    /// <summary>Looks at what files can write of every class, which else happens at its first use. Takes half a second; on any thread.</summary>
    public void LearnAll(CancellationToken stop)
    {
        foreach (var type in m_Types.Values)
            if (!stop.IsCancellationRequested) ContentTraits.Of(type);
    }

    /// <summary>Whether some reader makes things of this class.</summary>
    public bool IsRead(Type type) => m_Read.Contains(type);

    public Type? Component(string tag) => m_Types.GetValueOrDefault(tag) is { } t && typeof(Component).IsAssignableFrom(t) ? t : null;
    public Type? Data(string tag) => m_Types.GetValueOrDefault(tag) is { } t && typeof(DataAsset).IsAssignableFrom(t) ? t : null;
}

/// <summary>A component whose tag stands for an object of its own, instead of a part of the object around it.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OwnObjectAttribute : Attribute;

/// <summary>A component whose words come before all others in files, also before "pos" and the like of the object itself.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ReadFirstAttribute : Attribute;

/// <summary>A component that content files need not write: it is added before the one marked.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class RequiresAttribute(Type component) : Attribute
{
    public Type Component { get; } = component;
}
