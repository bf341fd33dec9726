using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface.Drawing;

namespace PawBrawl.Engine.Interface;

/// <summary>Shows a texture as it is, such as what a camera draws into. Pointers pass through unless asked to stop.</summary>
public sealed class RawImage : Graphic
{
    public RawImage() => CatchesPointer = false;

    [NotSetting]
    public Texture? Texture { get; set { field = value; Redraw(); } }

    /// <summary>The part shown, as fractions from the lower left corner: x, y, width, height.</summary>
    public Vector4 Part { get; set { field = value; Redraw(); } } = new(0, 0, 1, 1);

    public override Vector2 NaturalSize(float width) => Texture == null ? Vector2.Zero : new(Texture.Width, Texture.Height);

    protected internal override void Paint(Painter painter)
    {
        if (Texture == null) return;
        painter.Picture(Texture, Area.Rect, new Rect(Part.X * Texture.Width, Part.Y * Texture.Height, Part.Z * Texture.Width, Part.W * Texture.Height), Color);
    }
}
