using System.Numerics;

namespace PawBrawl.Engine.Interface.Events;

/// <summary>A pointer's doings, the same object from its press to its release. Places are pixels from the lower left.</summary>
public sealed class PointerEvent(int id)
{
    /// <summary>0 and up for fingers, -1, -2 and -3 for the left, right and middle mouse button.</summary>
    public int Id { get; } = id;

    public Vector2 Position { get; internal set; }
    public Vector2 Delta { get; internal set; }
    public Vector2 PressPosition { get; internal set; }
    public bool IsDragging { get; internal set; }
    public float Wheel { get; internal set; }

    /// <summary>1 for a single click, 2 for the second in short time.</summary>
    public int ClickCount { get; internal set; }

    /// <summary>The uppermost object under the pointer.</summary>
    public SceneObject? Over { get; internal set; }

    /// <summary>The object that took the press.</summary>
    public SceneObject? Pressed { get; internal set; }

    /// <summary>The object that is dragged.</summary>
    public SceneObject? Dragged { get; internal set; }

    /// <summary>No click will come of this press.</summary>
    public void Spend() => IsSpent = true;

    /// <summary>Whether it went down on an object or something below it.</summary>
    public bool BeganOn(SceneObject o) => PressedOn is { } pressed && (pressed == o || pressed.IsBelow(o));

    /// <summary>What this went down on was gone, or dragged away: no click will come.</summary>
    internal bool IsSpent;

    internal SceneObject? Below, PressedOn;
    internal List<SceneObject> Entered = [], Path = [];
    internal SceneObject? DragTarget;
    internal double ClickedAt;
    internal SceneObject? Clicked;
}
