/*
 * Turns logins, registrations, purchases, finished matches and tutorials into named events with
 * text parameters. All of them pass through SendEvent, which hands them to the ReportLog once
 * InitializeAppsFlyer has run. A login or registration is either sent at once from a LoginResult,
 * or noted by one of the Set methods until ClientPlayFabManager raises AllDataRequestSuccess. What
 * is noted lies in two fields that share one handler, OnAllDataLoaded, which sends it and empties
 * both.
 */
using PawBrawl.Backend.Hosted;
using PawBrawl.Online.Session;

namespace PawBrawl.Online.Analytics;

/// <summary>
/// The milestones by which campaigns would be measured. There is no service for that here, so they are only lines of the
/// <see cref="ReportLog"/>.
/// </summary>
public sealed class AppsFlyerManager : ReportingManager<AppsFlyerManager>
{
    const string c_Service = "attribution", c_LogIn = "af_login", c_CompleteRegistration = "af_complete_registration", c_UserId = "user_id", c_PlayFabId = "playfab_id",
        c_GuestAccount = "Guest Account", c_OnlyOne = "1", c_NoLevel = "0";

    /// <summary>
    /// None means that no login waits. There is room for one: a second call of SetOnLogInEvent
    /// before the data arrives replaces the first.
    /// </summary>
    EPlayFabAuthenticationTypes onLogInAuthenticationType;
    bool m_IsRegistrationWaiting;
    bool m_AppsFlyerInitialized;

    /// <summary>Once, at the program's start.</summary>
    public void InitializeAppsFlyer()
    {
        TQLog.Info(m_AppsFlyerInitialized ? "Attribution is initialised already." : "No attribution service is available; its events stay on this device.");
        m_AppsFlyerInitialized = true;
    }

    /// <summary>What comes before the start is lost.</summary>
    public void SendEvent(string name, Dictionary<string, string?> parameters)
    {
        // Current is null once the world has stopped running, and the event then vanishes without
        // a message. The values are copied into a new map because the log takes objects, not
        // texts.
        if (!m_AppsFlyerInitialized) TQLog.Info($"Attribution is not initialised; {name} is dropped.");
        else ReportLog.Current?.Write(c_Service, name, parameters.ToDictionary(static p => p.Key, static p => (object?)p.Value));
    }

    /// <summary>For a login after which the player's data is there already.</summary>
    public void SendOnLogInEvent(EPlayFabAuthenticationTypes kind, LoginResult loginResult) =>
        SendLogIn(kind, loginResult.PlayFabId, guest: "", AccountOf(loginResult));

    /// <summary>Sends the login once the player's data is there.</summary>
    public void SetOnLogInEvent(EPlayFabAuthenticationTypes kind)
    {
        onLogInAuthenticationType = kind;
        WaitForData();
    }

    /// <summary>
    /// The account is read from the login's own payload, so nothing has to be waited for.
    /// </summary>
    public void SendOnCompleteRegistration(LoginResult loginResult) => SendRegistration(AccountOf(loginResult));

    /// <summary>Sends the registration once the player's data is there.</summary>
    public void SetOnRegisterCompleteEvent()
    {
        m_IsRegistrationWaiting = true;
        WaitForData();
    }

    /// <param name="price">As the player saw it.</param>
    public void SendOnPurchasedEvent(string offerId, string price, string isoCurrency, string transactionId) => SendEvent("af_purchase", new()
    {
        ["af_revenue"] = price, ["af_currency"] = isoCurrency, ["af_quantity"] = c_OnlyOne, ["af_content_id"] = offerId, ["af_receipt_id"] = transactionId,
    });

    public void SendOnMatchCompleteEvent(int crystalsEarned) => SendEvent("af_level_achieved", new() { ["af_level"] = c_NoLevel, ["af_score"] = crystalsEarned.ToString() });
    public void SendOnTutorialComplete(bool success) => SendEvent("af_tutorial_completion", new() { ["af_success"] = success ? "true" : "false" });
    /// <summary>
    /// Reads the account at the moment of the call, so the value is null while no read-only user
    /// data is loaded.
    /// </summary>
    public void SendOnBindMarketplaceAccount() => SendEvent("bind_marketplace_account", new() { [c_UserId] = LoadedAccount });

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // The event is static and would otherwise keep a destroyed manager alive and call it when
        // data arrives later.
        ClientPlayFabManager.AllDataRequestSuccess -= OnAllDataLoaded;
    }

    static string? LoadedAccount => ClientPlayFabManager.ReadOnlyUserData?.TarvoUserID;
    /// <summary>
    /// Null when the payload, its read-only data or the account's key is missing; the event is
    /// still sent, with a null user id.
    /// </summary>
    static string? AccountOf(LoginResult result) => result.InfoPayload?.UserReadOnlyData?.GetValueOrDefault(DataKeys.c_AccountId)?.Value;

    void WaitForData()
    {
        // Taking the handler off first keeps it subscribed once when a login and a registration
        // both wait. Removing a handler that is not there does nothing.
        ClientPlayFabManager.AllDataRequestSuccess -= OnAllDataLoaded;
        ClientPlayFabManager.AllDataRequestSuccess += OnAllDataLoaded;
    }

    void OnAllDataLoaded()
    {
        // Each wait is good for one load only; later loads of the data must not send the events
        // again.
        ClientPlayFabManager.AllDataRequestSuccess -= OnAllDataLoaded;
        // Data loaded by now supplies both ids. A guest is labelled here, whereas SendOnLogInEvent
        // passes an empty text for him.
        if (onLogInAuthenticationType != EPlayFabAuthenticationTypes.None) SendLogIn(onLogInAuthenticationType, ClientPlayFabManager.PlayFabId, c_GuestAccount, LoadedAccount);
        if (m_IsRegistrationWaiting) SendRegistration(LoadedAccount);
        (onLogInAuthenticationType, m_IsRegistrationWaiting) = (EPlayFabAuthenticationTypes.None, false);
    }

    void SendLogIn(EPlayFabAuthenticationTypes kind, string playFabId, string guest, string? account)
    {
        var parameters = new Dictionary<string, string?>();
        // The user id depends on the kind: a guest gets the given label, a Tarvo account its
        // account id. Any other kind has no user id at all, only the PlayFab id.
        if (kind == EPlayFabAuthenticationTypes.Guest) parameters[c_UserId] = guest;
        else if (kind == EPlayFabAuthenticationTypes.TarvoAccount) parameters[c_UserId] = account;
        parameters[c_PlayFabId] = playFabId;
        SendEvent(c_LogIn, parameters);
    }

    void SendRegistration(string? account) => SendEvent(c_CompleteRegistration, new() { [c_UserId] = account });
}
