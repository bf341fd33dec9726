using PawBrawl.Engine.Content;

namespace PawBrawl.Engine;

/// <summary>The project's layers, from its content: read before all else, so that every file can name them.</summary>
public sealed class LayerRules : DataAsset
{
    public const string c_Address = "Resources/Layers";

    public List<LayerRule> Layers { get; set; } = [];

    protected internal override void OnLoaded()
    {
        foreach (var layer in Layers) World.Layers.Name(layer.Number, layer.Name);
        for (int a = 0; a < 32; a++)
            for (int b = a; b < 32; b++) World.Layers.SetTouch(a, b, Accepts(a, b) && Accepts(b, a));
    }

    bool Accepts(int layer, int other) =>
        Layers.Find(l => l.Number == layer) is not { Meets: { } met } || (World.Layers.Mask(met) & 1u << other) != 0;
}

[Settings]
public sealed class LayerRule
{
    /// <summary>0 to 31. Masks in the code count on it.</summary>
    public int Number { get; set => field = value is >= 0 and < 32 ? value : throw new ArgumentException("layers are numbered 0 to 31"); }

    public string Name { get; set; } = "";

    /// <summary>The only layers whose colliders it may touch or notice, unless they refuse it themselves. Not given: all.</summary>
    public string[]? Meets { get; set; }
}
