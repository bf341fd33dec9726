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
        var shown = World.Scenes.Roots().SelectMany(static root => root.GetAll<Text>()).Select(static text => text.Words).Where(static words => words.Length > 0).ToList();
        if (shown.Exists(words => words.Contains(m_Words))) return true;
        return World.Clock.RealTime > m_Latest ? throw new TimeoutException($"'{m_Words}' is not to be seen, but: {string.Join(" | ", shown)}") : false;
    }
}
