using System.Numerics;
using PawBrawl.Engine.Content;

namespace PawBrawl.Engine.Interface.Layout;

/// <summary>
/// Puts the areas right below it in order. Those switched off or marked <see cref="Area.OutOfLayout"/>, and texts without words, are left out.
/// </summary>
[OwnObject, Requires(typeof(Area))]
public abstract class Stack : Component
{
    /// <summary>Between neighbours.</summary>
    public float Gap { get; set { field = value; Changed(); } }

    /// <summary>Kept free at the left, top, right and bottom edge.</summary>
    public Vector4 Padding { get; set { field = value; Changed(); } }

    /// <summary>Where the children lie in room that is left over: 0 left or bottom, 0.5 in the middle, 1 right or top.</summary>
    public Vector2 Align { get; set { field = value; Changed(); } } = new(0, 1);

    /// <summary>Paints a box of the theme behind the children.</summary>
    public string Box
    {
        set
        {
            var image = Object.GetOrAdd<Image>();
            (image.Style, image.CatchesPointer) = (value, true);
        }
    }

    protected List<Area> Items { get; } = [];

    /// <summary>The size its children need.</summary>
    internal abstract Vector2 NaturalSize(float width);

    internal abstract void Arrange(Area area);

    protected void Collect()
    {
        Items.Clear();
        foreach (var child in Object.Children)
            if (child.Active && child.Get<Area>() is { OutOfLayout: false } area && area.Graphic is not Text { IsEmpty: true }) Items.Add(area);
    }

    protected float Sides => Padding.X + Padding.Z;
    protected float Ends => Padding.Y + Padding.W;

    protected void Changed()
    {
        if (IsCreated) Get<Area>()?.MarkLayout();
    }

    protected override void OnEnabled()
    {
        Object.GetOrAdd<Area>().Stack = this;
        Changed();
    }

    protected override void OnDisabled()
    {
        if (Get<Area>() is { } area) area.Stack = null;
    }
}
