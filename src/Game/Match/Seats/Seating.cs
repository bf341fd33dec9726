using PawBrawl.Match.Flow;
using PawBrawl.Match.Hosting;
using PawBrawl.Netplay;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Match.Seats;

/// <summary>Who gets a seat before a match, and when all are ready. The host decides; bots take the last seats.</summary>
public static class Seating
{
    const int c_SmallMatch = 4, c_BigMatch = 6;

    extension(PBServerGameManager)
    {
        /// <summary>Players of a small match.</summary>
        public static int SmallMatchSlotCount => c_SmallMatch;

        /// <summary>Players of a big match.</summary>
        public static int BigMatchSlotCount => c_BigMatch;
    }

    public static bool IsSinglePlayer => MatchmakingData.SlotCount == 1;

    public static bool IsAnybodyReady => NetworkPlayerStatus.GetAllNetworkPlayerStatus().Any(static seat => seat is { IsBot: false, IsReady: true });

    /// <summary>On a server that was started for its players: all have come, or have had their time for it.</summary>
    public static bool IsNobodyOnHisWay => PawBrawlRunner.Instance!.HaveAllCome || WaitingRoom.Instance!.IsLate;

    /// <summary>Nobody gets a second seat, nor one in a match that is full or has begun.</summary>
    public static void TakeSeat(PlayerRef player)
    {
        var room = WaitingRoom.Instance!;
        if (player.IsNone || room.GameStarted || !room.HasFreeSeat || NetworkPlayerStatus.GetNetworkPlayerStatus(player) != null) return;
        if (room.BotCount == 0) CreateBots(PawBrawlGameManager.Instance!.BotCount);
        if (NetworkPlayerStatus.SpawnPlayerStatus(room.Runner!, player) is not { } seat) return;
        room.PlayerCount++;
        seat.OnChangedIsReadyEvt += OnPlayerIsReady;
    }

    /// <summary>To an open match anybody may come, and one person may be many of them: who comes from elsewhere gets the last seat of a crowd.</summary>
    public static void MakeRoom(NetworkRunner runner, PlayerRef newcomer)
    {
        var room = WaitingRoom.Instance!;
        if (MatchmakingData.PlayersFromSessionConfig != null || room.GameStarted || room.HasFreeSeat) return;
        var seated = NetworkPlayerStatus.GetAllNetworkPlayerStatus().Where(static seat => !seat.IsBot).Select(static seat => seat.Player).ToList();
        if (LastOfCrowd(seated.Select(runner.GetPlayerAddress), runner.GetPlayerAddress(newcomer)) is >= 0 and var last) runner.Disconnect(seated[last], EShutdownReason.GameIsFull);
    }

    /// <param name="seated">From where those who have a seat have come.</param>
    /// <returns>-1 when the newcomer's household would then have as many seats as any other, or more.</returns>
    public static int LastOfCrowd<T>(IEnumerable<T> seated, T newcomer)
    {
        var homes = seated.ToList();
        int most = homes.Select(Count).DefaultIfEmpty().Max();
        return most > Count(newcomer) + 1 ? homes.FindLastIndex(home => Count(home) == most) : -1;

        int Count(T from) => homes.Count(home => Equals(home, from));
    }

    /// <summary>Nothing happens once the match has begun: his avatar fights for him.</summary>
    public static void FreeSeat(PlayerRef player)
    {
        var room = WaitingRoom.Instance!;
        if (!room.HasStateAuthority || room.GameStarted || NetworkPlayerStatus.GetNetworkPlayerStatus(player) is not { } seat) return;
        seat.Despawn();
        room.PlayerCount--;
        if (NetworkPlayerStatus.GetAllNetworkPlayerStatus().All(other => other.IsBot || other == seat)) room.WaitAnew();
        else if (IsAllPlayerReady()) room.StartReadyCountDown();
    }

    /// <summary>Nobody is waited for any more.</summary>
    public static void CreateBotsForMissingPlayers()
    {
        var room = WaitingRoom.Instance!;
        var manager = PawBrawlGameManager.Instance!;
        manager.InitBotsMissingPlayers();
        NetworkPlayerStatus.SuitBots();
        CreateBots(manager.BotCount - room.BotCount);
        room.AreAllBotsReady = true;
    }

    public static bool IsAllPlayerReady()
    {
        int ready = NetworkPlayerStatus.GetAllNetworkPlayerStatus().Count(static seat => seat.IsReady);
        var (runner, room) = (PawBrawlRunner.Instance!, WaitingRoom.Instance!);
        bool areAllHereReady = runner.ConnectedPlayerCount == ready - room.BotCount;
        // Nobody else can come to a server that was started for its players.
        if (MatchmakingData.PlayersFromSessionConfig != null) return areAllHereReady && runner.ConnectedPlayerCount > 0 && IsNobodyOnHisWay;
        return MatchmakingData.Public && !IsSinglePlayer ? ready == MatchmakingData.SlotCount : areAllHereReady;
    }

    extension(PawBrawlGameManager manager)
    {
        /// <summary>Counts the bots that take the seats on which nobody sits.</summary>
        public void InitBotsMissingPlayers()
        {
            if (!MatchmakingData.AddBotsForMissingPlayers) return;
            int players = NetworkPlayerStatus.GetAllNetworkPlayerStatus().Count(static seat => !seat.IsBot);
            int missing = MatchmakingData.SlotCount - MatchmakingData.BotCount - players;
            if (missing <= 0) return;
            TQLog.Info($"Spawning {missing} bots for missing players...");
            manager.BotCount = MatchmakingData.BotCount + missing;
            if (ServerNetworker.Instance.Live() is { } match) match.BotCount = manager.BotCount;
        }
    }

    static void OnPlayerIsReady(bool isReady)
    {
        if (IsAllPlayerReady()) WaitingRoom.Instance!.StartReadyCountDown();
    }

    static void CreateBots(int count)
    {
        var room = WaitingRoom.Instance!;
        for (int i = 0; i < count; i++)
        {
            // Never one that another bot has, also when somebody has left in between.
            int number = PlayerRef.c_FirstBot + room.PlayerCount;
            while (NetworkPlayerStatus.GetNetworkPlayerStatus(new PlayerRef(number)) != null) number++;
            NetworkPlayerStatus.SpawnPlayerStatus(room.Runner!, new PlayerRef(number), static seat =>
            {
                seat.IsBot = true;
                seat.Preset = PBPlayFast.Instance.Live()?.GetBot();
            });
            room.PlayerCount++;
            room.BotCount++;
        }
    }
}
