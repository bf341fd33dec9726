using System.Numerics;

namespace PawBrawl.Engine.Interface;

/// <summary>What several looks share.</summary>
public enum EBoxBase
{
    Plain,
    /// <summary>A raised stone that can be pressed: buttons, tiles, tabs.</summary>
    Block,
    /// <summary>Dark glass over the world.</summary>
    Glass,
    Sheet,
    Card,
}

/// <summary>
/// How a box is painted, from back to front: shadow, outline, lip, face with facet and pattern, inner line, highlight.
/// Lengths are units; y of shadows points down.
/// </summary>
[Settings]
public sealed class BoxLook
{
    public const float c_ByHeight = -1;

    /// <summary>Sets the values that the family shares; write it first.</summary>
    public EBoxBase Base
    {
        set
        {
            Raised = value == EBoxBase.Block;
            (EdgeWidth, LipHeight, Radius, Shadow) = value switch
            {
                EBoxBase.Block => (3, c_ByHeight, new Vector4(c_ByHeight), new Vector4(0, 5, 7, 0.32f)),
                EBoxBase.Glass => (2, 0, new Vector4(24), new Vector4(0, 4, 6, 0.22f)),
                EBoxBase.Sheet => (3, 6, new Vector4(24), new Vector4(0, 6, 10, 0.35f)),
                EBoxBase.Card => (3, 4, new Vector4(16), new Vector4(0, 3, 5, 0.3f)),
                _ => (0f, 0f, new Vector4(0), new Vector4(0)),
            };
            (Highlight, HighlightWidth) = value switch
            {
                EBoxBase.Block => (Color.White.Faded(0.55f), 2),
                EBoxBase.Glass => (Color.White.Faded(0.16f), 1.5f),
                EBoxBase.Sheet => (Color.White, 2f),
                _ => (Color.Clear, 0),
            };
            Facet = Raised ? 0.13f : 0;
        }
    }

    public Color Top { get; set; } = Color.White;
    public Color Bottom { get; set; } = Color.White;

    /// <summary>Top and bottom at once.</summary>
    public Color Fill { set => Top = Bottom = value; }

    public Color Edge { get; set; } = Color.Parse("0E2038");
    public float EdgeWidth { get; set; }
    public Color Lip { get; set; }

    /// <summary>-1 takes it from the height of the box, as for the radius.</summary>
    public float LipHeight { get; set; }

    /// <summary>Of the upper left, upper right, lower right and lower left corner.</summary>
    public Vector4 Radius { get; set; }

    public Color Highlight { get; set; } = Color.Clear;
    public float HighlightWidth { get; set; }

    /// <summary>Above 0 the highlight becomes a soft inner shadow that wide.</summary>
    public float HighlightSoft { get; set; }

    /// <summary>A line inside of the face.</summary>
    public Color Line { get; set; } = Color.Clear;

    /// <summary>Opacity of the slanted light on the upper part.</summary>
    public float Facet { get; set; }

    /// <summary>How far the stone pattern's triangles differ in brightness.</summary>
    public float Pattern { get; set; }

    /// <summary>Right, down, blur, opacity.</summary>
    public Vector4 Shadow { get; set; }
    public Color ShadowColor { get; set; } = Color.Parse("0B1A2E");

    /// <summary>Above 0 it is a ring of that width as large as the box, or the part of it that is filled.</summary>
    public float RingWidth { get; set; }

    /// <summary>Sinks when pressed and carries its label on the face above the lip.</summary>
    public bool Raised { get; set; }

    /// <summary>Of labels and icons upon it; their outline is left away when there is none.</summary>
    public Color LabelColor { get; set; } = Color.White;
    public Color? LabelOutline { get; set; }

    /// <summary>Instead of the label colour and its outline, for labels of this size or smaller.</summary>
    public float PlainUpTo { get; set; }
    public Color PlainColor { get; set; }

    internal float LipOf(float height) => LipHeight >= 0 ? LipHeight : height >= 88 ? 10 : height >= 48 ? 6 : 4;

    internal Vector4 RadiusOf(float height) => Radius.X >= 0 ? Radius : new Vector4(height >= 88 ? 24 : height >= 48 ? 16 : 12);
}
