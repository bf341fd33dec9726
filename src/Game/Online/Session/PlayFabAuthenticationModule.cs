using Newtonsoft.Json;
using PawBrawl.Backend.Client;
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Saves;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Online.Analytics;
using PawBrawl.Services.Platform;
using Tarvo.Data.PawBrawl;
using TQGame.Json;

namespace PawBrawl.Online.Session;

/// <summary>
/// The player's session: signs in and out, and remembers how, so that the next start needs no question. Each sign-in ends in exactly
/// one of the events; of two at the same time only the later one counts.
/// </summary>
public sealed partial class PlayFabAuthenticationModule
{
    const string c_Tag = "Playfab", c_SilentPrefix = "PCPLAYER-";
    const int c_CustomIdLength = 100, c_LongestId = 64;
    const float c_MaxRandom = 10_000;

    static PlayerProfile? s_DefaultPlayerProfile;

    int m_Attempt;
    string m_EntityToken = "";

    public event Action<LoginResult>? AuthenticationSuccess;
    public event Action<PlayFabError>? AuthenticationError;
    public event Action? UnauthenticationSuccess;
    public event Action<PlayFabError>? UnauthenticationError;

    /// <summary>The account exists, but its address was never confirmed. Gets a ticket that can ask for the letter again.</summary>
    public event Action<string>? TarvoAccountUnverified;

    public static PlayerProfile DefaultPlayerProfile => s_DefaultPlayerProfile ??= new PlayerProfile { DisplayName = "Robin" };

    public string Email { get; set; } = "";

    /// <summary>Only ever in memory.</summary>
    public string Password { get; set; } = "";

    /// <summary>Empty when signed out, like the next two.</summary>
    public string PlayFabId { get; private set; } = "";
    public string SessionTicket { get; private set; } = "";
    public string EntityId { get; private set; } = "";
    public PlayerProfile PlayerProfile { get; private set; } = DefaultPlayerProfile;

    public bool IsLogged => PlayFabId.Length > 0;

    /// <summary>Nothing is remembered, and what was is not used.</summary>
    public bool ForceRememberMeOff { get; set; }

    public bool RememberMe { get => !ForceRememberMeOff && MainSave.PlayFabLoginRememberMe; set => MainSave.PlayFabLoginRememberMe = value; }
    public EPlayFabAuthenticationTypes AuthType => Enum.TryParse(MainSave.PlayFabAuthType, out EPlayFabAuthenticationTypes type) ? type : EPlayFabAuthenticationTypes.None;

    /// <summary>A custom id or a session ticket: whoever has it is let in.</summary>
    static string RememberMeId => MainSave.PlayFabRememberMeId;

    public bool IsRemembered => RememberMe && RememberMeId.Length > 0;

    /// <summary>Signed out, with nobody's name.</summary>
    public void Initialize()
    {
        PlayFabId = SessionTicket = EntityId = m_EntityToken = "";
        PlayerProfile = DefaultPlayerProfile;
    }

    /// <summary>The way that was used last, without asking the player.</summary>
    public void AutoAuthenticate()
    {
        var type = AuthType;
        if (!IsRemembered) Fail(new(EPlayFabError.ConnectionError, "Auto authentication not possible cause user has not been remembered."), type);
        else if (type == EPlayFabAuthenticationTypes.Silent) AutoAuthenticateSilent();
        else if (type == EPlayFabAuthenticationTypes.TarvoAccount) AutoAuthenticateTarvo();
        else if (type == EPlayFabAuthenticationTypes.Guest) AutoAuthenticateGuest();
        else Fail(new(EPlayFabError.ConnectionError, $"Auto authentication not possible cause a wrong authentication type has been provided ({type})."), type);
    }

    public void Authenticate(EPlayFabAuthenticationTypes authType)
    {
        if (authType == EPlayFabAuthenticationTypes.Silent) AuthenticateSilent();
        else if (authType == EPlayFabAuthenticationTypes.TarvoAccount) AuthenticateTarvo(Email, Password);
        else if (authType == EPlayFabAuthenticationTypes.Guest) AuthenticateGuest();
        else Fail(new(EPlayFabError.ConnectionError, $"Wrong authentication type provided : {authType}"), authType);
    }

    /// <summary>Always a new player, who is only found again by what is remembered now.</summary>
    public void AuthenticateSilent()
    {
        string id = c_SilentPrefix + Device.UniqueIdentifier + (Random.Shared.NextSingle() * c_MaxRandom).ToString(System.Globalization.CultureInfo.InvariantCulture);
        LoginSilently(id[..Math.Min(id.Length, c_CustomIdLength)], createAccount: true);
    }

    /// <returns>False, and nothing happens, when nothing is remembered.</returns>
    public bool AutoAuthenticateSilent()
    {
        if (!IsRemembered) return false;
        LoginSilently(RememberMeId, createAccount: false);
        return true;
    }

