using PawBrawl.App.Flow;
using PawBrawl.Online.Boot;
using PawBrawl.Online.Session;
using PawBrawl.Services.Screens;

namespace PawBrawl.App.Boot;

public sealed partial class Main
{
    /// <summary>
    /// Whether the caller must stop: the service is not known yet (ask again later), this build is too old, or maintenance is
    /// on. The player is told of the latter two.
    /// </summary>
    public static bool CheckWrongAppVersionAndMaintenanceStatus()
    {
        if (ClientPlayFabManager.TitleData is not { } title) return true;
        if (!(title.MinAppVersion <= Revision.c_RevisionNumber) && Current is { m_CheckMinAppVersion: true })
        {
            GoToWrongAppVersionState();
            return true;
        }
        if (ClientPlayFabManager.ReadOnlyUserData is { IsMaintenanceTester: true } || Current is not { m_CheckMaintenance: true } || title.Maintenance is not { InProgress: true }) return false;
        GoToMaintenanceState();
        return true;
    }

    public static void GoToWrongAppVersionState()
    {
        if (Current.IsValid("Main instance") && Current!.m_CheckMinAppVersion) GoToLastState(EAppState.WrongAppVersion);
    }

    public static void GoToMaintenanceState()
    {
        if (Current.IsValid("Main instance") && Current!.m_CheckMaintenance) GoToLastState(EAppState.Maintenance);
    }

    /// <summary>Ends everything that runs and leaves the player with one screen.</summary>
    static void GoToLastState(EAppState state) => BlackFader.FadeIn(() =>
    {
        Current!.ShowPopupErrorForUncatchedException = false;
        LoadingScreen.Instance.Hide();
        Fsm!.ExitStates();
        Fsm.SetState(state, FSM.EQueue.Push, FSM.EStack.Push, true);
    });
}
