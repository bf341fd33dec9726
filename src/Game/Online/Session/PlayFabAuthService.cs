using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Saves;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Services.Platform;

namespace PawBrawl.Online.Session;

/// <summary>
/// The second, older way in, which only the menus of the exploration world use: it asks the hosted service itself. After a sign-in it
/// links a made-up id to the player and remembers that.
/// </summary>
public sealed class PlayFabAuthService
{
    public enum Authtypes { None = 0, Silent = 1, Google = 2, Apple = 3, UsernameAndPassword = 4, EmailAndPassword = 5, RegisterPlayFabAccount = 6 }

    static PlayFabAuthService? s_Instance;

    int m_Logouts;

    /// <summary>The menu must ask how to sign in.</summary>
    public static event Action? OnDisplayAuthentication;
    public static event Action<LoginResult>? OnLoginSuccess;
    public static event Action<PlayFabError>? OnPlayFabError;

    public static PlayFabAuthService Instance => s_Instance ??= new PlayFabAuthService();

    public static string? PlayFabId { get; private set; }
    public static string? SessionTicket { get; private set; }

    /// <summary>Stays after signing out.</summary>
    public static string? EntityId { get; private set; }
    public static PlayerProfile? PlayerProfile { get; set; }

    public static bool IsLogged => !string.IsNullOrEmpty(PlayFabId);
    public static string PlayerID => PlayerProfile?.PlayerId ?? Device.UniqueIdentifier;

    public string? Email { get; set; }
    public string? Username { get; set; }

    /// <summary>Only ever in memory.</summary>
    public string? Password { get; set; }

    /// <summary>The remembered id may be taken over from another player.</summary>
    public bool ForceLink { get; set; }
    public bool ForceRememberMeOff { get; set; }

    public bool RememberMe { get => !ForceRememberMeOff && MainSave.PlayFabLoginRememberMe; set => MainSave.PlayFabLoginRememberMe = value; }

    public Authtypes AuthType
    {
        get => Enum.TryParse(MainSave.PlayFabServiceAuthType, out Authtypes type) ? type : Authtypes.None;
        set => MainSave.PlayFabServiceAuthType = value.ToString();
    }

    static string RememberMeId => MainSave.PlayFabServiceRememberMeId;

    public void Authenticate(Authtypes authType)
    {
        AuthType = authType;
        Authenticate();
    }

    /// <summary>As the player who is remembered, else in the way that is saved.</summary>
    public void Authenticate()
    {
        if (!AuthenticateWithRememberMe()) AuthenticateWithoutSave();
    }

    /// <summary>An address without a password is sent all the same: the service says what is wrong with it.</summary>
    public void AuthenticateEmailPassword(string? email, string? password)
    {
        if (string.IsNullOrEmpty(email) && string.IsNullOrEmpty(password)) OnDisplayAuthentication?.Invoke();
        else new LoginWithEmail(email ?? "", password ?? "", Device.UniqueIdentifier).Send(UnlessLoggedOut(Succeed), Fail);
    }

    /// <summary>There is no such account on desktops, and without a token from it nobody can be let in.</summary>
    public void AuthenticateGoogle() => Fail(new(EPlayFabError.SocialLoginRefused, "Google Failed to Authorize your login"));
    public void AuthenticateApple() => Fail(new(EPlayFabError.SocialLoginRefused, "Apple Failed to Authorize your login"));

    public void AuthenticateGuest() => SilentlyAuthenticate();

    /// <summary>As the guest of this device.</summary>
    /// <param name="callback">Gets the login, or none, in place of the events.</param>
    public void SilentlyAuthenticate(Action<LoginResult?>? callback = null) => new LoginWithDevice(Device.UniqueIdentifier).Send(UnlessLoggedOut(result =>
    {
        AuthType = Authtypes.Silent;
        Take(result);
        if (callback != null) callback(result);
        else Succeed(result);
    }, () => callback?.Invoke(null)), error =>
    {
        if (callback == null) Fail(error);
        else
        {
            TQLog.Error(error.GenerateErrorReport());
            callback(null);
        }
    });

    public void RegisterEmailPassword(string email, string password) =>
        new RegisterUser(email, password, null, Device.UniqueIdentifier, null).Send(_ => AuthenticateEmailPassword(email, password), Fail);

