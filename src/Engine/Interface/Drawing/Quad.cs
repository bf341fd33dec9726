using System.Numerics;
using System.Runtime.InteropServices;

namespace PawBrawl.Engine.Interface.Drawing;

/// <summary>What the one interface shader paints in a quad.</summary>
public enum EQuad { Box = 0, Field = 1, Picture = 2 }

/// <summary>One painted rectangle, as the shader reads it. Places are canvas units, y up.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Quad
{
    /// <summary>The upper left corner, and the sides from there.</summary>
    public Vector2 Corner, Right, Down;

    /// <summary>Boxes: half the size. Fields: units from the deepest to the farthest distance, and how far the shape is grown.</summary>
    public Vector2 Shape;

    /// <summary>What the corners stand for: places in the box from its centre, or in the atlas or picture.</summary>
    public Vector4 Inner;

    /// <summary>Kind: one of <see cref="EQuad"/>, and how grey it is as a fraction. Boxes: the row of their look. Clip: the row of the part that is shown, below 0 for all.</summary>
    public float Kind, Row, Clip, Extra;

    /// <summary>Colour at the corners, RGBA: upper left, lower left, upper right, lower right.</summary>
    public uint Top, Bottom, TopRight, BottomRight;

    /// <summary>The same colours from left to right.</summary>
    public void Tint(uint top, uint bottom) => (Top, Bottom, TopRight, BottomRight) = (top, bottom, top, bottom);
}
