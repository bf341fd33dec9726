/*
 * Hands over all letters of the text at once, so InputDevices shows them together as typed in a
 * single frame.
 */
using PawBrawl.Engine.Scripting;

namespace PawBrawl.Engine.Input.Scripting;

sealed class TypeCommand : ScriptCommand
{
    int m_Until;

    public override string Usage => "type TEXT";

    public override void Begin(string[] args)
    {
        foreach (char letter in args[0]) World.Get<InputDevices>().TellTyped(letter);
        m_Until = World.Clock.Frame + 2;
    }

    public override bool IsDone() => World.Clock.Frame >= m_Until;
}
