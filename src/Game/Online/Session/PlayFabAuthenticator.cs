using PawBrawl.Backend.Client;
using PawBrawl.Backend.Hosted;

namespace PawBrawl.Online.Session;

/// <summary>Gets the proof of who the player is, which every session of a match or party asks for.</summary>
public static class PlayFabAuthenticator
{
    public const string UsernameKey = "username", TokenKey = "token";
    const string c_Tag = "Playfab", c_Prefix = "[PlayFabAuthenticator] ";

    const float c_PauseAfterError = 5;

    static string s_PlayerId = "";
    static int s_Request;

    /// <summary><see cref="AuthValue"/> is there.</summary>
    public static event Action? OnFusionAuthenticationSuccess;
    public static event Action? OnFusionAuthenticationError;

    /// <summary>The signed-in player's id and token, by the keys above; none when there is no proof of the present player. Never logged or shown.</summary>
    public static IReadOnlyDictionary<string, string>? AuthValue { get; private set; }

    public static void AuthenticateWithPlayFab(LoginResult? loginResult)
    {
        Forget();
        if (loginResult == null)
        {
            TQLog.Error(c_Prefix + "The user is not logged in.");
            OnFusionAuthenticationError?.Invoke();
            return;
        }
        LogMessage("Authentication starts.");
        RequestPhotonToken(loginResult);
    }

    public static void RequestPhotonToken(LoginResult loginResult)
    {
        LogMessage("Requesting the token...");
        s_PlayerId = loginResult.PlayFabId;
        int request = ++s_Request;
        new GetNetworkingToken(FusionAppSettings.AppId).Send(token =>
        {
            if (request == s_Request) AuthenticateWithPhoton(token);
        }, error =>
        {
            if (request != s_Request) return;
            OnPlayFabError(error);
            // Without a proof no match lets the player in, so it is asked for until it comes or he signs out.
            CoroutineManager.DelayRealtime(c_PauseAfterError, () =>
            {
                if (request == s_Request) RequestPhotonToken(loginResult);
            }, mode: ECoroutinePersistanceMode.Persistent);
        });
    }

    public static void AuthenticateWithPhoton(NetworkingToken token)
    {
        AuthValue = new Dictionary<string, string> { [UsernameKey] = s_PlayerId, [TokenKey] = token.Token };
        LogMessage("Token acquired, authentication complete.");
        OnFusionAuthenticationSuccess?.Invoke();
    }

    public static void OnPlayFabError(PlayFabError error)
    {
        TQLog.Error(c_Prefix + error.GenerateErrorReport());
        OnFusionAuthenticationError?.Invoke();
    }

    /// <summary>Nobody plays under the identity of who has signed out.</summary>
    public static void Forget()
    {
        s_Request++;
        s_PlayerId = "";
        AuthValue = null;
    }

    public static void LogMessage(string message) => TQLog.Log(c_Tag, c_Prefix + message);
}
