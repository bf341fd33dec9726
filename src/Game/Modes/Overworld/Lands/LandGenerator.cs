using System.Numerics;
using PawBrawl.Engine.Content;
using PawBrawl.Framework.HexGrid;
using Tarvo.Data.StarHollow;

namespace PawBrawl.Modes.Overworld.Lands;

[Settings]
public sealed class LandTypeGeneratorProb
{
    /// <summary>How much of the earth looks like this, beside the weights of the others.</summary>
    public float Weight { get; set; }

    public LandTypeGenerator? Generator { get; set; }
}

/// <summary>Makes lands from their records, or from a random field around the earth. The same land always looks the same.</summary>
public sealed class LandGenerator : DataAsset
{
    /// <summary>From the lowest ground to the highest.</summary>
    static readonly ELandBiome[] s_OrderedBiomes = [ELandBiome.WATER, ELandBiome.GRASSLAND, ELandBiome.SANDY, ELandBiome.ROCKY, ELandBiome.SNOWY];

    readonly float[] m_LandTypeProbs = new float[s_OrderedBiomes.Length];

    /// <summary>One for each biome.</summary>
    public Dictionary<ELandBiome, LandTypeGeneratorProb> LandTypeGenerators { get; set; } = [];

    /// <summary>What nobody knows yet.</summary>
    public LandTypeGeneratorProb PlaceHolderGenerator { get; set; } = new();

    /// <summary>The field decides instead of the records.</summary>
    public bool UseNoiseGenerator { get; set; }

    public Noise.Layer NoiseLayer { get; set; } = new();

    /// <summary>From metres to the field.</summary>
    public float NoiseScale { get; set; }

    /// <summary>How high lands rise above the field's last threshold.</summary>
    public float LandTypeYScaleOffset { get; set; } = 1;

    /// <summary>None when its look has no ground.</summary>
    public Land? GenerateLand(string name, LandData landData, Vector3 position, GeoCoord geoCoord, SceneObject parent)
    {
        // A generator of its own: what is drawn elsewhere, or before, has no part in it.
        var random = new Random(name.StableHash());
        var biome = UseNoiseGenerator ? RandomLandType(geoCoord, ref position, random) : landData.Biome;
        var look = biome is { } known ? LandTypeGenerators.GetValueOrDefault(known, PlaceHolderGenerator) : PlaceHolderGenerator;
        if (look.Generator.Live()?.GenerateLand(name, position, parent, random) is not { } land) return null;
        (land.LandData, land.Biome) = (landData, biome);
        if (landData.H3Index is { } cell) land.H3Index = cell;
        return land;
    }

    /// <summary>Which biome the field has there. Lifts the highest lands.</summary>
    public ELandBiome RandomLandTypeFromNoise(GeoCoord geoCoord, ref Vector3 position)
    {
        float value = Noise.GenerateValue(NoiseLayer, GeoConverter.GeoToWorldGlobePosition(geoCoord, GeoConverter.EarthRadius) * NoiseScale);
        position.Y += LandTypeYScaleOffset * MathF.Max(value - m_LandTypeProbs[^1], 0);
        int found = Array.FindIndex(m_LandTypeProbs, threshold => threshold >= value);
        return found < 0 ? ELandBiome.GRASSLAND : s_OrderedBiomes[found];
    }

    protected override void OnLoaded()
    {
        float total = LandTypeGenerators.Values.Sum(static type => type.Weight), sum = 0;
        for (int i = 0; i < m_LandTypeProbs.Length; i++) m_LandTypeProbs[i] = (sum += LandTypeGenerators.GetValueOrDefault(s_OrderedBiomes[i])?.Weight ?? 0) / total;
    }

    ELandBiome RandomLandType(GeoCoord geoCoord, ref Vector3 position, Random random) =>
        NoiseLayer.Enabled ? RandomLandTypeFromNoise(geoCoord, ref position) : (ELandBiome)random.Next((int)ELandBiome.COUNT);
}
