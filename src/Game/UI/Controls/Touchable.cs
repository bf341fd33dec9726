using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Drawing;

namespace PawBrawl.UI.Controls;

/// <summary>Shows nothing and catches all pointers in its area. Waits for its first user.</summary>
public sealed class Touchable : Graphic
{
    protected override void Paint(Painter painter) { }
}
