using System.Numerics;
using PawBrawl.App.Flow;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Engine.Scripting;
using PawBrawl.Match.Fighters;
using PawBrawl.Modes.ActionWorld.Capture;
using PawBrawl.Modes.ActionWorld.Exploration;
using PawBrawl.Modes.ActionWorld.Wild;

namespace PawBrawl.Modes.ActionWorld.Scripting;

/// <summary>
/// Out in a land: throws the net at the nearest wild creature, wherever it is, and waits until that is over. With a game only
/// this one comes, so hard. "hand" says who plays.
/// </summary>
sealed class CatchCommand : ScriptCommand
{
    const double c_Patience = 240;

    string[] m_Args = [];
    double m_Latest;
    bool m_HasBegun;

    public override string Usage => "catch [TimingBar|TimingCircle|... Easy|Medium|Hard|Impossible]";

    public override void Begin(string[] args)
    {
        (m_Args, m_Latest, m_HasBegun) = (args, World.Clock.RealTime + c_Patience, false);
        Throw();
    }

    public override bool IsDone()
    {
        if (World.Clock.RealTime > m_Latest) throw new TimeoutException("The capture does not end.");
        bool runs = Capture.Capture.Current != null;
        m_HasBegun |= runs;
        // The one before may still be in the way for a moment.
        if (!m_HasBegun) Throw();
        return m_HasBegun && !runs;
    }

    void Throw()
    {
        if (VoduzManager.Player.Live() is not { } player || GameAppState.ActiveSubFsm?.TopState is not ActionWorldPlayState land) throw new InvalidOperationException("The player is in no land.");
        var nearest = World.Scenes.Roots().SelectMany(static root => root.GetAll<WildBuddy>()).MinBy(wild => Vector3.Distance(wild.Object.Position, player.Object.Position)).Live()
            ?? throw new InvalidOperationException("Nobody lives here.");
        if (m_Args.Length == 0) VoduzManager.FireCapture(nearest.Buddy);
        else land.CaptureSubState.StartCaptureDebug(nearest.Buddy, [Enum.Parse<ECaptureQTE>(m_Args[0])], Enum.Parse<EDifficultyQTE>(m_Args[1]));
    }
}
