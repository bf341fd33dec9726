using PawBrawl.Engine.Desktop.Rendering;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Scripting;

namespace PawBrawl.Engine.Desktop;

/// <summary>Waits until everything in view is there, then writes the picture.</summary>
sealed class ShotCommand : ScriptCommand
{
    const double c_Longest = 60;
    const int c_DrawnBefore = 10;

    string? m_File;
    double m_Latest;
    int m_Drawn;

    public override string Usage => "shot FILE.png";

    public override void Begin(string[] args)
    {
        (m_File, m_Latest, m_Drawn) = (args[0], World.Clock.RealTime + c_Longest, 0);
        World.Get<GameWindow>().PreparesScreenshot = true;
    }

    public override bool IsDone()
    {
        var window = World.Get<GameWindow>();
        if (m_File == null) return !window.IsTakingScreenshot;
        if (window.DrawsOnlyScreenshots && m_Drawn++ < c_DrawnBefore) return false;
        if (World.Get<WorldPainter>().IsIncomplete || World.Get<UserInterface>().Atlas.Waiting > 0)
            return World.Clock.RealTime < m_Latest ? false : throw new TimeoutException($"Something in view was not ready after {c_Longest} s.");
        window.Screenshot(m_File);
        (m_File, window.PreparesScreenshot) = (null, false);
        return false;
    }
}
