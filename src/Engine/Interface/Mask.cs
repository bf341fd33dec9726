using PawBrawl.Engine.Content;

namespace PawBrawl.Engine.Interface;

/// <summary>Shows what lies below only inside of its area. Pointers outside reach nothing there.</summary>
[Requires(typeof(Area))]
public sealed class Mask : Component
{
    /// <summary>Of the corners; half the height or more makes a circle or pill.</summary>
    public float Radius { get; set { field = value; Redraw(); } }

    /// <summary>Units over which contents fade out towards the edges, left and right or above and below.</summary>
    public System.Numerics.Vector2 Fade { get; set { field = value; Redraw(); } }

    void Redraw()
    {
        if (IsCreated) Get<Area>()?.MarkDrawing();
    }

    protected override void OnEnabled()
    {
        Object.GetOrAdd<Area>().Mask = this;
        Redraw();
    }

    protected override void OnDisabled()
    {
        if (Get<Area>() is { } area) area.Mask = null;
        Redraw();
    }
}
