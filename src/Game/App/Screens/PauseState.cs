/*
 * Halts the game by setting the time scale to 0 in Enter and back to 1 in Exit, so time runs again
 * only once Exit has been reached. FrontUpdate hears Escape and OnUIButton hears the buttons, and
 * both lead to closing the state or to a change of scene.
 */
using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.App.Timing;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Layout;

namespace PawBrawl.App.Screens;

/// <summary>Stops the game's time until the player goes on, tries again or leaves.</summary>
[StateOf<GameAppState>]
public sealed class PauseState : ProjectAppState
{
    public PauseState() : base(ECommonState.Pause) => (m_SortingLayer, IsFullscreenState) = (ECanvasSortingLayer.ImportantUI, false);

    public override void Initialize()
    {
        base.Initialize();
        (m_PrefabPath, m_BackgroundBehaviour) = ("Common/PopUps/", EBackBehaviour.Hidden);
    }

    public override void Enter()
    {
        LoadPrefab(EBundle.UI);
        base.Enter();
        TimeModule.SetTimeScale(0, false);
    }

    public override void Exit()
    {
        base.Exit();
        UnloadPrefab();
        // Back to 1, whatever the scale was before the pause.
        TimeModule.SetTimeScale(1, false);
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        if (!IsUnsafeUIEvent && World.Loop.TryGet<InputDevices>()?.WentDown(EKey.Escape) == true) CloseWithAnim();
    }

    protected override bool OnUIButton(Button button)
    {
        // What the base class has handled is not acted on twice.
        if (base.OnUIButton(button)) return true;
        // Parts of names are tested in this order: a button named "PlayRetry" would only close the
        // pop-up.
        if (button.Name.Contains("Play")) CloseWithAnim();
        else if (button.Name.Contains("Retry")) CloseWithFade(() => GameManager.Instance.Live()?.OnReload());
        else if (button.Name.Contains("Home")) GameManager.Instance.Live()?.ChangeScene(Main.MainMenuInGame ? EGameScene.MainMenu : EGameScene.PBMainLobby);
        else return false;
        return true;
    }
}
