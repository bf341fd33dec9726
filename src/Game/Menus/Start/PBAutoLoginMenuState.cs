using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Saves;
using PawBrawl.Menus.Lobby;
using PawBrawl.Online.Boot;
using PawBrawl.Online.Session;
using PawBrawl.Services.Platform;
using PawBrawl.Services.Screens;

namespace PawBrawl.Menus.Start;

/// <summary>The lobby's first screen: waits for the network, and signs in whoever is remembered. New players go on to the terms.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class PBAutoLoginMenuState : BaseMainLobbyMenuState
{
    /// <summary>What comes now is for the next screen.</summary>
    bool m_IsLeaving;

    /// <summary>He wants to play here, whoever else does.</summary>
    bool m_WasAsked;

    /// <summary>Signed in, with the last piece of his data.</summary>
    static bool IsReady => ClientPlayFabManager.IsLogged && ClientPlayFabManager.IsMultiplayerDataReady;

    public PBAutoLoginMenuState() : base(EPBAppState.PBAutoLogin) => m_HasBackButton = m_HasSettings = m_PlayAnimAtEnter = false;

    public override void Enter()
    {
        base.Enter();
        m_IsLeaving = m_WasAsked = false;
        ClientPlayFabManager.LoginError += OnLoginError;
        ClientPlayFabManager.AllDataRequestSuccess += OnAllDataRequestSuccess;
        ClientPlayFabManager.AllDataRequestError += OnAllDataRequestError;
        if (InternetConnectivityManager.IsConnected == true) TryAutoLogin();
        else
        {
            InternetConnectivityManager.OnInitialConnectionChecked += OnConnectionRestored;
            InternetConnectivityManager.OnConnectionRestored += OnConnectionRestored;
        }
        if (!IsReady) LockedBlackFadeOut();
    }

    public override void Exit()
    {
        base.Exit();
        ClientPlayFabManager.LoginError -= OnLoginError;
        ClientPlayFabManager.AllDataRequestSuccess -= OnAllDataRequestSuccess;
        ClientPlayFabManager.AllDataRequestError -= OnAllDataRequestError;
        StopWaiting();
    }

    void OnConnectionRestored()
    {
        if (InternetConnectivityManager.IsConnected != true) return;
        // The first successful check raises both events; only one may sign in.
        StopWaiting();
        TryAutoLogin();
    }

    void StopWaiting()
    {
        InternetConnectivityManager.OnInitialConnectionChecked -= OnConnectionRestored;
        InternetConnectivityManager.OnConnectionRestored -= OnConnectionRestored;
    }

    void TryAutoLogin()
    {
        if (m_IsLeaving) return;
        if (IsReady) GoToCheckWrongApp(forceOnlineCheck: true);
        else if (ClientPlayFabManager.IsLogged)
        {
            // Without his data he would be taken for a newcomer.
            LoadingScreen.Instance.Show(Localization.GetLocalizedText("Logging"));
            ClientPlayFabManager.Instance!.LoadModules();
        }
        else if (QuietSignIn.MustAsk || ClientPlayFabManager.AuthenticationModule is { IsRemembered: true } && !m_WasAsked && QuietSignIn.IsSecond) AskWhoPlays();
        // Or he is on a friend's server for the first time.
        else if (ClientPlayFabManager.AuthType == EPlayFabAuthenticationTypes.None || Device.Home.Length > 0 && ClientPlayFabManager.AuthenticationModule is { IsRemembered: false }) GoToTermsOfService();
        else if (ClientPlayFabManager.AuthenticationModule is { } module)
        {
            LoadingScreen.Instance.Show(Localization.GetLocalizedText("Logging"));
            module.AutoAuthenticate();
        }
    }

    void AskWhoPlays()
    {
        QuietSignIn.MustAsk = false;
        m_WasAsked = true;
        Main.PopUp(Localization.GetLocalizedText("PlayedElsewhere"), title: Localization.GetLocalizedText("PlayedElsewhereTitle"),
            onValidate: TryAutoLogin, onCancel: () => GoTo(EPBAppState.TitleMenu),
            yes: Localization.GetLocalizedText("Answer.PlayHere"), no: Localization.GetLocalizedText("Answer.Leave"));
    }

    void OnLoginError(PlayFabError error)
    {
        if (m_IsLeaving) return;
        LoadingScreen.Instance.Hide();
        GoToTermsOfServiceWithError(error);
    }

    void OnAllDataRequestError(PlayFabError error)
    {
        ClientPlayFabManager.AuthenticationModule?.SessionEnded();
        OnLoginError(error);
    }

    void OnAllDataRequestSuccess()
    {
        if (m_IsLeaving) return;
        LoadingScreen.Instance.Hide();
        GoToCheckWrongApp(forceOnlineCheck: false);
    }

    /// <summary>Who has agreed to them already is not asked again.</summary>
    void GoToTermsOfService() => GoTo(MainSave.HasAgreed ? EPBAppState.TitleMenu : EPBAppState.TermsOfService);

    void GoToTermsOfServiceWithError(PlayFabError error)
    {
        m_IsLeaving = true;
        CloseWithAnim(() =>
        {
            Fsm?.SetState(EPBAppState.TermsOfService);
            // Services that answer know why, and it is not his connection.
            if (error.ServerMessage.Length > 0) Main.PopUpError(error.ServerMessage);
            else PlayFabErrorHelper.ShowError("PBAutoLoginError", error);
        });
    }

    void GoToCheckWrongApp(bool forceOnlineCheck)
    {
        m_IsLeaving = true;
        BlackFader.FadeIn(() =>
        {
            // A party may have taken him along meanwhile.
            if (!Active) return;
            EndState();
            CheckWrongAppVersionAndMaintenanceStatusMenuState.Show(Fsm!, forceOnlineCheck);
        });
    }
}
