using System.Numerics;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Interface.Layout;

namespace PawBrawl.Engine.Interface;

/// <summary>
/// The rectangle of an interface object. Anchors are fractions of the area around it; between them it stretches by
/// itself, and <see cref="SizeDelta"/> is added. The object's own position is kept in step, so both may be written.
/// </summary>
[OwnObject, ReadFirst]
public sealed partial class Area : Component
{
    Vector2 m_AnchorMin = new(0.5f), m_AnchorMax = new(0.5f), m_Pivot = new(0.5f);
    Vector2 m_Position, m_SizeDelta, m_Size, m_Placed, m_PlacedPivot = new(0.5f);
    ENatural m_Natural = ENatural.Both;
    bool m_IsPlaced;

    /// <summary>After the size changed, inside the call that changed it.</summary>
    public event Action? SizeChanged;

    public Vector2 AnchorMin { get => m_AnchorMin; set { m_AnchorMin = value; Place(); } }
    public Vector2 AnchorMax { get => m_AnchorMax; set { m_AnchorMax = value; Place(); } }

    /// <summary>The point that is placed, scaled and turned about, as fractions of the own size.</summary>
    public Vector2 Pivot { get => m_Pivot; set { m_Pivot = value; if (m_IsWritten) Arrange(); else Place(); } }

    /// <summary>From the anchors to the pivot.</summary>
    public Vector2 AnchoredPosition
    {
        get { TakeMoves(); return m_Position; }
        set { TakeMoves(); m_Position = value; Place(); }
    }

    /// <summary>The size beyond what lies between the anchors.</summary>
    public Vector2 SizeDelta
    {
        get => m_SizeDelta;
        set
        {
            m_SizeDelta = Wanted = value;
            m_Natural = ENatural.None;
            Place();
        }
    }

    /// <summary>Sides whose length follows the contents: all until a size is given. A side stretched between two anchors never does.</summary>
    public ENatural Natural { get => m_Natural; set { m_Natural = value; MarkLayout(); } }

    /// <summary>Share of the room left over in a row or column; 0 keeps the own size.</summary>
    public float Grow { get; set { field = value; MarkLayout(); } }

    /// <summary>Sides that follow the contents never get shorter than this.</summary>
    public Vector2 Smallest { get; set { field = value; MarkLayout(); } }

    /// <summary>Rows, columns and grids leave it where it is.</summary>
    public bool OutOfLayout { get; set { field = value; MarkLayout(); } }

    /// <summary>The size asked for, which a row or column may have changed since.</summary>
    [Setting] public Vector2 Wanted { get; internal set; }

    /// <summary>In own units, around the pivot.</summary>
    public Rect Rect => new(-m_Pivot.X * m_Size.X, -m_Pivot.Y * m_Size.Y, m_Size.X, m_Size.Y);

    public float Width => m_Size.X;
    public float Height => m_Size.Y;

    /// <summary>From the lower left anchor to the lower left corner.</summary>
    [NotSetting]
    public Vector2 OffsetMin
    {
        get => AnchoredPosition - m_SizeDelta * m_Pivot;
        set => SetOffsets(value, OffsetMax);
    }

    /// <summary>From the upper right anchor to the upper right corner.</summary>
    [NotSetting]
    public Vector2 OffsetMax
    {
        get => AnchoredPosition + m_SizeDelta * (Vector2.One - m_Pivot);
        set => SetOffsets(OffsetMin, value);
    }

    public Area? Parent => Object.Parent.Live()?.Get<Area>();

    /// <summary>The canvas it is drawn in; none when it hangs outside of all.</summary>
    public Canvas? Canvas => Object.GetAbove<Canvas>();

    internal Canvas? OwnCanvas;
    internal Graphic? Graphic;
    internal CanvasGroup? Group;
    internal Mask? Mask;
    internal Stack? Stack;
    internal Control? Control;

    /// <summary>Corners in the world: lower left, upper left, upper right, lower right.</summary>
    public Vector3[] WorldCorners()
    {
        var r = Rect;
        return [Object.ToWorld(new(r.X, r.Y, 0)), Object.ToWorld(new(r.X, r.Top, 0)), Object.ToWorld(new(r.Right, r.Top, 0)), Object.ToWorld(new(r.Right, r.Y, 0))];
    }

    /// <summary>The upright rectangle in the world that holds this one; for canvases over the screen in pixels.</summary>
    public Rect WorldRect()
    {
        var corners = WorldCorners();
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (var c in corners) (min, max) = (Vector2.Min(min, new(c.X, c.Y)), Vector2.Max(max, new(c.X, c.Y)));
        return Rect.Between(min, max);
    }

    /// <summary>Keeps the anchors and gives it this size.</summary>
    public void SetSize(Vector2 size) => SizeDelta = size - (m_AnchorMax - m_AnchorMin) * ParentSize;

    /// <summary>Settles rows, columns and natural sizes from here down at once instead of at the end of the frame.</summary>
    public void LayoutNow() => UserInterface.Current?.LayoutNow(this);

    /// <summary>Something that its size or its children's places depend on has changed.</summary>
    public void MarkLayout()
    {
        if (!IsCreated) return;
        UserInterface.Current?.MarkLayout(this);
    }

    public void MarkDrawing()
    {
        if (IsCreated) FindCanvas()?.MarkDrawing();
    }

    Canvas? m_Canvas;
    int m_CanvasVersion = -1;

