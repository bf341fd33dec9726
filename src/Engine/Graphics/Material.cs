using System.Numerics;
using PawBrawl.Engine.Content;

namespace PawBrawl.Engine.Graphics;

/// <summary>
/// Values by name that decide how a surface looks. Shared by all renderers that hold it: change a copy to change one.
/// Which names mean something to the drawing stands in <see cref="Look"/>.
/// </summary>
public sealed class Material : DataAsset
{
    public const string c_CopyMark = " (Instance)";

    const string c_Area = "_ST";

    string m_Name = "";

    /// <summary>An asset is called like its file unless it says otherwise.</summary>
    public string Name
    {
        get => m_Name.Length > 0 ? m_Name : Path.GetFileName(Address);
        set => m_Name = value;
    }

    /// <summary>What kind of surface it is: "Toon", "Outline Fill", "Dissolve", "Sky" ...</summary>
    public string Shader { get; set; } = "Toon";

    /// <summary>From 3000 on it is drawn after everything solid.</summary>
    public int RenderQueue { get; set; } = 2000;

    /// <summary>Numbers fill the first part, colours all four. Change them through the methods below.</summary>
    public Dictionary<string, Vector4> Values { get; set; } = [];

    public Dictionary<string, Texture> Textures { get; set; } = [];

    /// <summary>Grows with every change.</summary>
    [NotSetting]
    public int Version { get; private set; }

    public bool Has(string property) => Values.ContainsKey(property) || Textures.ContainsKey(property);

    public float GetFloat(string property) => Values.GetValueOrDefault(property).X;
    public void SetFloat(string property, float value) => Set(property, new(value, 0, 0, 0));

    public Vector4 GetVector(string property) => Values.GetValueOrDefault(property);
    public void SetVector(string property, Vector4 value) => Set(property, value);

    public Color GetColor(string property)
    {
        var v = Values.GetValueOrDefault(property);
        return new(v.X, v.Y, v.Z, v.W);
    }

    public void SetColor(string property, Color value) => Set(property, new(value.R, value.G, value.B, value.A));

    public Texture? GetTexture(string property) => Textures.GetValueOrDefault(property);

    public void SetTexture(string property, Texture? value)
    {
        if (value == null) Textures.Remove(property);
        else Textures[property] = value;
        Version++;
    }

    /// <summary>How often a texture fits on the surface (x, y) and how far it is moved there (z, w). Kept beside it as "_ST".</summary>
    public Vector4 GetTextureArea(string property) => Values.GetValueOrDefault(property + c_Area, new(1, 1, 0, 0));

    public void SetTextureOffset(string property, Vector2 offset) =>
        Set(property + c_Area, GetTextureArea(property) with { Z = offset.X, W = offset.Y });

    /// <summary>A copy of its own for one renderer, marked in its name.</summary>
    public Material Copy() => new()
    {
        Name = Name.EndsWith(c_CopyMark) ? Name : Name + c_CopyMark,
        Shader = Shader, RenderQueue = RenderQueue, Values = new(Values), Textures = new(Textures),
    };

    protected internal override void OnLoaded() => Version++;

    void Set(string property, Vector4 value)
    {
        if (Values.TryGetValue(property, out var old) && old == value) return;
        Values[property] = value;
        Version++;
    }
}
