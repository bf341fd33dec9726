using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Scripting;
using PawBrawl.Services.Screens;

namespace PawBrawl.App.Scripting;

/// <summary>Leaves for another scene, as the game does, and waits until that one can be seen.</summary>
sealed class SceneCommand : ScriptCommand
{
    const double c_Patience = 30;

    EGameScene m_Scene;
    double m_Latest;

    public override string Usage => "scene PBMainLobby|PBEndGame|...";

    public override void Begin(string[] args)
    {
        if (!Enum.TryParse(args[0], out m_Scene)) throw new FormatException($"'{args[0]}' is no scene.");
        m_Latest = World.Clock.RealTime + c_Patience;
        (GameManager.Instance.Live() ?? throw new InvalidOperationException("No scene is running.")).ChangeScene(m_Scene);
    }

    public override bool IsDone()
    {
        if (World.Clock.RealTime > m_Latest) throw new TimeoutException($"{m_Scene} did not come within {c_Patience} s; {Main.TopState?.Reference} is in front.");
        // The lands of the exploration world share a state.
        return BaseSceneManager.Map == m_Scene.ToString() && GameAppState.ActiveSubFsm?.TopState is PlayState state && state.Reference.Equals(m_Scene.WithoutVariant()) && !BlackFader.IsCovering && !LoadingScreen.IsShowing;
    }
}
