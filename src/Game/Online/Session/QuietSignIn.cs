using PawBrawl.Backend.Hosted;

namespace PawBrawl.Online.Session;

/// <summary>
/// Signs the player in without a question: as whoever is remembered, else as this device's guest, who is new the first time. Goes on
/// as long as the services do not answer.
/// </summary>
public sealed class QuietSignIn : TQObject
{
    const float c_FirstPause = 2, c_LongestPause = 60;

    float m_Pause = c_FirstPause;

    /// <summary>0 when no sign-in of this kind is on its way.</summary>
    double m_Started;
    bool m_IsTrying, m_WasRefused;
    Routine? m_Later;

    static PlayFabAuthenticationModule Module => ClientPlayFabManager.AuthenticationModule!;

    public override void Initialize()
    {
        base.Initialize();
        ClientPlayFabManager.LoginSuccess += OnLoginSuccess;
        ClientPlayFabManager.LoginError += OnLoginError;
        ClientPlayFabManager.LogoutSuccess += StopWaiting;
        ClientPlayFabManager.AllDataRequestSuccess += OnDone;
        ClientPlayFabManager.AllDataRequestError += OnDataError;
        GraphQLManagerPawBrawl.SessionLost += SignIn;
        SignIn();
    }

    public override void Shutdown()
    {
        base.Shutdown();
        StopWaiting();
        ClientPlayFabManager.LoginSuccess -= OnLoginSuccess;
        ClientPlayFabManager.LoginError -= OnLoginError;
        ClientPlayFabManager.LogoutSuccess -= StopWaiting;
        ClientPlayFabManager.AllDataRequestSuccess -= OnDone;
        ClientPlayFabManager.AllDataRequestError -= OnDataError;
        GraphQLManagerPawBrawl.SessionLost -= SignIn;
    }

    /// <summary>Called by itself at the start, and when the services have forgotten the session.</summary>
    public void SignIn()
    {
        m_IsTrying = true;
        m_Started = World.Clock.RealTime;
        bool isAccount = Module.AuthType == EPlayFabAuthenticationTypes.TarvoAccount;
        if (Module.IsRemembered && Module.AuthType != EPlayFabAuthenticationTypes.None && !m_WasRefused)
        {
            Module.AutoAuthenticate();
            return;
        }
        // Whoever has an account can still sign in to it: a guest in between must not take its place.
        Module.ForceRememberMeOff = isAccount;
        Module.Authenticate(EPlayFabAuthenticationTypes.Guest);
    }

    void OnLoginSuccess(LoginResult result) => Module.ForceRememberMeOff = m_IsTrying = m_WasRefused = false;

    void OnLoginError(PlayFabError error)
    {
        if (!m_IsTrying) return;
        m_IsTrying = Module.ForceRememberMeOff = false;
        bool isNewRefusal = !m_WasRefused && error.ServerMessage.Length > 0;
        m_WasRefused |= isNewRefusal;
        if (isNewRefusal) SignIn();
        else TryLater();
    }

    void OnDone()
    {
        m_Pause = c_FirstPause;
        if (m_Started == 0) return;
        TQLog.Info(string.Create(System.Globalization.CultureInfo.InvariantCulture, $"Signed in with all data in {World.Clock.RealTime - m_Started:0.00} s."));
        m_Started = 0;
    }

    void OnDataError(PlayFabError error) => TryLater();

    void TryLater()
    {
        StopWaiting();
        m_Later = CoroutineManager.DelayRealtime(m_Pause, GoOn, mode: ECoroutinePersistanceMode.Persistent);
        m_Pause = Math.Min(2 * m_Pause, c_LongestPause);
    }

    /// <summary>Who has signed out, or plays elsewhere by now, is not signed in again behind his back.</summary>
    void StopWaiting()
    {
        CoroutineManager.StopCoroutine(m_Later);
        m_Later = null;
    }

    void GoOn()
    {
        // The player may have signed in by himself; the last piece of data says that all is there.
        if (ClientPlayFabManager.IsMultiplayerDataReady) return;
        // Another sign-in would take the account from the place that may have it by now.
        if (ClientPlayFabManager.IsLogged) ClientPlayFabManager.Instance!.LoadModules();
        else SignIn();
    }
}
