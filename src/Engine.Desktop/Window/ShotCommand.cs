using PawBrawl.Engine.Desktop.Rendering;
using PawBrawl.Engine.Scripting;

namespace PawBrawl.Engine.Desktop;

/// <summary>Waits until everything in view is there, then writes the picture.</summary>
sealed class ShotCommand : ScriptCommand
{
    const double c_Longest = 60;

    string? m_File;
    double m_Latest;

    public override string Usage => "shot FILE.png";

    public override void Begin(string[] args) => (m_File, m_Latest) = (args[0], World.Clock.RealTime + c_Longest);

    public override bool IsDone()
    {
        var window = World.Get<GameWindow>();
        if (m_File == null) return !window.IsTakingScreenshot;
        if (World.Get<WorldPainter>().IsIncomplete)
            return World.Clock.RealTime < m_Latest ? false : throw new TimeoutException($"Something in view was not ready after {c_Longest} s.");
        window.Screenshot(m_File);
        m_File = null;
        return false;
    }
}
