namespace PawBrawl.Engine.Graphics;

/// <summary>The sun: it shines along the object's forward direction. The last one enabled counts.</summary>
public sealed class Light : Component
{
    public Color Color { get; set; } = Color.White;
    public float Intensity { get; set; } = 1;

    protected override void OnEnabled() => Visuals.Current.Lights.Add(this);
    protected override void OnDisabled() => Visuals.Current.Lights.Remove(this);
}
