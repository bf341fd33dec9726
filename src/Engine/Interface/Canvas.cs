using System.Numerics;
using PawBrawl.Engine.Content;

namespace PawBrawl.Engine.Interface;

public enum ECanvas
{
    /// <summary>Over everything; one unit of the world is a pixel.</summary>
    Screen,
    /// <summary>As the former, but below all of them: for what belongs to the scene, such as names over heads.</summary>
    Camera,
    /// <summary>Standing in the world, placed like any object.</summary>
    World,
}

/// <summary>
/// The root of an interface, or a part of one that is drawn in an order of its own. Over the screen it is 720 units high
/// whatever the window's size, and as wide as that makes it, but never narrower than 1280.
/// </summary>
[OwnObject, Requires(typeof(Area))]
public sealed class Canvas : Component
{
    public const float c_Height = 720;
    public const float c_NarrowestWidth = 1280;
    public const int c_Layers = 19;
    public const int c_LastOrder = 1638;

    /// <summary>Counts only for a canvas that lies in no other.</summary>
    public ECanvas Kind { get; set { field = value; Changed(); } }

    /// <summary>0 to 18; higher ones lie on top whatever their order.</summary>
    public int Layer { get; set { field = Math.Clamp(value, 0, c_Layers - 1); Changed(); } }

    /// <summary>Within the layer, -1638 to 1638.</summary>
    public int Order { get; set { field = Math.Clamp(value, -c_LastOrder, c_LastOrder); Changed(); } }

    /// <summary>A canvas inside of another follows that one's layer and order unless this is set.</summary>
    public bool OwnOrder { get; set { field = value; Changed(); } }

    /// <summary>Larger makes everything on it larger; the canvas shrinks in its own units.</summary>
    public float Zoom { get; set { field = Math.Clamp(value, 0.5f, 2); Resize(); } } = 1;

    public Area Area => field = field.Live() ?? Object.GetOrAdd<Area>();

    /// <summary>Pixels to a unit.</summary>
    public float ScaleFactor => IsRoot && Kind != ECanvas.World ? Object.LocalScale.Y : Root.IsRoot && Root != this ? Root.ScaleFactor : 1;

    public bool IsRoot => Object.Parent.Live()?.GetAbove<Canvas>() == null;

    public Canvas Root => Object.Parent.Live()?.GetAbove<Canvas>()?.Root.Live() ?? this;

    /// <summary>Something on it looks different since it was last drawn.</summary>
    internal bool IsStale { get; set; } = true;

    /// <summary>Letters or icons were not ready when it was painted.</summary>
    internal bool HasGaps { get; set; }

    /// <summary>A canvas inside of another is painted together with it.</summary>
    internal void MarkDrawing()
    {
        if (UserInterface.Current is { } ui) ui.Changes++;
        if (SortsItself) IsStale = true;
        else Object.Parent!.GetAbove<Canvas>()!.MarkDrawing();
    }

    /// <summary>A canvas of its own for the drawing order: a root, or one that sorts for itself.</summary>
    internal bool SortsItself => OwnOrder || IsRoot;

    public int CompareTo(Canvas other)
    {
        if (Group != other.Group) return Group.CompareTo(other.Group);
        return Layer != other.Layer ? Layer.CompareTo(other.Layer) : Order.CompareTo(other.Order);
    }

    int Group => Root.Kind switch { ECanvas.World => 0, ECanvas.Camera => 1, _ => 2 };

    /// <summary>Takes the size of the window.</summary>
    internal void Resize()
    {
        if (!IsCreated || !IsRoot || Kind == ECanvas.World || UserInterface.Current is not { } ui) return;
        var pixels = ui.ScreenSize;
        // Windows narrower than 16 to 9 get a higher canvas instead of one on which things meet.
        float scale = MathF.Min(pixels.Y / c_Height, pixels.X / c_NarrowestWidth) * Zoom;
        Area.AnchorMin = Area.AnchorMax = Vector2.Zero;
        Object.LocalScale = new Vector3(scale);
        Area.SizeDelta = pixels / scale;
        Area.AnchoredPosition = pixels / 2;
    }

    protected override void OnCreate()
    {
        Object.GetOrAdd<Area>();
        Resize();
    }

    protected override void OnEnabled()
    {
        Area.OwnCanvas = this;
        UserInterface.Current?.Add(this);
        Resize();
    }

    protected override void OnDisabled()
    {
        Area.OwnCanvas = null;
        UserInterface.Current?.Remove(this);
    }

    protected internal override void OnParentChanged() => Changed();

    void Changed()
    {
        if (IsCreated) UserInterface.Current?.OrderChanged();
        IsStale = true;
    }
}
