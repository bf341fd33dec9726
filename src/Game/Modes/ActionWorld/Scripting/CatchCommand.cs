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

    double m_Latest;
    bool m_HasBegun;

    public override string Usage => "catch [TimingBar|TimingCircle|... Easy|Medium|Hard|Impossible]";

    public override void Begin(string[] args)
    {
        if (VoduzManager.Player.Live() is not { } player || GameAppState.ActiveSubFsm?.TopState is not ActionWorldPlayState land) throw new InvalidOperationException("The player is in no land.");
        var nearest = World.Scenes.Roots().SelectMany(static root => root.GetAll<WildBuddy>()).MinBy(wild => Vector3.Distance(wild.Object.Position, player.Object.Position)).Live()
            ?? throw new InvalidOperationException("Nobody lives here.");
        (m_Latest, m_HasBegun) = (World.Clock.RealTime + c_Patience, false);
        if (args.Length == 0) VoduzManager.FireCapture(nearest.Buddy);
        else land.CaptureSubState.StartCaptureDebug(nearest.Buddy, [Enum.Parse<ECaptureQTE>(args[0])], Enum.Parse<EDifficultyQTE>(args[1]));
    }

    public override bool IsDone()
    {
        if (World.Clock.RealTime > m_Latest) throw new TimeoutException("The capture does not end.");
        bool runs = Capture.Capture.Current != null;
        m_HasBegun |= runs;
        return m_HasBegun && !runs;
    }
}
