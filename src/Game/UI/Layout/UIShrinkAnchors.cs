using System.Numerics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Layout;

/// <summary>Draws an element's edges in by parts of what lies around it, once. Waits for its first user.</summary>
public sealed class UIShrinkAnchors : TQBehaviour
{
    public float Vertical { get; set; }
    public float Horizontal { get; set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (Vertical + Horizontal <= 0 || Get<Area>() is not { } area) return;
        var inwards = Vector2.Max(new(Horizontal, Vertical), Vector2.Zero);
        (area.AnchorMin, area.AnchorMax) = (area.AnchorMin + inwards, area.AnchorMax - inwards);
    }
}
