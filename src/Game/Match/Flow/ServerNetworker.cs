using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Stage;
using PawBrawl.Netplay;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Match.Flow;

/// <summary>The match itself, which belongs to no player: what all must agree on, and how they begin together.</summary>
public sealed partial class ServerNetworker : TQNetworker
{
    const int c_PingSamples = 31;

    readonly HashSet<PlayerRef> m_InPreparationState = [], m_ReadyPlayers = [];
    bool m_AllReady;
    int m_PingCumul, m_PingCumulCount;

    /// <summary>On the host: avatars can be made.</summary>
    public event Action? OnAllPlayerInPreparationState;

    /// <summary>On every peer: everybody sees all avatars, the fight begins.</summary>
    public event Action? OnAllPlayerReady;

    public static event Action<int>? OnChangedBotCountEvt;

    /// <summary>None before the first match; ask <c>Live()</c>.</summary>
    public static ServerNetworker? Instance { get; private set; }

    /// <summary>The rewards are known, everybody goes to the end of the game.</summary>
    [Networked(Changed = nameof(RefreshMVPClientReady))] public partial bool IsMVPClientReady { get; set; }
    [Networked] public partial EPawBrawlMap Map { get; set; }
    [Networked(Changed = nameof(OnChangedServerMapLoaded))] public partial bool IsServerMapLoaded { get; set; }
    [Networked(Cap = 64, Changed = nameof(RefreshGameRules))] public partial string GameRulesHashCode { get; private set; }
    [Networked(Changed = nameof(OnChangedBotCount))] public partial int BotCount { get; set; }
    [Networked] public partial EArenaGameMode ArenaGameMode { get; private set; }
    [Networked] public partial bool GameStarted { get; set; }

    /// <summary>Known once the match is settled.</summary>
    [Networked] public partial EPawBrawlTeam WinningTeam { get; set; }

    [Rpc(ENetworkRole.All, ENetworkRole.StateAuthority)] public partial void RPC_PlayerInPreparationState();
    [Rpc(ENetworkRole.All, ENetworkRole.StateAuthority)] public partial void RPC_PlayerReady();
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_InformServerMaploaded();
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_OnAllPlayerReady();
    [Rpc(ENetworkRole.Proxies, ENetworkRole.StateAuthority)] public partial void RPC_InformPlayerMapLoaded();

    /// <summary>Players whom the host waits for: those with a seat, and of these the punctual ones if there are any.</summary>
    List<PlayerRef> AwaitedPlayers
    {
        get
        {
            var seats = SeatedPlayers;
            var punctual = seats.FindAll(static seat => !seat.IsLate);
            return [.. (punctual.Count > 0 ? punctual : seats).Select(static seat => seat.Player)];
        }
    }

    List<NetworkPlayerStatus> SeatedPlayers => [.. Runner!.ActivePlayers.Select(NetworkPlayerStatus.GetNetworkPlayerStatus).OfType<NetworkPlayerStatus>()];

    /// <summary>Milliseconds to the host and back, over the last 31 frames; 0 at the host itself.</summary>
    public int Ping { get; private set; }

    public static EArenaGameMode GetGameMode()
    {
        if (Instance.Live() is { InNetworkPipeline: true } match) return match.ArenaGameMode;
        TQLog.Error("ServerNetworker instance is null, can't get game mode, returning TeamVersus");
        return EArenaGameMode.TeamVersus;
    }

    /// <summary>For the host: nobody who came to play sees the avatars yet, punctual or not, so there is nobody to begin for.</summary>
    public bool IsEarlyForAll => SeatedPlayers.Count > 0 && !IsAnybodyThere(seesAvatars: true);

    /// <summary>For the host: one of the players is in the preparation, or sees the avatars.</summary>
    public bool IsAnybodyThere(bool seesAvatars) => SeatedPlayers.Exists(seat => (seesAvatars ? m_ReadyPlayers : m_InPreparationState).Contains(seat.Player));

    /// <summary>For the host: <see cref="OnAllPlayerReady"/> is still to come.</summary>
    public bool IsPreparing => !m_AllReady;

