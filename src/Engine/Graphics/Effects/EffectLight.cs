using System.Numerics;
using PawBrawl.Engine.Animation;

namespace PawBrawl.Engine.Graphics.Effects;

/// <summary>Tints ground and characters around it. The four strongest in view are shown.</summary>
public sealed class EffectLight : EffectRenderer
{
    public Color Color { get; set; } = Color.White;
    public float Radius { get; set; } = 2;
    public float Strength { get; set; } = 0.22f;
    public float Duration { get; set; }
    public bool Loop { get; set; }
    public Curve Fade { get; set; }

    protected override float Reach => Radius * 1.6f;

    /// <summary>Place and radius, and the light itself; black when it is out.</summary>
    public (Vector4 Place, Vector4 Light) Now
    {
        get
        {
            float age = Age, share = Duration <= 0 ? 0 : Loop ? age / Duration % 1 : age / Duration;
            float strength = age < 0 || share > 1 ? 0 : Strength * (Fade.IsEmpty ? 1 : Fade.At(share));
            return (new(Object.Position + new Vector3(0, 0.5f, 0), Radius * Scale), new Vector4(Color.R, Color.G, Color.B, 0) * strength);
        }
    }

    public override void Draw(EffectCanvas canvas) { }
}
