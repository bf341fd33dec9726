using PawBrawl.App.Flow;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Services.Screens;

namespace PawBrawl.Modes.Overworld.Adventure;

/// <summary>Runs the board-game adventure. The screen stays black until the adventure has its data, or has to ask the player for patience.</summary>
[StateOf<GameAppState>]
public sealed class PBVivuvevIvovaruvaPlayState() : PlayState(EGameScene.PBVivuvevIvovaruva)
{
    bool m_IsWaiting;

    public override void Enter()
    {
        base.Enter();
        Play(EFmodEvent.PawBrawl_Music_Menu, "MenuName", "BuddyAdventure");
        if (PBVivuvevIvovaruvaGameManager.Instance.Live() is not { } adventure) return;
        adventure.OnAllVivuvevIvovaruvaDataReceived += FadeInScreen;
        adventure.OnDataMissing += FadeInScreen;
        // The answers may have been faster than the loading of this scene.
        if (adventure.IsAllDataReceived)
        {
            FadeInScreen();
            return;
        }
        m_IsWaiting = true;
        LoadingScreen.Instance.ShowWithProgressBar();
    }

    public override void Exit()
    {
        base.Exit();
        StopWaiting();
        if (PBVivuvevIvovaruvaGameManager.Instance.Live() is not { } adventure) return;
        adventure.OnAllVivuvevIvovaruvaDataReceived -= FadeInScreen;
        adventure.OnDataMissing -= FadeInScreen;
    }

    /// <summary>There is something to be seen.</summary>
    public void FadeInScreen()
    {
        TQLog.Log("Fade In Screen. Received All Data.");
        StopWaiting();
        CoroutineManager.DelayUntil(static () => !BlackFader.IsFading, static () => BlackFader.FadeOut());
    }

    void StopWaiting()
    {
        if (m_IsWaiting && LoadingScreen.IsInstanciated) LoadingScreen.Instance.Hide();
        m_IsWaiting = false;
    }
}