    public void AutoAuthenticateTarvo() => Refresh(EPlayFabAuthenticationTypes.TarvoAccount, "Error when refreshing to Tarvo account : ");
    public void AutoAuthenticateGuest() => Refresh(EPlayFabAuthenticationTypes.Guest, "Error when refreshing to guest account : ");

    public void AuthenticateGuest() => Login(EPlayFabAuthenticationTypes.Guest, "Error during connection to guest account : ", static context =>
        context.AuthGuest(new GuestInputData { DeviceId = Device.UniqueIdentifier }));

    public void AuthenticateTarvo(string email, string password) => Login(EPlayFabAuthenticationTypes.TarvoAccount, "Error during connection to Tarvo account : ", context =>
        context.AuthLogin(new LoginInputData { Email = email, Password = password, DeviceId = Device.UniqueIdentifier }), mustBeVerified: true);

    public void Logout(Action? success = null, Action<PlayFabError>? error = null) => Logout(SessionTicket, success, error);

    public void LogoutAndForgetAccount(Action? success, Action<PlayFabError>? error) => LogoutAndRemember(SessionTicket, EPlayFabAuthenticationTypes.None, "", success, error);

    /// <summary>Ends a session and remembers its ticket all the same: the next automatic sign-in plays as that account.</summary>
    public void LogoutAndSaveAccount(EPlayFabAuthenticationTypes authTypeToSave, string sessionTicketToSave, Action? success, Action<PlayFabError>? error) =>
        LogoutAndRemember(sessionTicketToSave, authTypeToSave, sessionTicketToSave, success, error);

    /// <summary>Calls back exactly one of the two. A session that the server has ended already counts as signed out.</summary>
    public async void Logout(string sessionTicket, Action? success, Action<PlayFabError>? error)
    {
        if (!IsLogged)
        {
            success?.Invoke();
            return;
        }
        int attempt = m_Attempt;
        try
        {
            using var context = new EnvMutationContext();
            if (!await context.AuthLogout(new UserAuthInputData { SessionTicket = sessionTicket, DeviceId = Device.UniqueIdentifier }).ToItem()) throw new InvalidDataException("The server did not agree.");
        }
        catch (Exception e) when (!RequestFault.IsSignedOut(e))
        {
            var fault = GenerateError(EPlayFabError.ConnectionError, $"{e.GetType().Name}: {RequestFault.Describe(e)}", e);
            error?.Invoke(fault);
            UnauthenticationError?.Invoke(fault);
            return;
        }
        catch (Exception)
        {
            // Nothing to undo: he was signed out already.
        }
        Log($"Successfully Disconnected. Authentication Type = {AuthType} ; ID Playfab = {PlayFabId}");
        // Another sign-in has begun meanwhile and must not be undone.
        if (attempt != m_Attempt)
        {
            success?.Invoke();
            return;
        }
        ResetCredentials();
        Initialize();
        success?.Invoke();
        UnauthenticationSuccess?.Invoke();
    }

    /// <summary>The services have ended the session, or it is of no use without data. What is remembered stays good for the next sign-in.</summary>
    public void SessionEnded()
    {
        ResetCredentials();
        Initialize();
        UnauthenticationSuccess?.Invoke();
    }

    /// <summary>Nobody is signed in, and the next start begins like the first one.</summary>
    public void ForgetAccount()
    {
        Remember(EPlayFabAuthenticationTypes.None, "");
        SessionEnded();
    }

    public void ResetCredentials() => PlayFabCredentials.ForgetAllCredentials();

    /// <summary>Who has signed in by the older menu since may be somebody else.</summary>
    public void RestoreCredentials()
    {
        if (IsLogged) PlayFabCredentials.Use(SessionTicket, m_EntityToken);
    }

    public void ChangeAccountType(EPlayFabAuthenticationTypes newType)
    {
        MainSave.PlayFabAuthType = newType.ToString();
        MainSave.ForceSave();
    }

    void Refresh(EPlayFabAuthenticationTypes type, string errorText) => Login(type, errorText, static context =>
        context.AuthRefresh(new UserAuthInputData { SessionTicket = RememberMeId, DeviceId = Device.UniqueIdentifier }));

    /// <summary>A sign-in that the game's own API answers; what is remembered of it is the new session's ticket.</summary>
    async void Login(EPlayFabAuthenticationTypes type, string errorText, Func<MutationContext, Backend.Requests.GraphItemQuery<JSONObject>> ask, bool mustBeVerified = false)
    {
        int attempt = ++m_Attempt;
        LoginResult result;
        bool isVerified;
        try
        {
            using var context = new EnvMutationContext();
            result = ReadLogin(await ask(context).ToItem());
            isVerified = !mustBeVerified || IsVerified(result);
        }
        catch (Exception e)
        {
            if (attempt == m_Attempt) Fail(new(EPlayFabError.ConnectionError, errorText + RequestFault.Describe(e), RequestFault.ServerMessage(e)), type);
            return;
        }
        if (attempt != m_Attempt) return;
        if (isVerified) Succeed(result, result.SessionTicket, KindOf(result, type));
        else
        {
            TQLog.Error("Tarvo Account Unverified");
            AmplitudeAnalytics.Instance.SendSignInFailed("Tarvo Account Unverified");
            TarvoAccountUnverified?.Invoke(result.SessionTicket);
        }
    }

