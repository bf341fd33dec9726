using PawBrawl.App.Boot;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Netplay;
using PawBrawl.Online.Analytics;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Online.Session;

namespace PawBrawl.Match.Flow;

/// <summary>Starts the session of a match and tells what happens to it.</summary>
public sealed class PawBrawlRunner : TQBehaviour
{
    const double c_PatienceForRules = 3;
    const int c_MostWithoutSeat = 20;
    const string c_PopUp = "PawBrawl/Common/InfoBluePopup", c_Slots = "slots";

    [Setting] EGameMode m_Mode = EGameMode.Shared;
    [Setting] int m_PlayerCount = 4;
    [Setting] string m_Room = "Test";

    readonly HashSet<string> m_HaveCome = [];
    NetworkRunner m_Runner = null!;
    Routine? m_LongConnectionErrorCatcher;

    /// <summary>The player has been told already that it takes too long.</summary>
    bool m_TimeOutExited;

    /// <summary>Session's name, players at most, and how it is started.</summary>
    public event Action<string, int, EGameMode>? OnRunnerStarting;

    /// <summary>The session runs, or could not be started.</summary>
    public event Action? OnRunnerStarted;

    /// <summary>The player at this program is in the session; never on a server.</summary>
    public event Action? OnConnected;
    public event Action? OnDisconnected;
    public event Action<NetworkRunner, PlayerRef>? OnNetworkPlayerJoined, OnNetworkPlayerLeft;

    /// <summary>On the host.</summary>
    public event Action<PlayerRef>? OnPlayerMapLoaded;
    public event Action? OnServerMapLoaded;

    /// <summary>None outside of the arena.</summary>
    public static PawBrawlRunner? Instance { get; private set; }
    public static NetworkRunner? Runner => Instance.Live()?.m_Runner.Live();

    public EGameMode ConnectGameMode => MatchmakingData.Enabled ? m_Mode = MatchmakingData.NetworkGameMode : m_Mode;
    public int ConnectedPlayerCount => m_Runner.ActivePlayers.Count;
    public int SlotCount => m_PlayerCount;

    /// <summary>On a server that was started for certain players: none of them is still to come. Some may have left again.</summary>
    public bool HaveAllCome => MatchmakingData.PlayersFromSessionConfig is { } players && m_HaveCome.Count >= players.Count;

    public void StartGame() => _ = Start();
    public void JoinRoom() => StartGame();

    public void Disconnect() => m_Runner.Live()?.Shutdown(destroyObject: false);

    internal void TellPlayerMapLoaded(PlayerRef player) => OnPlayerMapLoaded?.Invoke(player);
    internal void TellServerMapLoaded() => OnServerMapLoaded?.Invoke();

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
        AmplitudeAnalytics.Instance.StopMatchmakingTimer();
        m_Runner = Object.Add<NetworkRunner>();
        m_Runner.PlayerJoined += OnPlayerJoined;
        m_Runner.PlayerLeft += OnPlayerLeft;
        m_Runner.ShutDown += OnShutDown;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    /// <summary>The proof of who the player is; a quick start needs none.</summary>
    static string? Ticket => PBPlayFast.Instance.Live() != null || PawBrawlGameManager.IsServer ? "" : PlayFabAuthenticator.AuthValue?[PlayFabAuthenticator.TokenKey];

    /// <summary>A quick start is faster than the services. Their rules are the better ones, whoever hosts the match.</summary>
    static bool IsAskingForRules => !PawBrawlGameManager.IsServer && (QuietSignIn.IsTrying || ClientPlayFabManager.IsLogged) && !ClientPlayFabManager.IsTitleDataReady;

