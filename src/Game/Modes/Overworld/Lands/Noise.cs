using System.Numerics;

namespace PawBrawl.Modes.Overworld.Lands;

/// <summary>Random fields of several sizes, one over the other.</summary>
public static class Noise
{
    /// <summary>Simple has hills, Rigid ridges. The other two have no shape of their own.</summary>
    public enum Type { Simple, Rigid, Brownian, Swiss }

    [Settings]
    public sealed class Layer
    {
        public bool Enabled { get; set; } = true;

        /// <summary>Takes away instead of adding.</summary>
        public bool Subtract { get; set; }

        public Type NoiseType { get; set; }

        /// <summary>Counts only where the first layer of a list is high.</summary>
        public bool UseMask { get; set; }

        [NotSetting] public SimplexNoise Generator { get; set; } = new();

        /// <summary>How many sizes.</summary>
        public int Octaves { get; set; } = 3;

        public float Strength { get; set; } = 0.25f;

        /// <summary>How fine the coarsest size is, and how much finer each next one.</summary>
        public float BaseRoughness { get; set; } = 0.001f;
        public float Roughness { get; set; } = 4;

        /// <summary>What each size counts, as a share of the one before.</summary>
        public float Persistence { get; set; } = 0.5f;

        /// <summary>What lies below counts as nothing.</summary>
        public float Threshold { get; set; } = 0.5f;

        public Vector3 Offset { get; set; }
    }

    public static float GenerateValue(Layer layer, Vector3 point)
    {
        if (!layer.Enabled && layer.NoiseType is Type.Brownian or Type.Swiss) return 0;
        float sum = 0, frequency = layer.BaseRoughness, amplitude = 1, weight = 1;
        for (int i = 0; i < layer.Octaves && layer.NoiseType is Type.Simple or Type.Rigid; i++)
        {
            float noise = layer.Generator.Generate(point * frequency + layer.Offset);
            if (layer.NoiseType == Type.Simple) sum += amplitude * (noise + 1) / 2;
            else
            {
                float ridge = 1 - MathF.Abs(noise);
                weight *= ridge * ridge;
                sum += amplitude * weight;
            }
            frequency *= layer.Roughness;
            amplitude *= layer.Persistence;
        }
        float value = layer.Strength * MathF.Max(sum - layer.Threshold, 0);
        return layer.Subtract ? -value : value;
    }

    /// <summary>All layers up to the first that is switched off, but for the very first, which may be there as a mask alone.</summary>
    public static float GenerateValue(IReadOnlyList<Layer> layers, Vector3 point)
    {
        if (layers.Count == 0) return 0;
        float first = GenerateValue(layers[0], point);
        return (layers[0].Enabled ? first : 0) + layers.Skip(1).TakeWhile(static layer => layer.Enabled).Sum(layer => GenerateValue(layer, point) * (layer.UseMask ? first : 1));
    }
}
