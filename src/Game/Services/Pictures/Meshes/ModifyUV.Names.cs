using PawBrawl.Engine.Graphics;

namespace PawBrawl.Services.Pictures;

/// <summary>Which atlas and which sprite.</summary>
public sealed partial class ModifyUV
{
    static readonly string[] s_TexturePropertyNames = ["_ALBEDO", "ALBEDO", "_Albedo", "Albedo", "_MainTex", "MainTex", "_MSAE", "MSAE"];
    static readonly List<string> s_AddedPropertyNames = [];

    /// <summary>By name; none for one that was looked for and not found.</summary>
    static readonly Dictionary<string, AtlasDescriptor?> s_AtlasTable = [];

    string m_SpriteName = "", m_SheetName = "";

    static IEnumerable<string> TexturePropertyNames => s_TexturePropertyNames.Concat(s_AddedPropertyNames);

    /// <summary>The sprite, when it is not called like the object. Writing shows it.</summary>
    [NotSetting] public new string Name { get => OverridenName; set => SetSpriteName(value); }

    public string OverridenName { get; set; } = "";
    public string OverridenSheetName { get; set; } = "";

    /// <summary>From there on the name of the sprite is left out.</summary>
    public string CleanNameFrom { get; set; } = "";

    /// <summary>From there on the name of the atlas is left out.</summary>
    public string CleanSheetNameFrom { get; set; } = "";

    /// <summary>The atlas, when it is not called like the texture. Writing shows the sprite that it has there.</summary>
    [NotSetting] public string SheetName { get => OverridenSheetName; set => SetSheetName(value); }

    /// <summary>Names a texture of materials that may be an atlas.</summary>
    public static void AddTexturePropertyName(string name)
    {
        if (!TexturePropertyNames.Contains(name)) s_AddedPropertyNames.Add(name);
    }

    /// <summary>Makes an atlas known, also one that was looked for in vain before. The first of a name stays.</summary>
    public static void PushClassToAtlasTable(AtlasDescriptor? t, bool log = false)
    {
        if (t == null) TQLog.Error("ModifyUV.PushClassToAtlasTable() failed - Undefined type t");
        else if (s_AtlasTable.GetValueOrDefault(t.Name) == null) s_AtlasTable[t.Name] = t;
        else if (log) TQLog.Error($"ModifyUV.PushClassToAtlasTable() failed - AtlasTable already contains '{t.Name}'");
    }

    public void SetSpriteName(string name, bool modifyUVs = true)
    {
        OverridenName = name;
        m_SpriteName = ComputeSpriteName();
        if (modifyUVs) ModifyUVs();
    }

    public void SetSheetName(string name, bool modifyUVs = true)
    {
        OverridenSheetName = name;
        m_SpriteName = ComputeSpriteName();
        m_SheetName = ComputeSheetName();
        m_AtlasType = GetClassFromName(m_SheetName);
        if (modifyUVs) ModifyUVs();
    }

    public void SetName(string spriteName, bool reverseX, bool reverseY, bool modifyUVs = true)
    {
        (ReverseX, ReverseY) = (reverseX, reverseY);
        SetSpriteName(spriteName, modifyUVs);
    }

    /// <summary>Stays with the atlas it has, whose pages may be called differently.</summary>
    public void SetName(string sheetName, string spriteName, bool reverseX, bool reverseY, bool modifyUVs = true)
    {
        OverridenSheetName = sheetName;
        m_SheetName = ComputeSheetName();
        SetName(spriteName, reverseX, reverseY, modifyUVs);
    }

    public bool ContainsTexture(string spriteName) => m_AtlasType != null && m_AtlasType.Sprites.ContainsKey(spriteName);

    /// <summary>An atlas that was made known, or a class of that name.</summary>
    public AtlasDescriptor? GetClassFromName(string name)
    {
        name = CleanObjectName(name);
        if (s_AtlasTable.TryGetValue(name, out var known)) return known;
        if (Misc.GetType(name, Object) is { } type) return s_AtlasTable[name] = new(type);
        TQLog.Error($"Unable to transform '{name}' to a type", Object);
        return s_AtlasTable[name] = null;
    }

    public static void CleanFrom(ref string name, string separator)
    {
        int at = separator.Length == 0 ? -1 : name.IndexOf(separator, StringComparison.Ordinal);
        if (at >= 0) name = name[..at];
    }

    public string ComputeSpriteName()
    {
        string name = CleanObjectName(OverridenName.Length > 0 ? OverridenName : Object.Name);
        CleanFrom(ref name, CleanNameFrom);
        return name;
    }

    public string ComputeSheetName()
    {
        string name = OverridenSheetName.Length > 0 ? OverridenSheetName : FindTextureName();
        CleanFrom(ref name, CleanSheetNameFrom);
        return name;
    }

    string FindTextureName()
    {
        if (Get<Renderer>() is not { } renderer) return Fail("ModyfyUV.ComputeSheetName() failed - Renderer not found");
        if (renderer.SharedMaterials.FirstOrDefault() is not { } material) return Fail("ModyfyUV.ComputeSheetName() failed - Material not found");
        foreach (string property in TexturePropertyNames)
            if (material.GetTexture(property).Live() is { } texture) return texture.Name;
        Fail("ModyfyUV.ComputeSheetName() supported TexturePropertyName: " + string.Join(" - ", TexturePropertyNames));
        return Fail("Use ModyfyUV.AddTexturePropertyName() to consider new properties (this is needed to find out which the name of the Atlas descriptor class)");
    }

    string Fail(string text)
    {
        TQLog.Error($"{text} - {Object.Name}", this);
        return "";
    }
}
