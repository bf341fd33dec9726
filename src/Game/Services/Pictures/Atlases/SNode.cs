using PawBrawl.Engine.Interface;

namespace PawBrawl.Services.Pictures;

/// <summary>A part of a page: split in two, taken by a sprite, or free. A page is the root of a tree of them.</summary>
public sealed class SNode(Rect rect)
{
    /// <summary>Two, or none.</summary>
    public SNode[] Children { get; set; } = [];

    /// <summary>In pixels of the page.</summary>
    public Rect Rect { get; set; } = rect;

    /// <summary>The number of its sprite; -1 without.</summary>
    public int Texture { get; set; } = -1;

    public bool Full => Texture >= 0;

    /// <summary>Itself and all below it, the first child before the second.</summary>
    public IEnumerable<SNode> All => Children.SelectMany(child => child.All).Prepend(this);
}
