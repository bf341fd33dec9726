using System.Globalization;
using System.Numerics;
using PawBrawl.Engine.Scripting;

namespace PawBrawl.Engine.Input.Scripting;

/// <summary>Pushes one of a pad's sticks to the right and up, each from -1 to 1, and keeps it there.</summary>
sealed class StickCommand : ScriptCommand
{
    int m_From;

    public override string Usage => "stick left|right X Y";

    public override void Begin(string[] args)
    {
        var devices = World.Get<InputDevices>();
        var push = new Vector2(Part(args[1]), Part(args[2]));
        if (args[0] == "left") devices.TellSticks(push, devices.RightStick);
        else if (args[0] == "right") devices.TellSticks(devices.PadStick, push);
        else throw new FormatException($"'{args[0]}' is neither left nor right.");
        m_From = World.Clock.Frame;
    }

    /// <summary>The next stick is told beside what this one said.</summary>
    public override bool IsDone() => World.Clock.Frame > m_From;

    static float Part(string text) => float.TryParse(text, CultureInfo.InvariantCulture, out float part) ? part : throw new FormatException($"'{text}' is no number.");
}
