namespace PawBrawl.Engine.Scripting;

sealed class WaitCommand : ScriptCommand
{
    int m_Until;

    public override string Usage => "wait FRAMES";
    public override void Begin(string[] args) => m_Until = World.Clock.Frame + Number(args[0]);
    public override bool IsDone() => World.Clock.Frame >= m_Until;
}

/// <summary>Lets time go by without showing it, so that a whole match can be looked at here and there.</summary>
sealed class PassCommand : ScriptCommand
{
    double m_Until;

    public override string Usage => "pass SECONDS";

    public override void Begin(string[] args)
    {
        m_Until = World.Clock.RealTime + Number(args[0]);
        World.Loop.IsHurrying = true;
    }

    public override bool IsDone() => !(World.Loop.IsHurrying = World.Clock.RealTime < m_Until);
}

sealed class QuitCommand : ScriptCommand
{
    public override string Usage => "quit";
    public override void Begin(string[] args) => World.Quit();
}

/// <summary>Waits for a text in the log, also one that stands there already, and fails when it does not come in time.</summary>
sealed class UntilCommand : ScriptCommand
{
    readonly List<string> m_Heard = [];
    string m_Text = "";
    double m_Latest;

    public UntilCommand() => Log.Written += entry => m_Heard.Add(entry.Text);

    public override string Usage => "until TEXT 20s";

    public override void Begin(string[] args)
    {
        m_Text = args[0];
        m_Latest = World.Clock.RealTime + Number(args[1].TrimEnd('s'));
    }

    /// <summary>What was heard up to the text found is forgotten, so that the same line can be waited for again.</summary>
    public override bool IsDone()
    {
        int at = m_Heard.FindIndex(t => t.Contains(m_Text));
        if (at >= 0) m_Heard.RemoveRange(0, at + 1);
        else if (World.Clock.RealTime > m_Latest) throw new TimeoutException($"'{m_Text}' did not come in time.");
        return at >= 0;
    }
}
