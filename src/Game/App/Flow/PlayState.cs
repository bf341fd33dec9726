using PawBrawl.App.Boot;
using PawBrawl.App.PopUps;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Interface;
using PawBrawl.Services.Input;
using PawBrawl.Services.Screens;

namespace PawBrawl.App.Flow;

/// <summary>Base of the states that run a scene. Each is registered under its scene.</summary>
public abstract class PlayState(EGameScene scene) : GameState(scene)
{
    /// <summary>The common buttons of a running scene.</summary>
    protected virtual string Template => "Play";

    public override void Enter()
    {
        if (Template.Length > 0) LoadPrefab(EBundle.UI, Template);
        base.Enter();
        SkipLockedStateDetection();
        if (GameManager.Instance == null) return;
        GameManager.Instance.OnGameEnd += OnGameEnd;
        // The scene may have asked for another one before this state came.
        if (GameManager.Instance.GameEnd is not (EGameEnd.Count or EGameEnd.Reload)) OnGameEnd(GameManager.Instance.GameEnd);
    }

    public override void Exit()
    {
        DeactivateTouch();
        base.Exit();
        UnloadPrefab();
        if (GameManager.Instance != null) GameManager.Instance.OnGameEnd -= OnGameEnd;
    }

    public override bool CanMoveTo(FSMState? nextState)
    {
        if (!EGameState.Unloading.Equals(nextState?.Reference)) return base.CanMoveTo(nextState);
        EndState();
        return false;
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name.Contains("Pause")) GameAppState.ActiveSubFsm?.SetState(ECommonState.Pause);
        else if (button.Name.Contains("Settings")) GameAppState.ActiveSubFsm?.SetState(EAppState.Settings);
        else if (button.Name.Contains("Exit") && Main.MainMenuInGame) Reload();
        else if (button.Name.Contains("Exit")) BackToMenu();
        else if (button.Name.Contains("Reload")) FadeAndReload();
        else return false;
        return true;
    }

    protected virtual void OnGameEnd(EGameEnd gameEnd)
    {
        switch (gameEnd)
        {
            case EGameEnd.Win: WinPopUp.PopUp(FadeAndReload); break;
            case EGameEnd.Lose: LosePopUp.PopUp(FadeAndReload); break;
            case EGameEnd.Reload: FadeAndReload(); break;
            // A scene that is just appearing cannot go black yet.
            case EGameEnd.Exit: CoroutineManager.DelayOneFrame(() => CoroutineManager.DelayUntil(static () => !BlackFader.IsFading, FadeAndReload)); break;
        }
    }

    protected static void Play(Guid music, string? parameterName = null, object? value = null)
    {
        if (FmodAudioPlayer.IsInstanciated) FmodAudioPlayer.Instance.PlayMusic(music, c_FadeTime, parameterName, value);
    }

    /// <summary>Wind, birds and the like, for as long as the scene runs.</summary>
    protected static void PlayAmbience(Guid air)
    {
        if (FmodAudioPlayer.IsInstanciated) FmodAudioPlayer.Instance.PlayAmbiant(air);
    }

    /// <summary>What is touched now does not reach the next scene.</summary>
    static void DeactivateTouch()
    {
        for (int i = 0; i < Uninput.TouchCount; i++) Uninput.InvalidateTouch(i);
    }
}
