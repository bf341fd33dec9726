using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Buttons;

public enum EGradientDirection { Horizontal, Vertical }

/// <summary>Two colours across a graphic, or from its upper to its lower edge.</summary>
[Settings]
public sealed record Gradient
{
    public EGradientDirection Direction { get; set; } = EGradientDirection.Vertical;
    public Color Color1 { get; set; } = Color.White;
    public Color Color2 { get; set; } = Color.White;

    public static Gradient Lerp(Gradient a, Gradient b, float t)
    {
        t = Math.Clamp(t, 0, 1);
        return new() { Direction = a.Direction, Color1 = Color.Lerp(a.Color1, b.Color1, t), Color2 = Color.Lerp(a.Color2, b.Color2, t) };
    }

    /// <summary>The direction does not count.</summary>
    public bool Equals(Gradient? other) => other is not null && Color1 == other.Color1 && Color2 == other.Color2;
    public override int GetHashCode() => HashCode.Combine(Color1, Color2);

    public void ApplyTo(Graphic graphic) =>
        (graphic.Color, graphic.LowerColor, graphic.RightColor) = Direction == EGradientDirection.Vertical ? (Color1, (Color?)Color2, (Color?)null) : (Color1, null, Color2);

    public static Gradient Of(Graphic graphic) => graphic.RightColor is { } right
        ? new() { Direction = EGradientDirection.Horizontal, Color1 = graphic.Color, Color2 = right }
        : new() { Color1 = graphic.Color, Color2 = graphic.LowerColor ?? graphic.Color };
}

[Settings]
public sealed record CornerColors
{
    public Color TopLeft { get; set; } = Color.White;
    public Color TopRight { get; set; } = Color.White;
    public Color BottomLeft { get; set; } = Color.White;
    public Color BottomRight { get; set; } = Color.White;

    public static CornerColors Lerp(CornerColors a, CornerColors b, float t) => new()
    {
        TopLeft = Color.Lerp(a.TopLeft, b.TopLeft, t), TopRight = Color.Lerp(a.TopRight, b.TopRight, t),
        BottomLeft = Color.Lerp(a.BottomLeft, b.BottomLeft, t), BottomRight = Color.Lerp(a.BottomRight, b.BottomRight, t),
    };
}

/// <summary>A complete look of a button.</summary>
[Settings]
public sealed record ButtonVisual
{
    public Gradient Background { get; set; } = new();
    public Gradient Outline { get; set; } = new();

    /// <summary>The label's text style in the theme; none keeps the one it has.</summary>
    public string FontMaterial { get; set; } = "";

    public CornerColors FontColorGradient { get; set; } = new();
    public EGradientDirection IconDirection { get; set; } = EGradientDirection.Vertical;

    /// <summary>Background and outline blend all the way, the label's colours only half of it; then the second look's are there.</summary>
    public static ButtonVisual Lerp(ButtonVisual first, ButtonVisual second, float t) => new()
    {
        Background = Gradient.Lerp(first.Background, second.Background, t),
        Outline = Gradient.Lerp(first.Outline, second.Outline, t),
        IconDirection = first.IconDirection,
        FontMaterial = t < 0.5f ? first.FontMaterial : second.FontMaterial,
        FontColorGradient = t < 0.5f ? CornerColors.Lerp(first.FontColorGradient, second.FontColorGradient, Math.Max(0, t)) : second.FontColorGradient,
    };

    /// <summary>Only background and outline count.</summary>
    public bool Equals(ButtonVisual? other) => other is not null && Background == other.Background && Outline == other.Outline;
    public override int GetHashCode() => HashCode.Combine(Background, Outline);
}
