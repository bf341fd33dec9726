/*
 * Passes a signed-in player straight on to Home; otherwise it waits for the login and then for the
 * player's data. A successful login only attaches the handler for the loaded data, and that one
 * makes the check that leads home. If a quiet sign-in is under way, no second one is started and
 * its events are awaited.
 */
using PawBrawl.Backend.Hosted;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Boot;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Debug;

/// <summary>Signs the player in, unless the program is doing so by itself, and waits until all that he owns is loaded.</summary>
[StateOf<PBDebugMenuAppState>]
public sealed class PBDebugMenuTitleScreenState() : PBBaseDebugMenuState(EPBDebugMenuSubState.TitleScreen)
{
    Text m_LoginStatusText = null!;
    bool m_WasLogged;

    public override void Enter()
    {
        base.Enter();
        // The flag is set before the state change, since Exit reads it to know that no handlers
        // were attached.
        if (m_WasLogged = ClientPlayFabManager.IsLogged)
        {
            ForceEndTopStateAndSetState(EPBDebugMenuSubState.Home);
            return;
        }
        if (FindComponent(out m_LoginStatusText, "LoginStatusText")) m_LoginStatusText.Value = Localization.GetLocalizedText("Logging");
        ClientPlayFabManager.LoginSuccess += OnPlayFabLoginSuccess;
        ClientPlayFabManager.LoginError += OnPlayFabLoginError;
        if (PlayFabQosHelper.IsMeasured) CheckDataReceivedAndGoHome();
        else if (!QuietSignIn.IsTrying) PBAuthFast.Instance.Live()?.FastAuth();
    }

    public override void Exit()
    {
        base.Exit();
        if (m_WasLogged) return;
        ClientPlayFabManager.LoginSuccess -= OnPlayFabLoginSuccess;
        ClientPlayFabManager.LoginError -= OnPlayFabLoginError;
        // Needed when the screen is left between the login and the end of loading.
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
        // Takes itself off first, so that a later loading of all data does not send the player
        // home again.
        ClientPlayFabManager.AllDataRequestSuccess -= OnGameFullyLoaded;
        CheckDataReceivedAndGoHome();
    }
}
