using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Backend.Hosted;
using PawBrawl.Menus.Lobby;
using PawBrawl.Online.Session;
using PawBrawl.Services.Screens;

namespace PawBrawl.Menus.Start;

/// <summary>Lets nobody on whose build is too old, or while the services are closed; a screen of its own tells him.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class CheckWrongAppVersionAndMaintenanceStatusMenuState() : BaseMainLobbyMenuState(EPBAppState.CheckWrongAppVersionAndMaintenanceStatus)
{
    bool m_ForceOnlineCheck;

    /// <param name="forceOnlineCheck">Asks the services again instead of trusting what the login has brought.</param>
    public static void Show(FSM fsm, bool forceOnlineCheck, Action? onExitState = null)
    {
        var screen = Open<CheckWrongAppVersionAndMaintenanceStatusMenuState>(fsm, EPBAppState.CheckWrongAppVersionAndMaintenanceStatus, onExitState);
        if (screen != null) screen.m_ForceOnlineCheck = forceOnlineCheck;
    }

    public override void Enter()
    {
        base.Enter();
        TQLog.Log(nameof(CheckWrongAppVersionAndMaintenanceStatusMenuState));
        if (m_ForceOnlineCheck) RefreshTitleData();
        else CheckTitleData();
    }

    void RefreshTitleData()
    {
        if (ClientPlayFabManager.TitleDataModule is not { } module)
        {
            CheckTitleData();
            return;
        }
        LoadingScreen.Instance.Show(look: ELoadingScreen.Tiling, isTopPriorityScreen: true);
        TQLog.Log("TitleDataModule Refresh - start");
        module.Refresh(OnTitleDataRefreshSuccess, OnTitleDataRefreshError);
    }

    void OnTitleDataRefreshSuccess()
    {
        LoadingScreen.Instance.Hide();
        TQLog.Log("TitleDataModule Refresh - end");
        if (Active) CheckTitleData();
    }

    void OnTitleDataRefreshError(PlayFabError error)
    {
        LoadingScreen.Instance.Hide();
        TQLog.Error(error.GenerateErrorReport());
        if (Active) GoToNextState();
    }

    void CheckTitleData()
    {
        if (!Main.CheckWrongAppVersionAndMaintenanceStatus()) GoToNextState();
        // Without the title data nothing else would ever leave this screen, so the player can try again.
        else if (ClientPlayFabManager.TitleData == null)
            BlackFader.FadeOut(() => Main.PopUp(Localization.GetLocalizedText("Boot.Failed"), onRetry: RefreshTitleData));
    }

    void GoToNextState()
    {
        CloseImmediatly();
        Fsm?.SetState(EPBAppState.FTUEEnterTestMenu);
    }
}
