using PawBrawl.Engine.Scripting;

namespace PawBrawl.Engine.Interface.Scripting;

/// <summary>Waits until some words stand on the screen, and fails when they do not come. With an @ they are the id of a text, and so found in every language.</summary>
sealed class SeeCommand : ScriptCommand
{
    const double c_Patience = 20;

    string m_Words = "";
    double m_Latest;

    public override string Usage => "see TEXT|@ID";

    public override void Begin(string[] args) => (m_Words, m_Latest) = (args[0], World.Clock.RealTime + c_Patience);

    public override bool IsDone()
    {
        string words = m_Words.StartsWith('@') ? UserInterface.Current?.FindText(m_Words[1..]) ?? m_Words : m_Words;
        var shown = World.Scenes.Roots().SelectMany(static root => root.GetAll<Text>()).Select(static text => text.Words).Where(static words => words.Length > 0).ToList();
        if (shown.Exists(text => text.Contains(words))) return true;
        return World.Clock.RealTime > m_Latest ? throw new TimeoutException($"'{words}' is not to be seen, but: {string.Join(" | ", shown)}") : false;
    }
}