    /// <summary>Kept until the tree of any canvas changes.</summary>
    internal Canvas? FindCanvas()
    {
        int version = UserInterface.Current?.TreeVersion ?? 0;
        if (m_CanvasVersion == version) return m_Canvas;
        m_CanvasVersion = version;
        return m_Canvas = Canvas;
    }

    internal bool StretchesWidth => m_AnchorMin.X != m_AnchorMax.X;
    internal bool StretchesHeight => m_AnchorMin.Y != m_AnchorMax.Y;

    Vector2 ParentSize => Parent.Live()?.m_Size ?? Vector2.Zero;

    /// <summary>
    /// For whoever lays out the area around: puts the corner there, seen from the corner of that area, without
    /// forgetting the size asked for.
    /// </summary>
    internal void PutAt(Vector2 lowerLeft, Vector2 size)
    {
        var position = lowerLeft + size * m_Pivot;
        if (m_AnchorMin == Vector2.Zero && m_AnchorMax == Vector2.Zero && m_SizeDelta == size && AnchoredPosition == position) return;
        m_AnchorMin = m_AnchorMax = Vector2.Zero;
        m_SizeDelta = size;
        m_Position = position;
        Place();
    }

    /// <summary>Gives the sides that follow the contents their length. The edge it hangs from stays where it is.</summary>
    internal void TakeNaturalSize(Vector2 size)
    {
        if (size == m_SizeDelta) return;
        TakeMoves();
        m_Position += (m_Pivot - m_AnchorMin) * (size - m_SizeDelta);
        m_SizeDelta = size;
        Place();
    }

    protected override void OnCreate() => Place();

    protected override void OnEnabled()
    {
        UserInterface.Current?.TreeChanged();
        MarkLayout();
        MarkDrawing();
    }

    protected override void OnDisabled()
    {
        MarkDrawing();
        Object.Parent.Live()?.Get<Area>()?.MarkLayout();
    }

    protected internal override void OnMoved()
    {
        if (IsAwake) MarkDrawing();
    }

    protected internal override void OnChildrenChanged()
    {
        if (!IsAwake) return;
        bool hasCanvas = false;
        foreach (var child in Object.Children) hasCanvas |= child.Get<Area>()?.OwnCanvas != null;
        if (hasCanvas) UserInterface.Current?.OrderChanged();
        else UserInterface.Current?.TreeChanged();
        MarkLayout();
        MarkDrawing();
    }

    protected internal override void OnParentChanged()
    {
        UserInterface.Current?.TreeChanged();
        if (Local != m_Placed && m_IsPlaced)
        {
            // It stayed where it was in the world: the same place, measured in the new area.
            m_Position = Local - AnchorPoint(Parent);
            m_Placed = Local;
        }
        Place();
    }

    Vector2 Local => new(Object.LocalPosition.X, Object.LocalPosition.Y);

    /// <summary>Someone may have written the object's position since.</summary>
    void TakeMoves()
    {
        if (!m_IsPlaced || Local == m_Placed) return;
        m_Position += Local - m_Placed;
        m_Placed = Local;
    }

    void SetOffsets(Vector2 min, Vector2 max)
    {
        m_SizeDelta = Wanted = max - min;
        m_Natural = ENatural.None;
        m_Position = min + m_SizeDelta * m_Pivot;
        m_Placed = Local;
        Place();
    }

    /// <summary>Where the anchors' own pivot lies, in the units of the area around.</summary>
    Vector2 AnchorPoint(Area? parent)
    {
        if ((object?)parent == null) return Vector2.Zero;
        var anchor = m_AnchorMin + (m_AnchorMax - m_AnchorMin) * m_Pivot;
        return (anchor - parent.m_Pivot) * parent.m_Size;
    }

    void Place()
    {
        TakeMoves();
        var parent = Parent;
        // A canvas in the world stays where its object was put.
        if (!m_IsPlaced && (object?)parent == null && m_Position == Vector2.Zero) m_Position = Local;
        var size = Vector2.Max(Vector2.Zero, (m_AnchorMax - m_AnchorMin) * ((object?)parent != null ? parent.m_Size : Vector2.Zero) + m_SizeDelta);
        var place = AnchorPoint(parent) + m_Position;
        if (place != Local || !m_IsPlaced)
        {
            m_Placed = place;
            m_IsPlaced = true;
            Object.LocalPosition = new Vector3(place, Object.LocalPosition.Z);
        }
        if (size == m_Size && m_Pivot == m_PlacedPivot) return;
        bool resized = size != m_Size;
        m_Size = size;
        m_PlacedPivot = m_Pivot;
        if (IsCreated)
        {
            MarkDrawing();
            if (Stack != null || Graphic is { FollowsSize: true }) UserInterface.Current?.MarkArrange(this);
        }
        // Whoever hears of a new size may add to the tree.
        for (int i = 0; i < Object.Children.Count; i++) Object.Children[i].Get<Area>()?.Place();
        if (resized) TellSize();
    }

    /// <summary>An error of one listener must not leave the rest of the screen without its layout.</summary>
    void TellSize()
    {
        for (int i = 0; i < Object.Components.Count; i++)
        {
            if (Object.Components[i] is not ISized sized) continue;
            try { sized.OnSizeChanged(); }
            catch (Exception e) { Log.Error(e, sized); }
        }
        try { SizeChanged?.Invoke(); }
        catch (Exception e) { Log.Error(e, this); }
    }
}

/// <summary>A component that wants to know when its area's size changes.</summary>
public interface ISized
{
    void OnSizeChanged();
}
