using PawBrawl.Match.Networked;
using PawBrawl.Netplay;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Match.Flow;

/// <summary>The host gives everybody whose map is loaded a seat, and the last seats to bots.</summary>
[StateOf<PBPlayAppState>]
public sealed class WaitingRoomMenuState() : PBPlaySubState(EPBPlaySubState.WaitingRoom)
{
    const int c_FirstBot = 100;

    public override void Enter()
    {
        base.Enter();
        if (WaitingRoom.Instance is not { HasStateAuthority: true } || ServerNetworker.Instance.Live() is not { } match || PawBrawlRunner.Instance.Live() is not { } runner) return;
        runner.OnPlayerMapLoaded += TakeSeat;
        if (match.Runner!.IsPlayer) TakeSeat(match.Runner.LocalPlayer);
        match.IsServerMapLoaded = true;
        match.RPC_InformServerMaploaded();
    }

    public override void Exit()
    {
        base.Exit();
        if (PawBrawlRunner.Instance.Live() is { } runner) runner.OnPlayerMapLoaded -= TakeSeat;
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        if (WaitingRoom.Instance.Live() is not { InNetworkPipeline: true } room) return;
        if (room.HasStateAuthority && !room.AreAllBotsReady && room.PlayerCount >= WaitingRoom.WaitingPlayerCount - MatchmakingData.BotCount) AddBots(room);
        if (room.AreAllBotsReady) Match.ChangeState(EPBPlaySubState.PreparationState);
    }

    static void TakeSeat(PlayerRef player)
    {
        var room = WaitingRoom.Instance!;
        if (NetworkPlayerStatus.GetNetworkPlayerStatus(player) != null || NetworkPlayerStatus.SpawnPlayerStatus(room.Runner!, player) == null) return;
        room.PlayerCount++;
    }

    static void AddBots(WaitingRoom room)
    {
        for (; room.BotCount < MatchmakingData.BotCount; room.BotCount++)
        {
            NetworkPlayerStatus.SpawnPlayerStatus(room.Runner!, new PlayerRef(c_FirstBot + room.PlayerCount), seat => seat.IsBot = true);
            room.PlayerCount++;
        }
        room.AreAllBotsReady = true;
    }
}