    void LoginSilently(string customId, bool createAccount)
    {
        int attempt = ++m_Attempt;
        new LoginWithCustomId(customId, createAccount, Device.UniqueIdentifier).Send(result =>
        {
            if (attempt == m_Attempt) Succeed(result, result.InfoPayload?.AccountInfo?.CustomIdInfo?.CustomId ?? "", EPlayFabAuthenticationTypes.Silent);
        }, error =>
        {
            if (attempt == m_Attempt) Fail(error, EPlayFabAuthenticationTypes.Silent);
        });
    }

    void Succeed(LoginResult result, string credential, EPlayFabAuthenticationTypes type)
    {
        (PlayFabId, SessionTicket, EntityId, m_EntityToken) = (result.PlayFabId, result.SessionTicket, result.EntityToken?.Entity.Id ?? "", result.EntityToken?.Token ?? "");
        PlayFabCredentials.Use(SessionTicket, m_EntityToken);
        PlayerProfile = result.InfoPayload?.PlayerProfile ?? new PlayerProfile();
        if (string.IsNullOrEmpty(PlayerProfile.DisplayName))
        {
            BotNameRSD.Init();
            PlayerProfile.DisplayName = BotNameRSD.GetRandomBotName();
        }
        if (RememberMe && credential.Length > 0) Remember(type, credential);
        Log($"Successfully Connected. Account Created {result.NewlyCreated} ; Authentication Type = {type} ; ID Playfab = {PlayFabId}");
        if (type == EPlayFabAuthenticationTypes.TarvoAccount) AmplitudeAnalytics.Instance.SendSignInSuccess();
        if (ClientPlayFabManager.IsUserDataReady) AppsFlyerManager.Instance.SendOnLogInEvent(type, result);
        else AppsFlyerManager.Instance.SetOnLogInEvent(type);
        AuthenticationSuccess?.Invoke(result);
    }

    void Fail(PlayFabError error, EPlayFabAuthenticationTypes type)
    {
        TQLog.Error($"[Playfab] Error during authentication. Authentication Type = {type}.\nError {error.GenerateErrorReport()}");
        AmplitudeAnalytics.Instance.SendSignInFailed(error.GenerateErrorReport());
        AuthenticationError?.Invoke(error);
    }

    void LogoutAndRemember(string sessionTicket, EPlayFabAuthenticationTypes type, string credential, Action? success, Action<PlayFabError>? error)
    {
        string own = SessionTicket;
        Logout(sessionTicket, () =>
        {
            // Who has signed in before the answer came stays remembered.
            if (SessionTicket.Length == 0 || SessionTicket == own) Remember(type, credential);
            success?.Invoke();
        }, error);
    }

    /// <summary>On disk at once: a program that is killed must not forget whose account it played.</summary>
    static void Remember(EPlayFabAuthenticationTypes type, string credential)
    {
        MainSave.PlayFabRememberMeId = credential;
        MainSave.PlayFabLoginRememberMe = true;
        MainSave.PlayFabAuthType = type.ToString();
        MainSave.ForceSave();
    }

    static LoginResult ReadLogin(JSONObject answer)
    {
        var result = answer.JObject?.ToObject<LoginResult>(JsonSerializer.Create(SerializationHelper.SerializerSettings));
        return result is { PlayFabId.Length: > 0 and <= c_LongestId, SessionTicket.Length: > 0 } ? result : throw new InvalidDataException("The answer is no login.");
    }

    /// <summary>The program may have ended before it heard that the guest's new account is there.</summary>
    static EPlayFabAuthenticationTypes KindOf(LoginResult result, EPlayFabAuthenticationTypes type) =>
        type == EPlayFabAuthenticationTypes.Guest && result.InfoPayload?.UserReadOnlyData?.ContainsKey(DataKeys.c_AccountId) == true ? EPlayFabAuthenticationTypes.TarvoAccount : type;

    static bool IsVerified(LoginResult result) => bool.TryParse(result.InfoPayload?.UserReadOnlyData?.GetValueOrDefault(DataKeys.c_IsVerified)?.Value, out bool isVerified)
        ? isVerified
        : throw new InvalidDataException("The answer does not say whether the account is verified.");

    static void Log(string text) => TQLog.Log(c_Tag, "[Playfab] " + text);
}
