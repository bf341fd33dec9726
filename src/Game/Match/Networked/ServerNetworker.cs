using PawBrawl.App.Flow;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Tools;
using PawBrawl.Netplay;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Match.Networked;

/// <summary>The match itself, which belongs to no player: what all must agree on, and how they begin together.</summary>
public sealed partial class ServerNetworker : TQNetworker
{
    readonly HashSet<PlayerRef> m_InPreparationState = [], m_ReadyPlayers = [];
    bool m_AllReady;

    /// <summary>On the host: avatars can be made.</summary>
    public event Action? OnAllPlayerInPreparationState;

    /// <summary>On every peer: everybody sees all avatars, the fight begins.</summary>
    public event Action? OnAllPlayerReady;

    /// <summary>None before the first match; ask <c>Live()</c>.</summary>
    public static ServerNetworker? Instance { get; private set; }

    [Networked] public partial EPawBrawlMap Map { get; set; }
    [Networked] public partial bool IsServerMapLoaded { get; set; }
    [Networked(Cap = 256, Changed = nameof(RefreshGameRules))] public partial string GameRulesHashCode { get; private set; }
    [Networked] public partial int BotCount { get; set; }
    [Networked] public partial EArenaGameMode ArenaGameMode { get; private set; }
    [Networked] public partial bool GameStarted { get; set; }

    [Rpc(ENetworkRole.All, ENetworkRole.StateAuthority)] public partial void RPC_PlayerInPreparationState();
    [Rpc(ENetworkRole.All, ENetworkRole.StateAuthority)] public partial void RPC_PlayerReady();
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_InformServerMaploaded();
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_OnAllPlayerReady();
    [Rpc(ENetworkRole.Proxies, ENetworkRole.StateAuthority)] public partial void RPC_InformPlayerMapLoaded();

    public static EArenaGameMode GetGameMode() => Instance.Live() is { } match ? match.ArenaGameMode : EArenaGameMode.TeamVersus;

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
        BotCount = MatchmakingData.BotCount;
        ArenaGameMode = PBPlayFast.Instance.Live() is { } quick ? quick.GameMode
            : PBFTUEManager.IsFirstGameVSBot ? EArenaGameMode.FreeForAll
            : Lehmer.Range(0, 2) == 0 ? EArenaGameMode.TeamVersus : EArenaGameMode.FreeForAll;
        if (GameRules.SelectGameRule(Map, ArenaGameMode, WaitingRoom.WaitingPlayerCount) is { } hash) GameRulesHashCode = hash;
    }

    protected override void DespawnedCommon()
    {
        base.DespawnedCommon();
        PawBrawlGameManager.OnMapLoaded -= InformMapLoaded;
    }

    void InformMapLoaded()
    {
        if (!HasStateAuthority) RPC_InformPlayerMapLoaded();
        else if (Runner!.IsPlayer) PawBrawlRunner.Instance.Live()?.TellPlayerMapLoaded(Runner.LocalPlayer);
    }

    void RefreshGameRules() => GameRules.SetCurrentGameRules(GameRulesHashCode);

    /// <summary>Who calls twice counts once; a server without a player only looks whether all are there.</summary>
    void ReceivePlayerInPreparationState(RpcInfo info)
    {
        m_InPreparationState.Add(info.Source);
        if (Runner!.ActivePlayers.All(m_InPreparationState.Contains)) OnAllPlayerInPreparationState?.Invoke();
    }

    void ReceivePlayerReady(RpcInfo info)
    {
        m_ReadyPlayers.Add(info.Source);
        if (m_AllReady || !Runner!.ActivePlayers.All(m_ReadyPlayers.Contains)) return;
        m_AllReady = true;
        RPC_OnAllPlayerReady();
    }

    static void ReceiveInformServerMaploaded() => PawBrawlRunner.Instance.Live()?.TellServerMapLoaded();
    void ReceiveOnAllPlayerReady() => OnAllPlayerReady?.Invoke();
    static void ReceiveInformPlayerMapLoaded(RpcInfo info) => PawBrawlRunner.Instance.Live()?.TellPlayerMapLoaded(info.Source);
}
