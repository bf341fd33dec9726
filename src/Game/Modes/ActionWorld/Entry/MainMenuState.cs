/*
 * Shows the title menu, whose play button opens the login over it. The menu stays beneath:
 * FrontToBack and BackToFront play one animation forwards and mirrored as other screens cover and
 * uncover it. Choosing a level comes in by another way, through the static event of
 * LevelSelectorUI, which is heard only between Enter and Exit.
 */
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Hud.Developers;
using PawBrawl.UI.Motion;

namespace PawBrawl.Modes.ActionWorld.Entry;

/// <summary>The old way into the exploration world: on to signing in.</summary>
[StateOf<GameAppState>]
public sealed class MainMenuState : WorldMenuState
{
    Button m_PlayButton = null!;

    public MainMenuState() : base(EAppState.MainMenu, "") => (m_PlayAnimAtEnter, m_PlayAnimWhenHidden, m_BackgroundBehaviour) = (false, false, EBackBehaviour.Active);

    /// <summary>A level that there is begins the game anew.</summary>
    internal static void SelectLevel(MenuState menu, Action<EGameScene> selectScene, int level)
    {
        if (level < LevelDesignRSD.LevelCount) selectScene(EGameScene.None);
        else TQLog.Error($"{menu.GetType().Name}.OnLevelSelected() failed, incorrect lvlIdx selected: {level}");
    }

    public override void Enter()
    {
        base.Enter();
        LevelSelectorUI.OnLevelSelected += OnLevelSelected;
    }

    public override void Exit()
    {
        base.Exit();
        // The event is static, so without this a closed menu would still answer it, and a reopened
        // one would answer twice.
        LevelSelectorUI.OnLevelSelected -= OnLevelSelected;
    }

    public override void FrontToBack()
    {
        base.FrontToBack();
        AnimActivator.PlayAnimations(m_GuiPrefab, "OnFrontToBack", mirrored: false);
    }

    public override void BackToFront()
    {
        base.BackToFront();
        AnimActivator.PlayAnimations(m_GuiPrefab, "OnFrontToBack", mirrored: true);
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        FindComponent(out m_PlayButton, "PlayButton");
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name.Contains("Play"))
        {
            AnimActivator.PlayAnimations(m_PlayButton.Live()?.Object, "Play", mirrored: false);
            Fsm!.SetState(EAppState.Login);
        }
        else if (button.Name.Contains("Settings")) OnSettingsButton();
        else if (button.Name.Contains("Back")) CloseWithAnim();
        else return false;
        return true;
    }

    void OnLevelSelected(int level) => SelectLevel(this, SelectScene, level);
}
