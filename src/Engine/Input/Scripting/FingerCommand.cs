using System.Numerics;
using PawBrawl.Engine.Scripting;

namespace PawBrawl.Engine.Input.Scripting;

/// <summary>Puts a finger on the screen, moves it or lifts it, in units of a screen 720 high from its upper left corner.</summary>
sealed class FingerCommand : ScriptCommand
{
    int m_Until;

    public override string Usage => "finger NUMBER X Y [up]";

    public override void Begin(string[] args)
    {
        var size = Graphics.Visuals.Current.ScreenSize;
        if (args.Length > 3 && args[3] != "up") throw new FormatException($"'{args[3]}' is not up.");
        World.Get<InputDevices>().TellFinger(Number(args[0]), new Vector2(Number(args[1]), 720 - Number(args[2])) * size.Y / 720, isDown: args.Length < 4);
        m_Until = World.Clock.Frame + 2;
    }

    public override bool IsDone() => World.Clock.Frame >= m_Until;
}