    /// <summary>The device's guest gets an account of his own.</summary>
    public void AddAccountAndPassword() => SilentlyAuthenticate(guest =>
    {
        if (guest == null)
        {
            Fail(new(EPlayFabError.DeviceLoginFailed, "Silent Authentication by Device failed"));
            return;
        }
        new RegisterUser(Email ?? "", Password ?? "", Username, Device.UniqueIdentifier, guest.SessionTicket).Send(_ =>
        {
            AuthType = Authtypes.EmailAndPassword;
            Remember();
            OnLoginSuccess?.Invoke(guest);
        }, Fail);
    });

    public void SendAccountRecoveryEmail(string email, Action? onSuccess, Action<PlayFabError>? onError) =>
        new SendRecoveryMail(email).Send(_ => onSuccess?.Invoke(), onError);

    /// <summary>From now on the device alone opens nothing.</summary>
    public void UnlinkSilentAuth() => SilentlyAuthenticate(static guest =>
    {
        if (guest != null) new UnlinkDevice().Send(static _ => { }, null);
    });

    public void Logout()
    {
        m_Logouts++;
        PlayFabCredentials.ForgetAllCredentials();
        ClearRememberMe(rememberNextTime: true);
        PlayerProfile = null;
        PlayFabId = SessionTicket = null;
    }

    public void ClearRememberMe(bool rememberNextTime)
    {
        RememberMe = rememberNextTime;
        MainSave.PlayFabServiceRememberMeId = MainSave.PlayFabServiceAuthType = "";
        MainSave.ForceSave();
    }

    bool AuthenticateWithRememberMe()
    {
        if (!RememberMe || RememberMeId.Length == 0) return false;
        new LoginWithCustomId(RememberMeId, CreateAccount: true, Device.UniqueIdentifier).Send(UnlessLoggedOut(Succeed), Fail);
        return true;
    }

    void AuthenticateWithoutSave()
    {
        switch (AuthType)
        {
            case Authtypes.None: OnDisplayAuthentication?.Invoke(); break;
            case Authtypes.Silent: SilentlyAuthenticate(); break;
            case Authtypes.EmailAndPassword: AuthenticateEmailPassword(Email, Password); break;
            case Authtypes.RegisterPlayFabAccount: AddAccountAndPassword(); break;
        }
    }

    /// <summary>A login that is answered after a logout signs nobody in.</summary>
    Action<LoginResult> UnlessLoggedOut(Action<LoginResult> take, Action? otherwise = null)
    {
        int logouts = m_Logouts;
        return result =>
        {
            if (logouts == m_Logouts) take(result);
            else otherwise?.Invoke();
        };
    }

    void Succeed(LoginResult result)
    {
        Take(result);
        PlayerProfile = result.InfoPayload?.PlayerProfile ?? new PlayerProfile();
        if (PlayerProfile.DisplayName == null)
        {
            BotNameRSD.Init();
            PlayerProfile.DisplayName = BotNameRSD.GetRandomBotName();
        }
        Remember();
        TQLog.Log("Playfab", "[Playfab] Successfully Connected. ID Playfab = " + PlayFabId);
        OnLoginSuccess?.Invoke(result);
    }

    /// <summary>A new id each time; the one before stays in use until the service knows the new one.</summary>
    void Remember()
    {
        if (!RememberMe) return;
        string id = Guid.NewGuid().ToString();
        string? ticket = SessionTicket;
        new LinkCustomId(id, ForceLink).Send(_ =>
        {
            if (ticket != SessionTicket) return;
            MainSave.PlayFabServiceRememberMeId = id;
            MainSave.ForceSave();
        }, static error => TQLog.Warning("The sign-in is not remembered: " + error.GenerateErrorReport()));
    }

    static void Take(LoginResult result)
    {
        PlayFabCredentials.Use(result.SessionTicket, result.EntityToken?.Token ?? "");
        (PlayFabId, SessionTicket, EntityId) = (result.PlayFabId, result.SessionTicket, result.EntityToken?.Entity.Id);
    }

    static void Fail(PlayFabError error) => OnPlayFabError?.Invoke(error);
}
