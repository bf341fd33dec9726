using PawBrawl.Data.Saves;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Online.Session;

namespace PawBrawl.Online.Analytics;

/// <summary>
/// What players do, as named events in the <see cref="ReportLog"/>. Everybody may call everything at any time; where nothing is
/// reported, nothing happens. A server reports nothing: its players' own programs do.
/// </summary>
public sealed partial class AmplitudeAnalytics : ReportingManager<AmplitudeAnalytics>
{
    const string c_Service = "analytics", c_UserProperties = "UserProperties";

    /// <summary>Whatever the sheet of settings says.</summary>
    [Setting] bool c_SendEvents = true;

    /// <summary>Without it nothing is ever reported.</summary>
    [Setting] bool m_UseAmplitude;

    /// <summary>Tells the log of each event.</summary>
    [Setting] bool m_ShowDebug;

    ReportLog? m_Amplitude;
    bool m_Inited;
    string m_LoginSession = "";

    /// <summary>Seconds since this manager came, by which all is timed.</summary>
    double m_CurrentTime;

    public bool IsAvailable => m_Inited && m_UseAmplitude && !World.Options.IsServer;

    public bool IsEnable => m_Amplitude != null && (c_SendEvents || SettingsRSD.Instance is { AmplitudeEvents: true });

    /// <summary>Once, at the program's start.</summary>
    public void InitializeAmplitude()
    {
        if (IsDestroyed) return;
        if (m_Inited)
        {
            TQLog.Info("Analytics are initialised already.");
            return;
        }
        if (!m_UseAmplitude) return;
        m_Inited = true;
        m_Amplitude = ReportLog.Current;
        UpdateFPSSettings(MainSave.FPSTarget);
    }

    public void LogEvent(string name) => LogEvent(name, null);

    public void LogEvent(string name, Dictionary<string, object?>? properties)
    {
        if (!IsEnable) return;
        m_Amplitude!.Write(c_Service, name, properties);
        Log(name);
    }

    public void Log(string text)
    {
        if (m_ShowDebug) TQLog.Info("Analytics: " + text);
    }

    /// <summary>Names the player in all that follows; the account's name as soon as his data is there.</summary>
    public void UpdatePlayerInfoOnPlayerLogIn(string backendPlayerId)
    {
        if (!m_UseAmplitude || !m_Inited) return;
        m_LoginSession = Guid.NewGuid().ToString("N");
        SetPBUserID(backendPlayerId);
        ClientPlayFabManager.AllDataRequestSuccess -= OnAllDataLoaded;
        if (ClientPlayFabManager.IsReadOnlyUserDataReady) OnAllDataLoaded();
        else ClientPlayFabManager.AllDataRequestSuccess += OnAllDataLoaded;
    }

    public void SetPBUserID(string id) => SetUserProperty("pb_player_id", id);

    /// <param name="id">None for a guest.</param>
    public void SetTarvoUserID(string? id)
    {
        if (!m_UseAmplitude) return;
        if (id == null) TQLog.Info("tarvo user id is not implemented and received a null value!");
        SetUserProperty("user_id", id);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        m_CurrentTime += World.Clock.RealDelta;
        if (MatchPing?.Invoke() is not { } ping)
        {
            EndFPSDip();
            return;
        }
        CheckFrameRate(World.Clock.RealDelta);
        CheckLatency(ping);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        ClientPlayFabManager.AllDataRequestSuccess -= OnAllDataLoaded;
    }

    void OnAllDataLoaded()
    {
        ClientPlayFabManager.AllDataRequestSuccess -= OnAllDataLoaded;
        SetTarvoUserID(ClientPlayFabManager.ReadOnlyUserData?.TarvoUserID);
    }

    void SetUserProperty(string name, string? value) => LogEvent(c_UserProperties, new() { ["set"] = new Dictionary<string, string?> { [name] = value } });

    void AddToUserProperty(string name, int value) => LogEvent(c_UserProperties, new() { ["add"] = new Dictionary<string, int> { [name] = value } });
}
