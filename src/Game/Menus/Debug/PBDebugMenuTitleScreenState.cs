using PawBrawl.App.Boot;
using PawBrawl.Backend.Hosted;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Boot;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Debug;

/// <summary>Waits until the player is signed in, as himself or as a guest, and all that he owns is loaded.</summary>
[StateOf<PBDebugMenuAppState>]
public sealed class PBDebugMenuTitleScreenState() : PBBaseDebugMenuState(EPBDebugMenuSubState.TitleScreen)
{
    Text m_LoginStatusText = null!;
    bool m_WasLogged;

    public override void Enter()
    {
        base.Enter();
        if (m_WasLogged = ClientPlayFabManager.IsLogged)
        {
            ForceEndTopStateAndSetState(EPBDebugMenuSubState.Home);
            return;
        }
        if (FindComponent(out m_LoginStatusText, "LoginStatusText")) m_LoginStatusText.Value = Localization.GetLocalizedText("Logging");
        ClientPlayFabManager.LoginSuccess += OnPlayFabLoginSuccess;
        ClientPlayFabManager.LoginError += OnPlayFabLoginError;
        if (PlayFabQosHelper.IsMeasured) CheckDataReceivedAndGoHome();
        // A program that was started for this scene does it by itself.
        else if (Main.Instance.Live()?.ComponentContainer.GetTQComponent<QuietSignIn>() is { IsTrying: false } signIn) signIn.SignIn();
    }

    public override void Exit()
    {
        base.Exit();
        if (m_WasLogged) return;
        ClientPlayFabManager.LoginSuccess -= OnPlayFabLoginSuccess;
        ClientPlayFabManager.LoginError -= OnPlayFabLoginError;
        ClientPlayFabManager.AllDataRequestSuccess -= OnGameFullyLoaded;
    }

    void OnPlayFabLoginSuccess(LoginResult result)
    {
        TQLog.Info($"Signed in as {result.PlayFabId}");
        ClientPlayFabManager.AllDataRequestSuccess += OnGameFullyLoaded;
        if (m_LoginStatusText != null) m_LoginStatusText.Value = Localization.GetLocalizedText("LoadInventory");
    }

    /// <summary>For the rest of the run: only a match without any services can still be played.</summary>
    static void OnPlayFabLoginError(PlayFabError error) => InternetConnectivityManager.SimulateConnectionLost = true;

    void OnGameFullyLoaded()
    {
        ClientPlayFabManager.AllDataRequestSuccess -= OnGameFullyLoaded;
        CheckDataReceivedAndGoHome();
    }
}
