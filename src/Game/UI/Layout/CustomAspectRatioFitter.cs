using System.Numerics;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Layout;

namespace PawBrawl.UI.Layout;

public enum AspectMode { None, WidthControlsHeight, HeightControlsWidth, FitInParent, EnvelopeParent }

/// <summary>Keeps a rectangle in a ratio of width to height, and clear of its parent's edges. Waits for its first user.</summary>
public sealed class CustomAspectRatioFitter : Component, ISized
{
    public AspectMode aspectMode { get; set => Set(ref field, value); }
    public float aspectRatio { get; set => Set(ref field, value); } = 1;

    /// <summary>Where one side follows the other, whether it stops at the parent's edge.</summary>
    public bool limitInParent { get; set => Set(ref field, value); } = true;

    /// <summary>Units kept free on each side of the parent.</summary>
    public float Offset { get; set => Set(ref field, value); }

    public void SetDirty()
    {
        if (EnabledInHierarchy && Get<Area>() is { } area) Fit(area);
    }

    void ISized.OnSizeChanged() => SetDirty();

    protected override void OnEnabled() => SetDirty();

    void Fit(Area area)
    {
        var keepShape = Get<KeepShape>();
        bool followsParent = aspectMode is AspectMode.FitInParent or AspectMode.EnvelopeParent;
        if (keepShape != null) keepShape.Enabled = followsParent;
        if (followsParent)
        {
            (area.AnchorMin, area.AnchorMax, area.AnchoredPosition) = (Vector2.Zero, Vector2.One, Vector2.Zero);
            if (keepShape == null) keepShape = Object.Add<KeepShape>();
            (keepShape.Ratio, keepShape.Covers) = (aspectRatio, aspectMode == AspectMode.EnvelopeParent);
        }
        else if (aspectMode == AspectMode.WidthControlsHeight) area.SetSize(new(area.Width, Limit(area.Width / aspectRatio, area.Parent.Live()?.Height)));
        else if (aspectMode == AspectMode.HeightControlsWidth) area.SetSize(new(Limit(area.Height * aspectRatio, area.Parent.Live()?.Width), area.Height));
    }

    float Limit(float length, float? room) => limitInParent && room is { } r ? Math.Min(length, r - 2 * Offset) : length;

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        SetDirty();
    }
}