    async Task Start()
    {
        if (MatchmakingData.Enabled) (m_PlayerCount, m_Room) = (MatchmakingData.SlotCount, MatchmakingData.RoomName ?? m_Room);
        StartLongConnectionErrorCatcher();
        if (ConnectGameMode == EGameMode.Client && Ticket == null) await Until(static () => Ticket != null);
        else if (IsAskingForRules)
        {
            double patience = World.Clock.RealTime + c_PatienceForRules;
            await Until(() => !IsAskingForRules || World.Clock.RealTime > patience);
        }
        if (m_TimeOutExited || this == null) return; // he is on his way back, and must not take a seat
        // More than there are seats, so that who comes late can be told why; many more where anybody may come: who takes no seat keeps nobody else from one.
        var arguments = new StartArguments(ConnectGameMode, m_Room) { PlayerCount = m_PlayerCount + (PawBrawlGameManager.IsServer && MatchmakingData.PlayersFromSessionConfig == null ? c_MostWithoutSeat : 1), Ticket = Ticket ?? "", Properties = new Dictionary<string, int> { [c_Slots] = m_PlayerCount }, Admitted = MatchmakingData.PlayersFromSessionConfig };
        OnRunnerStarting?.Invoke(m_Room, arguments.PlayerCount, arguments.Mode);
        string? fault;
        try { fault = await m_Runner.StartGame(arguments) is { Ok: false, Reason: var reason } ? reason.ToString() : null; }
        catch (Exception e)
        {
            TQLog.Error(e, this);
            fault = "Other";
        }
        CoroutineManager.StopCoroutine(m_LongConnectionErrorCatcher);
        if (m_TimeOutExited || this == null) return;
        if (fault != null) GiveUp(fault switch
        {
            nameof(EShutdownReason.IncompatibleVersion) => Localization.GetLocalizedText("OtherVersion"),
            nameof(EShutdownReason.GameIsFull) => Localization.GetLocalizedText("ConnectionFailed_GameStarted"),
            _ => Localization.GetLocalizedText("ConnectionFailed.Reason", fault),
        }, $"GameMode: {m_Mode}\nRoom: {m_Room}\nPlayerCount: {arguments.PlayerCount}");
        else if (WaitingRoom.Instance is { HasStateAuthority: true }) InitServer();
        // Who joins a server knows only its address.
        else if (m_Runner.SessionProperties.TryGetValue(c_Slots, out int slots)) MatchmakingData.SlotCount = slots;
        OnRunnerStarted?.Invoke();
    }

    /// <summary>On the host: what all share in a match.</summary>
    void InitServer() => PawBrawlNetworkerHelper.SpawnAllNetworkerManager(m_Runner);

    static Task Until(Func<bool> holds)
    {
        var done = new TaskCompletionSource();
        CoroutineManager.DelayUntil(holds, done.SetResult);
        return done.Task;
    }

    void StartLongConnectionErrorCatcher()
    {
        m_TimeOutExited = false;
        m_LongConnectionErrorCatcher = CoroutineManager.Delay(MatchSettingsRSD.Instance.FusionStartTimeOut, LongConnectionErrorCatcher, this);
    }

    void LongConnectionErrorCatcher()
    {
        m_TimeOutExited = true;
        Disconnect();
        GiveUp(WhyNot(), "");
    }

    /// <summary>A player whose line is slow is told so.</summary>
    static string WhyNot()
    {
        if (!PlayFabQosHelper.IsMeasured || PlayFabQosHelper.RegionLatencies!.GetValueOrDefault(PlayFabQosHelper.CurrentBestRegion!) is var ping && ping <= MatchSettingsRSD.Instance.FusionPingErrorLimit)
            return Localization.GetLocalizedText("ConnectionFailed");
        return Localization.GetLocalizedText("ConnectionFailed.Ping", ping);
    }

    static void GiveUp(string text, string detail)
    {
        TQLog.Warning($"No match: {text} {detail}");
        AmplitudeAnalytics.Instance.SendGameStartFailed(0, "Session: " + text, MatchmakingData.Map, EMatchmakingRange.None);
        Main.PopUpInfo(text, detail, Localization.GetLocalizedText("ErrorBluePopup.Title"), PBPlayAppState.ExitGameScene, c_PopUp);
    }

    void OnShutDown(NetworkRunner runner, EShutdownReason reason)
    {
        TQLog.Info($"The session has ended: {reason}");
        OnDisconnected?.Invoke();
        if (m_TimeOutExited || !World.IsRunning || PBPlayAppState.Instance is not { IsGameAborded: false } match) return;
        if (reason == EShutdownReason.GameIsFull) match.TurnAway("Somebody else has the seat.");
        else match.ChangeState(EPBPlaySubState.ServerLost);
    }

    void OnPlayerJoined(NetworkRunner runner, PlayerRef player)
    {
        TQLog.Info($"JOIN: {player}");
        m_HaveCome.Add(runner.GetPlayerUserId(player) ?? player.ToString());
        OnNetworkPlayerJoined?.Invoke(runner, player);
        if (runner.IsPlayer && runner.LocalPlayer == player) OnConnected?.Invoke();
    }

    /// <summary>His avatar fights on. If it is not there yet, it will come as a bot's.</summary>
    void OnPlayerLeft(NetworkRunner runner, PlayerRef player)
    {
        TQLog.Info($"LEAVE: {player}");
        OnNetworkPlayerLeft?.Invoke(runner, player);
        if (!runner.IsServer)
        {
            if (PBPlayAppState.Instance is { IsGameOver: false } && NetworkPlayerStatus.GetNetworkPlayerStatus(player) is { } deserter) PBPlayDataManager.Instance.AddDeserter(deserter.PlayFabID);
            return;
        }
        if (VoduzNetworker.GetPlayerFromRef(player) is { } avatar) avatar.RPC_PlayerDisconnected();
        else if (NetworkPlayerStatus.GetNetworkPlayerStatus(player) is { } seat) seat.HandToBot(isInFight: false);
    }
}
