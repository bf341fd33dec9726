/*
 * Begin tells InputDevices the key's new state, which counts from its next BeginFrame on, and
 * IsDone lets a key pressed for a moment go again.
 */
using PawBrawl.Engine.Scripting;

namespace PawBrawl.Engine.Input.Scripting;

/// <summary>Holds or lets go a key or button; without a third word it is pressed for a moment.</summary>
sealed class KeyCommand : ScriptCommand
{
    const int c_Moment = 2;

    EKey m_Key;
    int m_Until;

    public override string Usage => "key KEY [down|up]";

    public override void Begin(string[] args)
    {
        if (!Enum.TryParse(args[0], ignoreCase: true, out m_Key)) throw new FormatException($"'{args[0]}' is no key.");
        bool isUp = args.Length > 1 && args[1] == "up";
        if (args.Length > 1 && !isUp && args[1] != "down") throw new FormatException($"'{args[1]}' is neither down nor up.");
        World.Get<InputDevices>().Tell(m_Key, !isUp);
        // 0 leaves the key as told, since IsDone releases only above 0; a press begun in frame 10
        // is let go from frame 12 on.
        m_Until = args.Length > 1 ? 0 : World.Clock.Frame + c_Moment;
    }

    public override bool IsDone()
    {
        if (World.Clock.Frame < m_Until) return false;
        if (m_Until > 0) World.Get<InputDevices>().Tell(m_Key, false);
        return true;
    }
}
