using System.Net;
using System.Net.Sockets;
using System.Numerics;
using PawBrawl.Backend.Client;
using PawBrawl.Data.Creatures;
using PawBrawl.Game.Tests.Online;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Match.Seats;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Game.Tests.Match;

/// <summary>What a seat has to show at the end of a match.</summary>
public sealed class SeatResultTests : IDisposable
{
    readonly ArenaGame m_Arena = new();
    readonly NetworkPlayerStatus m_Seat;

    public SeatResultTests() => m_Seat = Sit(m_Arena.Match.Runner.LocalPlayer);

    public void Dispose() => m_Arena.Dispose();

    NetworkPlayerStatus Sit(Netplay.PlayerRef player)
    {
        var seat = NetworkPlayerStatus.SpawnPlayerStatus(m_Arena.Match.Runner, player, static status => status.Team = EPawBrawlTeam.Red)!;
        m_Arena.Frames(3);
        return seat;
    }

    [Fact]
    public void While_the_services_keep_silent_it_is_known_who_sits_there_and_beside_whom()
    {
        using var silent = new TcpListener(IPAddress.Loopback, 0);
        silent.Start();
        ServiceAddress.Own = Task.FromResult(new Uri($"http://{silent.LocalEndpoint}"));
        (MatchmakingData.Players, MatchmakingData.PlayersFromSessionConfig) = ([new("Ben's", TeamId: "0"), new("Ada's", TeamId: "1")], ["Ben", "Ada"]);
        try
        {
            var seat = NetworkPlayerStatus.SpawnPlayerStatus(m_Arena.Match.Runner, m_Arena.Match.Runner.LocalPlayer)!;
            seat.RPC_Status("Ada", "another's", "");
            m_Arena.Until(() => seat.IsFilled, 20);
            Assert.Equal(("Ada", EPawBrawlTeam.Blue), (seat.PlayFabID, seat.Team));
        }
        finally { (ServiceAddress.Own, MatchmakingData.Players, MatchmakingData.PlayersFromSessionConfig) = (null, null, null); }
        m_Arena.TakeErrors(); // no match host
    }

    [Fact]
    public void Whose_loadout_comes_after_the_fight_began_has_his_own_name_all_the_same()
    {
        using var services = new FakeServices();
        services.Answer("GetAccountInfo", """{"accountInfo":{"displayName":"Ada"} }""");
        services.Hold("GetAccountInfo");
        m_Seat.RPC_Status("Ada", "Ada's", "");
        m_Arena.Until(() => m_Seat.IsFilled, 20);
        var fighter = m_Arena.AddPlayer(Vector3.Zero);
        Assert.NotEqual("Ada", fighter.ShownName);
        services.LetGo("GetAccountInfo");
        m_Arena.Until(() => fighter.ShownName == "Ada" && fighter.UnitName == "Ada");
        m_Arena.TakeErrors(); // no match host
    }

    [Fact]
    public void Lost_crystals_are_taken_from_the_units_in_turn_and_never_more_than_there_are()
    {
        m_Seat.AddCrystal(EUnitType.Avatar, 1);
        m_Seat.AddCrystal(EUnitType.Buddy2, 3);
        m_Seat.ReduceTotalCrystal(3);
        Assert.Equal((0, 1), (m_Seat.GetCrystal(EUnitType.Avatar), m_Seat.GetCrystal(EUnitType.Buddy2)));
        m_Seat.ReduceTotalCrystal(9);
        Assert.Equal(0, m_Seat.GetTotalCrystal());
    }

    [Fact]
    public void Who_has_as_much_as_the_best_of_his_team_leads_too()
    {
        var mate = Sit(new Netplay.PlayerRef(7));
        Assert.False(m_Seat.GetPlayerDatas().IsLeading);
        m_Seat.AddCrystal(EUnitType.Avatar, 5);
        mate.AddCrystal(EUnitType.Buddy1, 5);
        Assert.Equal([true, true], NetworkPlayerStatus.GetAllPlayerStatusDatas()!.Select(static player => player.IsLeading));
        mate.AddCrystal(EUnitType.Buddy1, 1);
        Assert.Equal([false, true], NetworkPlayerStatus.GetAllPlayerStatusDatas()!.Select(static player => player.IsLeading));
    }

    [Theory]
    [InlineData(EArenaGameMode.FreeForAll, 20, 50, "Rich", "2 1 2")]
    [InlineData(EArenaGameMode.FreeForAll, 50, 50, "Rich", "2 1 3")]    // who has as much as the winner has not won
    [InlineData(EArenaGameMode.TeamVersus, 20, 50, "Best", "2 1 2")]
    public void The_winner_stands_on_the_stage_and_in_a_match_of_teams_whoever_did_most(EArenaGameMode mode, int red, int blue, string star, string places)
    {
        for (int player = 7; player < 9; player++) Sit(new Netplay.PlayerRef(player));
        var players = NetworkPlayerStatus.GetAllPlayerStatusDatas()!;
        (players[1].PlayerName, players[1].Team, players[1].IsInLeadingTeam) = ("Rich", EPawBrawlTeam.Blue, true);
        (players[2].PlayerName, players[2].Team, players[2].IsMVP) = ("Best", EPawBrawlTeam.Green, true);
        players[1].VoduzStats.PTrackerStats[EPTStat.TotalScore] = 900;
        var match = PBPlayDataManager.Instance;
        match.Keep(mode, players, new Dictionary<EPawBrawlTeam, int> { [EPawBrawlTeam.Red] = red, [EPawBrawlTeam.Blue] = blue, [EPawBrawlTeam.Green] = 20 }, EPawBrawlTeam.Blue);
        Assert.Equal((star, places), (match.GetStar()!.PlayerName, string.Join(' ', players.Select(match.GetPlace))));
    }

    [Fact]
    public void What_the_avatar_did_is_in_the_result_and_the_best_is_named()
    {
        var avatar = m_Arena.AddPlayer(Vector3.Zero);
        avatar.InitializePerformanceTracker();
        avatar.PerformanceTracker!.Add(EPTStat.Heal, 12.9f, reportToVoduzMaster: false);
        // Whoever steered it: its bonus stays too.
        avatar.PerformanceTracker.Add(EPTStat.DurationAFK, 180, reportToVoduzMaster: false);
        NetworkPlayerStatus.SaveAllPerformanceTrackers();
        var result = m_Seat.GetPlayerDatas();
        Assert.Equal((true, true, 12, 6, 0), (result.IsMVP, result.IsMainPlayer, result.VoduzStats.PTrackerStats[EPTStat.Heal],
            result.VoduzStats.PTrackerStats[EPTStat.TotalScore], result.VoduzStats.PTrackerStats[EPTStat.Kills]));
    }
}
