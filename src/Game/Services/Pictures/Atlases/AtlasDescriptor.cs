using System.Reflection;

namespace PawBrawl.Services.Pictures;

/// <summary>The sprites of an atlas by their names.</summary>
public sealed class AtlasDescriptor(string fullName, IReadOnlyDictionary<string, SpriteData?> sprites)
{
    /// <summary>From a class that <see cref="AtlasMaker"/> has written.</summary>
    public AtlasDescriptor(Type type) : this(type.FullName!, type.GetFields(BindingFlags.Public | BindingFlags.Static)
        .Where(field => field.FieldType == typeof(SpriteData)).ToDictionary(field => field.Name, field => (SpriteData?)field.GetValue(null))) { }

    /// <summary>Without the names before the last dot: that of the atlas's texture.</summary>
    public string Name { get; } = fullName[(fullName.LastIndexOf('.') + 1)..];

    public IReadOnlyDictionary<string, SpriteData?> Sprites => sprites;
}
