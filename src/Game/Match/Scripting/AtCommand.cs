using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.Engine.Scripting;
using PawBrawl.Match.Flow;
using PawBrawl.Services.Screens;

namespace PawBrawl.Match.Scripting;

/// <summary>Waits until the game has come to a scene, to a screen in it or to a stage of its match, and can be seen.</summary>
sealed class AtCommand : ScriptCommand
{
    string m_Place = "";
    double m_Latest;

    public override string Usage => "at Battlefield|PBMainLobby|TitleMenu|... 20s";

    /// <summary>From the scene's state down to the innermost screen, and the stage of a match.</summary>
    static List<string> Places
    {
        get
        {
            var places = new List<string>();
            for (var fsm = GameAppState.ActiveSubFsm; fsm?.TopState is { } state; fsm = state.SubFsmsList.FirstOrDefault()) places.Add(state.Reference.ToString()!);
            if (PBPlayAppState.Instance?.StateMachine?.TopStateReference is { } stage) places.Add(stage.ToString()!);
            return places;
        }
    }

    public override void Begin(string[] args) => (m_Place, m_Latest) = (args[0], World.Clock.RealTime + Number(args[1].TrimEnd('s')));

    public override bool IsDone()
    {
        if (Places.Contains(m_Place) && !BlackFader.IsFading && !LoadingScreen.IsShowing) return true;
        if (World.Clock.RealTime > m_Latest) throw new TimeoutException($"The game stands at {string.Join(' ', Places)}, not at {m_Place}; {Main.TopState?.Reference} is in front.");
        return false;
    }
}
