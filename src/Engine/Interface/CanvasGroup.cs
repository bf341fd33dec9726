using PawBrawl.Engine.Content;

namespace PawBrawl.Engine.Interface;

/// <summary>Fades, switches off or makes untouchable everything below.</summary>
[Requires(typeof(Area))]
public sealed class CanvasGroup : Component
{
    /// <summary>Opacity. Everything below fades as one picture, so that nothing shines through.</summary>
    public float Alpha { get; set { field = Math.Clamp(value, 0, 1); Redraw(); } } = 1;

    /// <summary>How much everything below loses its colours, 0 to 1.</summary>
    public float Grey { get; set { field = Math.Clamp(value, 0, 1); Redraw(); } }

    /// <summary>When off, controls below do nothing and look disabled, unless pointers pass through them as well.</summary>
    public bool Interactable { get; set { field = value; Redraw(); } } = true;

    /// <summary>When off, pointers pass through to what lies behind.</summary>
    public bool BlocksRays { get; set { field = value; Redraw(); } } = true;

    /// <summary>Not affected by the groups above.</summary>
    public bool IgnoresParents { get; set { field = value; Redraw(); } }

    void Redraw()
    {
        if (!IsCreated) return;
        Get<Area>()?.MarkDrawing();
        UserInterface.Current?.MarkCanvasesBelow(Object);
    }

    protected override void OnEnabled()
    {
        Object.GetOrAdd<Area>().Group = this;
        Redraw();
    }

    protected override void OnDisabled()
    {
        if (Get<Area>() is { } area) area.Group = null;
        Redraw();
    }
}