    /// <summary>For the host, when those who are still not there have been waited for long enough. False when it sees no avatars itself.</summary>
    /// <param name="areLate">They had all the time that a slow machine may need.</param>
    public bool BeginWithoutTheSlow(bool areLate)
    {
        if (!m_ReadyPlayers.Contains(Runner!.LocalPlayer)) return false;
        foreach (var slow in AwaitedPlayers.Where(player => areLate && !m_ReadyPlayers.Contains(player))) NetworkPlayerStatus.GetNetworkPlayerStatus(slow)!.IsLate = true;
        Begin();
        return true;
    }

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        Instance = this;
        PawBrawlNetworkerHelper.TellServerNetworkerSpawned();
        PawBrawlGameManager.OnMapLoaded += InformMapLoaded;
    }

    protected override void SpawnedRemote()
    {
        base.SpawnedRemote();
        BotCount = PawBrawlGameManager.Instance is { BotCount: >= 1 and var bots } ? bots : MatchmakingData.BotCount;
        ArenaGameMode = ChooseGameMode();
        int players = WaitingRoom.WaitingPlayerCount;
        // Friends who have ordered a server are not there yet.
        if (!Runner!.IsPlayer && !MatchmakingData.Public && !MatchmakingData.IsSoloDedicated) players = Math.Max(players, MatchmakingData.SlotCount);
        if (GameRules.SelectGameRule(Map, ArenaGameMode, players) is { } hash) GameRulesHashCode = hash;
        Runner!.PlayerLeft += OnPlayerLeft;
    }

    protected override void DespawnedCommon()
    {
        base.DespawnedCommon();
        PawBrawlGameManager.OnMapLoaded -= InformMapLoaded;
    }

    protected override void DespawnedRemote()
    {
        base.DespawnedRemote();
        if (Runner is { } runner) runner.PlayerLeft -= OnPlayerLeft;
    }

    protected override void UpdateCommon()
    {
        base.UpdateCommon();
        if (HasStateAuthority) return;
        m_PingCumul += (int)Math.Round(Runner!.GetPlayerRtt(Runner.LocalPlayer) * 1000);
        if (++m_PingCumulCount < c_PingSamples) return;
        Ping = m_PingCumul / m_PingCumulCount;
        (m_PingCumul, m_PingCumulCount) = (0, 0);
    }

    static EArenaGameMode ChooseGameMode()
    {
        if (PBPlayFast.Instance.Live() is { } quick) return quick.GameMode;
        if (PBFTUEManager.IsFirstGameVSBot) return EArenaGameMode.FreeForAll;
        if (ServerSettings.ForcedGameMode != EArenaGameMode.None) return ServerSettings.ForcedGameMode;
        if (BaseSceneManager.StandaloneScene && PawBrawlGameManager.StandaloneGameMode != EArenaGameMode.None) return PawBrawlGameManager.StandaloneGameMode;
        return Lehmer.Range(0, 2) == 0 ? EArenaGameMode.TeamVersus : EArenaGameMode.FreeForAll;
    }

    void InformMapLoaded()
    {
        if (!HasStateAuthority) RPC_InformPlayerMapLoaded();
        else if (Runner!.IsPlayer) PawBrawlRunner.Instance.Live()?.TellPlayerMapLoaded(Runner.LocalPlayer);
    }

    /// <summary>Everybody keeps what he saw of the match for the screens that follow it.</summary>
    public void KeepResults()
    {
        GlobalScoreManager.Instance.Live()?.Settle(WinningTeam);
        PBPlayDataManager.Instance.SaveData();
    }

    void RefreshGameRules() => GameRules.SetCurrentGameRules(GameRulesHashCode);
    void OnChangedBotCount() => OnChangedBotCountEvt?.Invoke(BotCount);

    /// <summary>The host has done so already, and leaves by itself.</summary>
    void RefreshMVPClientReady()
    {
        if (!IsMVPClientReady || HasStateAuthority) return;
        KeepResults();
        PawBrawlGameManager.Instance.Live()?.ChangeScene(EGameScene.PBEndGame);
    }

    /// <summary>Nobody waits for him any more.</summary>
    void OnPlayerLeft(NetworkRunner runner, PlayerRef player)
    {
        CheckPreparation();
        CheckReady();
    }

    void CheckPreparation()
    {
        if (m_InPreparationState.Contains(Runner!.LocalPlayer) && AwaitedPlayers.TrueForAll(m_InPreparationState.Contains)) OnAllPlayerInPreparationState?.Invoke();
    }

    void CheckReady()
    {
        if (m_ReadyPlayers.Contains(Runner!.LocalPlayer) && AwaitedPlayers.TrueForAll(m_ReadyPlayers.Contains)) Begin();
    }

    void Begin()
    {
        if (m_AllReady) return;
        m_AllReady = true;
        RPC_OnAllPlayerReady();
    }

    /// <summary>Who calls twice counts once; a dedicated server calls as nobody.</summary>
    void ReceivePlayerInPreparationState(RpcInfo info)
    {
        m_InPreparationState.Add(info.Source);
        CheckPreparation();
    }

    void ReceivePlayerReady(RpcInfo info)
    {
        m_ReadyPlayers.Add(info.Source);
        CheckReady();
    }

    /// <summary>Who joined in the moment of the call was not yet among those who are called.</summary>
    void OnChangedServerMapLoaded()
    {
        if (IsServerMapLoaded) ReceiveInformServerMaploaded();
    }

    static void ReceiveInformServerMaploaded() => PawBrawlRunner.Instance.Live()?.TellServerMapLoaded();
    void ReceiveOnAllPlayerReady() => OnAllPlayerReady?.Invoke();
    static void ReceiveInformPlayerMapLoaded(RpcInfo info) => PawBrawlRunner.Instance.Live()?.TellPlayerMapLoaded(info.Source);
}
