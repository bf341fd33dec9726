using PawBrawl.App.Boot;
using PawBrawl.Match.Networked;
using PawBrawl.Match.Tools;
using PawBrawl.Netplay;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Match.Flow;

/// <summary>Starts the session of a match and tells what happens to it.</summary>
public sealed class PawBrawlRunner : TQBehaviour
{
    [Setting] EGameMode m_Mode = EGameMode.Shared;
    [Setting] int m_PlayerCount = 4;
    [Setting] string m_Room = "Test";

    NetworkRunner m_Runner = null!;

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

    public void StartGame() => _ = Start();
    public void JoinRoom() => StartGame();

    public void Disconnect() => m_Runner.Live()?.Shutdown(destroyObject: false);

    internal void TellPlayerMapLoaded(PlayerRef player) => OnPlayerMapLoaded?.Invoke(player);
    internal void TellServerMapLoaded() => OnServerMapLoaded?.Invoke();

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
        m_Runner = Object.Add<NetworkRunner>();
        m_Runner.PlayerJoined += OnPlayerJoined;
        m_Runner.PlayerLeft += OnPlayerLeft;
        m_Runner.ShutDown += (_, reason) =>
        {
            TQLog.Info($"The session has ended: {reason}");
            OnDisconnected?.Invoke();
        };
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    async Task Start()
    {
        if (MatchmakingData.Enabled) (m_PlayerCount, m_Room) = (MatchmakingData.SlotCount, MatchmakingData.RoomName ?? m_Room);
        var result = await m_Runner.StartGame(new StartArguments(ConnectGameMode, m_Room) { PlayerCount = m_PlayerCount + 1 });
        if (!result.Ok) Main.PopUpInfo($"Server connection error: {result.Reason}", $"GameMode: {m_Mode}\nRoom: {m_Room}", "Error", PBPlayAppState.ExitGameScene);
        else if (WaitingRoom.Instance is { HasStateAuthority: true }) PawBrawlNetworkerHelper.SpawnAllNetworkerManager(m_Runner);
        OnRunnerStarted?.Invoke();
    }

    void OnPlayerJoined(NetworkRunner runner, PlayerRef player)
    {
        TQLog.Info($"JOIN: {player}");
        OnNetworkPlayerJoined?.Invoke(runner, player);
        if (runner.IsPlayer && runner.LocalPlayer == player) OnConnected?.Invoke();
    }

    /// <summary>His avatar fights on.</summary>
    void OnPlayerLeft(NetworkRunner runner, PlayerRef player)
    {
        TQLog.Info($"LEAVE: {player}");
        if (runner.IsServer && VoduzNetworker.GetPlayerFromRef(player) is { } avatar) avatar.RPC_PlayerDisconnected();
        OnNetworkPlayerLeft?.Invoke(runner, player);
    }
}
