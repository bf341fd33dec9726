using PawBrawl.Match.Flow;
using PawBrawl.Netplay;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Match.Networked;

/// <summary>Who has come before a match, and whether it may begin. It stands in the arena's scene.</summary>
public sealed partial class WaitingRoom : TQNetworker
{
    /// <summary>On every peer: every seat is taken, the match can be prepared.</summary>
    public static event Action? OnAllBotsReady;

    public static WaitingRoom? Instance { get; private set; }

    /// <summary>Seats that are taken, those of bots included.</summary>
    [Networked] public partial int PlayerCount { get; set; }
    [Networked] public partial int BotCount { get; set; }
    [Networked] public partial bool GameStarted { get; set; }
    [Networked(Changed = nameof(OnChangedAllBotsReady))] public partial bool AreAllBotsReady { get; set; }

    [Rpc(ENetworkRole.All, ENetworkRole.StateAuthority)] public partial void RPC_SwitchReady(PlayerRef player);

    /// <summary>Seats that the room waits for, those of bots included.</summary>
    public static int WaitingPlayerCount =>
        MatchmakingData.SlotCount > 0 ? MatchmakingData.SlotCount : (PawBrawlRunner.Instance.Live()?.ConnectedPlayerCount ?? 0) + MatchmakingData.BotCount;

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        Instance = this;
    }

    protected override void DespawnedCommon()
    {
        base.DespawnedCommon();
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    void OnChangedAllBotsReady()
    {
        if (AreAllBotsReady) OnAllBotsReady?.Invoke();
    }

    /// <summary>Nobody switches another player.</summary>
    static void ReceiveSwitchReady(PlayerRef player, RpcInfo info)
    {
        if (info.Source == player && NetworkPlayerStatus.GetNetworkPlayerStatus(player) is { } seat) seat.IsReady = !seat.IsReady;
    }
}
