using System.Numerics;

namespace PawBrawl.Engine.Graphics.Effects;

/// <summary>A picture or shape on the ground below the object. Its materials' "_BaseMap" or "_MainTex" and "_BaseColor" dress it.</summary>
public sealed class DecalProjector : EffectRenderer
{
    /// <summary>Width, depth of its box and length, in units. The depth only matters to whoever reads it.</summary>
    public Vector3 Size { get; set; } = Vector3.One;

    public float FadeFactor { get; set; } = 1;

    /// <summary>Shown when the material has no picture.</summary>
    public EShape Shape { get; set; } = EShape.Spot;

    public override bool IsOnGround => true;
    protected override float Reach => Size.Length();

    public override void Draw(EffectCanvas canvas)
    {
        var color = Look.Base with { A = Look.Base.A * FadeFactor * Look.Alpha };
        var forward = Object.Forward;
        var at = Object.Position;
        at.Y = MathF.Max(0, at.Y - Size.Y) + 0.065f;
        float turn = MathF.Atan2(forward.X, forward.Z);
        var (picture, area) = FindPicture();
        if (picture == null) { canvas.Flat(Shape, at, Size.X / 2, color, turn, Age * 0.25f % 1, Size.Z / Size.X); return; }
        var (sin, cos) = MathF.SinCos(turn);
        Vector3 x = new Vector3(cos, 0, -sin) * Size.X / 2, z = new Vector3(sin, 0, cos) * Size.Z / 2;
        Vector2 from = new(area.Z, area.W), to = from + new Vector2(area.X, area.Y);
        canvas.Picture(picture, at - x - z, at - x + z, at + x + z, at + x - z, color, from, to);
    }

    (Texture?, Vector4 Area) FindPicture()
    {
        foreach (var material in SharedMaterials)
            foreach (string name in (ReadOnlySpan<string>)["_BaseMap", "_MainTex"])
                if (material.GetTexture(name).Live() is { } picture) return (picture, material.GetTextureArea(name));
        return default;
    }
}
