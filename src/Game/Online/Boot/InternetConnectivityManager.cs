using System.Collections;
using System.Net.NetworkInformation;
using PawBrawl.Backend.Client;

namespace PawBrawl.Online.Boot;

/// <summary>
/// Watches whether the device reaches the network. It asks the system every two seconds, never a server. Services on this
/// machine need no network.
/// </summary>
public sealed class InternetConnectivityManager : TQBehaviourManager<InternetConnectivityManager>
{
    const string c_ConnectivityTag = "Connectivity";
    const float c_CheckInternetEveryXSeconds = 2;

    /// <summary>How long a match goes on without a network before the loss is told.</summary>
    const double c_CheckInternetTimeout = 10;

    bool m_SimulateConnectionLost;
    bool? m_CurrentInternetConnection;
    double? m_LastInternetConnectionCheckFailedTime;

    public static event Action? OnConnectionLost;
    public static event Action? OnConnectionRestored;
    public static event Action? OnInitialConnectionChecked;

    /// <summary>Unknown before the first check.</summary>
    public static bool? IsConnected { get; private set; }

    /// <summary>A networked match is running, which bears short gaps. Asked at each check.</summary>
    public static Func<bool>? IsInMatch { get; set; }

    public static bool SimulateConnectionLost { get => Instance.m_SimulateConnectionLost; set => Instance.m_SimulateConnectionLost = value; }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StartRoutine(CheckInternetConnectivityCoroutine());
    }

    IEnumerator CheckInternetConnectivityCoroutine()
    {
        Log("CheckInternetConnectivityCoroutine started");
        while (true)
        {
            Check();
            yield return Wait.RealSeconds(c_CheckInternetEveryXSeconds);
        }
    }

    void Check()
    {
        Log("Checking connectivity...");
        bool isConnected = !m_SimulateConnectionLost && (ServiceAddress.IsLocal || NetworkInterface.GetIsNetworkAvailable());
        IsConnected = isConnected;
        Log($"connectivity result => IsConnected: {isConnected}");

        var before = m_CurrentInternetConnection;
        m_CurrentInternetConnection = isConnected;
        if (before == null) OnInitialConnectionChecked?.Invoke();
        if (isConnected)
        {
            bool wasLost = before != true;
            m_LastInternetConnectionCheckFailedTime = null;
            if (!wasLost) return;
            Log("OnConnectionRestored");
            OnConnectionRestored?.Invoke();
        }
        else if (IsInMatch?.Invoke() == true) WaitInMatch();
        else if (before != false || m_LastInternetConnectionCheckFailedTime != null)
        {
            m_LastInternetConnectionCheckFailedTime = null;
            Log("OnConnectionLost");
            OnConnectionLost?.Invoke();
        }
    }

    /// <summary>Tells a loss once it has lasted, and again as long as it lasts.</summary>
    void WaitInMatch()
    {
        double now = World.Clock.RealTime;
        m_LastInternetConnectionCheckFailedTime ??= now;
        if (now - m_LastInternetConnectionCheckFailedTime <= c_CheckInternetTimeout)
        {
            Log("Connection lost but not enough time passed to consider it lost in Multiplay");
            return;
        }
        m_LastInternetConnectionCheckFailedTime = now;
        Log("OnConnectionLost in Multiplay");
        OnConnectionLost?.Invoke();
    }

    static void Log(string text) => TQLog.Log(c_ConnectivityTag, "[InternetConnectivityManager] " + text);
}
