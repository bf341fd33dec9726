using System.Numerics;

namespace PawBrawl.UI.Layout;

/// <summary>Where an element goes that shall not simply be mirrored.</summary>
[Settings]
public sealed class UIInverserTransformData
{
    public bool Activated { get; set; }
    public Vector2 AnchorMin { get; set; }
    public Vector2 AnchorMax { get; set; }
    public Vector2 Pivot { get; set; }
    public Vector2 SizeDelta { get; set; }
    public Vector2 AnchroredPosition { get; set; }

    /// <summary>The two offsets count instead of position and size.</summary>
    public bool UseOffset { get; set; }
    public Vector2 OffsetMin { get; set; }
    public Vector2 OffsetMax { get; set; }
}
