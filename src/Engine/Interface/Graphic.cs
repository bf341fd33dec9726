using System.Numerics;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Interface.Drawing;

namespace PawBrawl.Engine.Interface;

/// <summary>Something that is painted in its object's area. One an object.</summary>
[OwnObject, Requires(typeof(Area))]
public abstract class Graphic : Component, IColored
{
    /// <summary>Tints all of it; its opacity fades it. A fully faded one still catches pointers.</summary>
    public Color Color { get; set { if (field == value) return; field = value; Redraw(); } } = Color.White;

    /// <summary>At the lower edge, to blend from one colour to another; the same as above when left out.</summary>
    public Color? LowerColor { get; set { field = value; Redraw(); } }

    /// <summary>At the right edge of boxes and lines of text, to blend across as well.</summary>
    public Color? RightColor { get; set { field = value; Redraw(); } }

    /// <summary>At the lower right corner; that of the right edge when left out.</summary>
    public Color? LowerRightColor { get; set { field = value; Redraw(); } }

    /// <summary>Whether pointers stop here or reach what lies behind.</summary>
    public bool CatchesPointer { get; set { if (field == value) return; field = value; Redraw(); } } = true;

    public Area Area => m_Area = m_Area.Live() ?? Object.GetOrAdd<Area>();
    Area? m_Area;

    /// <summary>Room it takes by itself, when its area follows the contents.</summary>
    /// <param name="width">The width it has to make do with.</param>
    public virtual Vector2 NaturalSize(float width) => Vector2.Zero;

    /// <summary>Its natural height changes with its width.</summary>
    internal virtual bool FollowsSize => false;

    /// <summary>Whether a pointer at this place of the area meets it.</summary>
    public virtual bool Catches(Vector2 at) => CatchesPointer;

    /// <summary>False when <see cref="Catches"/> is, wherever the pointer is.</summary>
    internal virtual bool MayCatch => CatchesPointer;

    protected internal abstract void Paint(Painter painter);

    protected void Redraw()
    {
        if (IsCreated) Area.MarkDrawing();
    }

    protected void Resize()
    {
        if (!IsCreated) return;
        Area.MarkLayout();
        Area.MarkDrawing();
    }

    protected override void OnEnabled()
    {
        Area.Graphic = this;
        Resize();
    }

    protected override void OnDisabled()
    {
        if (Area.Graphic == this) Area.Graphic = null;
        Redraw();
    }
}
