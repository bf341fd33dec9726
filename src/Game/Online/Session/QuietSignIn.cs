using PawBrawl.Backend.Hosted;
using PawBrawl.Services.Platform;

namespace PawBrawl.Online.Session;

/// <summary>
/// Signs the player in without a screen: again as himself when the services have forgotten his session, and as this device's guest
/// when a developer's start has passed the lobby by. Goes on as long as the services do not answer.
/// </summary>
public sealed class QuietSignIn : TQObject
{
    const float c_FirstPause = 2, c_LongestPause = 60;

    /// <summary>Open as long as somebody plays with these saves.</summary>
    const string c_Place = "Playing";

    static FileStream? s_Place;

    float m_Pause = c_FirstPause;

    /// <summary>The running sign-in was begun here. Screens look after those that they begin.</summary>
    bool m_IsOwn;
    Routine? m_Later;

    /// <summary>The services do not let the remembered player in any more. The lobby's first screen asks them again, and tells him.</summary>
    public static event Action? Refused;

    /// <summary>The player will be signed in without anybody else's help.</summary>
    public static bool IsTrying { get; private set; }

    /// <summary>The account is played elsewhere. Only the player knows whether that is right, so the lobby asks before it signs him in.</summary>
    public static bool MustAsk { get; set; }

    /// <summary>Another program of this device plays on the same services: its player may be in a match there, and have started the game twice by mistake.</summary>
    public static bool IsSecond => !TakePlace();

    static PlayFabAuthenticationModule Module => ClientPlayFabManager.AuthenticationModule!;

    public override void Initialize()
    {
        base.Initialize();
        ClientPlayFabManager.LoginSuccess += OnLoginSuccess;
        ClientPlayFabManager.LoginError += OnLoginError;
        ClientPlayFabManager.LogoutSuccess += OnLogout;
        ClientPlayFabManager.AllDataRequestSuccess += OnDone;
        ClientPlayFabManager.AllDataRequestError += OnDataError;
        GraphQLManagerPawBrawl.SessionLost += SignIn;
    }

    public override void Shutdown()
    {
        base.Shutdown();
        StopWaiting();
        ClientPlayFabManager.LoginSuccess -= OnLoginSuccess;
        ClientPlayFabManager.LoginError -= OnLoginError;
        ClientPlayFabManager.LogoutSuccess -= OnLogout;
        ClientPlayFabManager.AllDataRequestSuccess -= OnDone;
        ClientPlayFabManager.AllDataRequestError -= OnDataError;
        GraphQLManagerPawBrawl.SessionLost -= SignIn;
        s_Place?.Dispose();
        s_Place = null;
    }

    public void SignIn()
    {
        m_IsOwn = IsTrying = true;
        if (Module.AuthType != EPlayFabAuthenticationTypes.None)
        {
            Module.AutoAuthenticate();
            return;
        }
        // A new guest has not seen the terms yet. He is not remembered, so the next start shows them.
        Module.ForceRememberMeOff = true;
        Module.Authenticate(EPlayFabAuthenticationTypes.Guest);
    }

    /// <returns>False when another program has it.</returns>
    static bool TakePlace()
    {
        string file = Path.Join(IO.DataPath, c_Place + Device.Home);
        if (s_Place?.Name == file) return true;
        s_Place?.Dispose();
        s_Place = null;
        try { s_Place = new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None); }
        catch (IOException) when (File.Exists(file)) { return false; }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { } // a full disk, of which he is told elsewhere
        return true;
    }

    void OnLoginSuccess(LoginResult result)
    {
        TakePlace();
        m_IsOwn = IsTrying;
        IsTrying = Module.ForceRememberMeOff = false;
    }

    void OnLoginError(PlayFabError error)
    {
        if (!IsTrying) return;
        IsTrying = Module.ForceRememberMeOff = false;
        if (error.ServerMessage.Length > 0 && Module.AuthType != EPlayFabAuthenticationTypes.None) Refused?.Invoke();
        else TryLater();
    }

    void OnDone() => m_Pause = c_FirstPause;

    void OnDataError(PlayFabError error)
    {
        if (m_IsOwn) TryLater();
    }

    /// <summary>Who has signed out, or plays elsewhere by now, is not signed in again behind his back.</summary>
    void OnLogout()
    {
        m_IsOwn = false;
        StopWaiting();
    }

    void TryLater()
    {
        StopWaiting();
        m_Later = CoroutineManager.DelayRealtime(m_Pause, GoOn, mode: ECoroutinePersistanceMode.Persistent);
        m_Pause = Math.Min(2 * m_Pause, c_LongestPause);
    }

    void StopWaiting()
    {
        CoroutineManager.StopCoroutine(m_Later);
        m_Later = null;
    }

    void GoOn()
    {
        // Nothing to do when the player has signed in himself meanwhile. This data comes last, so everything is there.
        if (ClientPlayFabManager.IsMultiplayerDataReady) return;
        // Only the data are loaded again: signing in anew could throw out the same account on another device.
        if (ClientPlayFabManager.IsLogged) ClientPlayFabManager.Instance!.LoadModules();
        else SignIn();
    }
}
