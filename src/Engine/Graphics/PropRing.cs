using System.Numerics;
using PawBrawl.Engine.Content;

namespace PawBrawl.Engine.Graphics;

/// <summary>Props around a circle, each turned along it: kerbs, fences, rows of trees.</summary>
[OwnObject]
public sealed class PropRing : Component
{
    /// <summary>Taken at random; name one twice to see it more often.</summary>
    public List<string> Models { get; set; } = [];

    public float Radius { get; set; } = 10;
    public int Count { get; set; } = 10;

    /// <summary>Every so many places comes an empty one of the width <see cref="Gap"/>; 0 has none.</summary>
    public int GapEvery { get; set; }
    public int Gap { get; set; } = 1;

    /// <summary>Smallest and largest size.</summary>
    public Vector2 Sizes { get; set; } = Vector2.One;

    /// <summary>Lowest and highest they hang.</summary>
    public Vector2 Heights { get; set; }

    /// <summary>How far each may stand off the circle and its own place on it.</summary>
    public float Scatter { get; set; }

    /// <summary>Turned as they like instead of along the circle.</summary>
    public bool Wild { get; set; }

    public bool CastsShadow { get; set; } = true;
    public int Seed { get; set; } = 1;
    public Material[] SharedMaterials { get; set; } = [];

    protected override void OnCreate()
    {
        if (Models.Count == 0) return;
        var random = new Random(Seed);
        for (int i = 0; i < Count; i++)
        {
            var (model, size, turn) = (Models[random.Next(Models.Count)], float.Lerp(Sizes.X, Sizes.Y, random.NextSingle()), random.NextSingle() * 360);
            var off = new Vector2(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f) * Scatter * 2;
            float height = float.Lerp(Heights.X, Heights.Y, random.NextSingle());
            if (GapEvery > 0 && i % GapEvery < Gap) continue;
            float angle = i * MathF.Tau / Count + off.X / Radius;
            var (sin, cos) = MathF.SinCos(angle);
            var prop = new SceneObject($"{Name}{i}", Object)
            {
                LocalPosition = new(cos * (Radius + off.Y), height, sin * (Radius + off.Y)),
                LocalAngles = new(0, Wild ? turn : 90 - angle * Angles.ToDegrees, 0),
                LocalScale = new(size),
            };
            prop.Add<Prop>(p => (p.Model, p.SharedMaterials, p.CastsShadow) = (model, SharedMaterials, CastsShadow));
        }
    }
}
