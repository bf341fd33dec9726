namespace PawBrawl.Engine.Interface;

/// <summary>
/// Where an area hangs in the one around it. A side without a given length runs from edge to edge, except at a corner or
/// in the centre, where it takes the length of its contents.
/// </summary>
public enum EAnchor { Fill, Center, Top, Bottom, Left, Right, TopLeft, TopRight, BottomLeft, BottomRight }

/// <summary>Sides whose length follows the contents: a text's words, a stack's children.</summary>
[Flags]
public enum ENatural { None = 0, Width = 1, Height = 2, Both = 3 }
