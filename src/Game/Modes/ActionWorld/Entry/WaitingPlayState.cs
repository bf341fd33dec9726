using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Hud.Developers;

namespace PawBrawl.Modes.ActionWorld.Entry;

/// <summary>Waits over the scene until the player begins.</summary>
[StateOf<GameAppState>]
public sealed class WaitingPlayState() : WorldMenuState(EAppState.WaitingPlay, "")
{
    public override void Enter()
    {
        base.Enter();
        LevelSelectorUI.OnLevelSelected += OnLevelSelected;
        if (GameManager.Instance.IsValid("GameManager.Instance")) GameManager.Instance!.OnGameStart += OnGameStart;
    }

    public override void Exit()
    {
        base.Exit();
        LevelSelectorUI.OnLevelSelected -= OnLevelSelected;
        if (GameManager.Instance.Live() is { } manager) manager.OnGameStart -= OnGameStart;
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name.Contains("Play")) GameManager.Instance.Live()?.StartGame();
        else if (button.Name.Contains("Settings")) OnSettingsButton();
        else return false;
        return true;
    }

    void OnGameStart() => CloseWithAnim(() => Fsm?.SetState(EGameState.Loading));
    void OnLevelSelected(int level) => MainMenuState.SelectLevel(this, SelectScene, level);
}
