namespace PawBrawl.Engine;

/// <summary>Makes a private field or property a setting too. Content files name it without its m_.</summary>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Field)]
public sealed class SettingAttribute(string? name = null) : Attribute
{
    /// <summary>What content files call it, where its own name is taken.</summary>
    public string? Name { get; } = name;
}

/// <summary>Keeps a public settable member out of content files and copies.</summary>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Field)]
public sealed class NotSettingAttribute : Attribute;

/// <summary>Marks a plain class whose values belong to the component that holds it: files write it in place, copies copy it.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class SettingsAttribute : Attribute;
