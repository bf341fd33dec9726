namespace PawBrawl.Engine.Graphics;

/// <summary>Tones the whole picture of the world while enabled; the interface stays as it is. Several multiply.</summary>
public sealed class ColorFilter : Component
{
    /// <summary>In stops: 1 is twice as bright.</summary>
    public float Exposure { get; set; }

    public Color Filter { get; set; } = Color.White;

    /// <summary>0 is grey.</summary>
    public float Saturation { get; set; } = 1;

    protected override void OnEnabled() => Visuals.Current.ColorFilters.Add(this);
    protected override void OnDisabled() => Visuals.Current.ColorFilters.Remove(this);
}
