using PawBrawl.Engine.Scripting;

namespace PawBrawl.Engine.Interface.Scripting;

/// <summary>Waits until some words stand on the screen, and fails when they do not come.</summary>
sealed class SeeCommand : ScriptCommand
{
    const double c_Patience = 20;

    string m_Words = "";
    double m_Latest;

    public override string Usage => "see TEXT";

    public override void Begin(string[] args) => (m_Words, m_Latest) = (args[0], World.Clock.RealTime + c_Patience);

    public override bool IsDone()
    {
        if (World.Scenes.Roots().SelectMany(static root => root.GetAll<Text>()).Any(text => text.Words.Contains(m_Words))) return true;
        return World.Clock.RealTime > m_Latest ? throw new TimeoutException($"'{m_Words}' is not to be seen.") : false;
    }
}
