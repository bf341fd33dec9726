using PawBrawl.App.Flow;
using PawBrawl.Engine.Scripting;
using PawBrawl.Match.Flow;
using PawBrawl.Services.Screens;

namespace PawBrawl.Match.Scripting;

/// <summary>Waits until the game has come to a scene or to a stage of its match, and can be seen.</summary>
sealed class AtCommand : ScriptCommand
{
    string m_Place = "";
    double m_Latest;

    public override string Usage => "at Battlefield|PBMainLobby|... 20s";

    static string Scene => GameAppState.ActiveSubFsm?.TopStateReference?.ToString() ?? "";
    static string Stage => PBPlayAppState.Instance?.StateMachine?.TopStateReference?.ToString() ?? "";

    public override void Begin(string[] args) => (m_Place, m_Latest) = (args[0], World.Clock.RealTime + Number(args[1].TrimEnd('s')));

    public override bool IsDone()
    {
        if ((m_Place == Scene || m_Place == Stage) && !BlackFader.IsFading && !LoadingScreen.IsShowing) return true;
        if (World.Clock.RealTime > m_Latest) throw new TimeoutException($"The game stands at {Scene} {Stage}, not at {m_Place}.");
        return false;
    }
}
