using PawBrawl.Engine.Scripting;

namespace PawBrawl.Engine.Input.Scripting;

/// <summary>Turns the mouse's wheel, away from the player above 0.</summary>
sealed class WheelCommand : ScriptCommand
{
    int m_From;

    public override string Usage => "wheel NOTCHES";

    public override void Begin(string[] args)
    {
        World.Get<InputDevices>().TellWheel(int.Parse(args[0], System.Globalization.CultureInfo.InvariantCulture));
        m_From = World.Clock.Frame;
    }

    public override bool IsDone() => World.Clock.Frame > m_From + 1;
}
