using System.Numerics;
using PawBrawl.Engine.Scripting;

namespace PawBrawl.Engine.Input.Scripting;

/// <summary>
/// Moves the mouse to a place, in units of a screen 720 high from its upper left corner, and holds or lets go its left
/// button there.
/// </summary>
sealed class PointerCommand : ScriptCommand
{
    int m_Until;

    public override string Usage => "pointer X Y [down|up]";

    public override void Begin(string[] args)
    {
        var devices = World.Get<InputDevices>();
        var size = Graphics.Visuals.Current.ScreenSize;
        devices.TellMouse(new Vector2(Number(args[0]), 720 - Number(args[1])) * size.Y / 720);
        if (args.Length > 2)
        {
            if (args[2] is not ("down" or "up")) throw new FormatException($"'{args[2]}' is neither down nor up.");
            devices.Tell(EKey.Mouse0, args[2] == "down");
        }
        m_Until = World.Clock.Frame + 2;
    }

    public override bool IsDone() => World.Clock.Frame >= m_Until;
}
