using System.Numerics;
using PawBrawl.Game.Tests.Online;
using PawBrawl.Match.Bots;
using PawBrawl.Match.Hosting;
using PawBrawl.Match.Seats;
using PawBrawl.Netplay;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Game.Tests.Match;

public sealed class ServerOnCallTests
{
    /// <param name="sides">Whose side each player is on; none in a room of friends who fight each other.</param>
    [Theory]
    [InlineData(4, "0011", 4)]      // two friends against two others need no bots
    [InlineData(3, "001", 4)]
    [InlineData(4, "0001", 6)]
    [InlineData(2, "00", 4)]        // a party that met nobody
    [InlineData(3, "000", 6)]
    [InlineData(4, null, 6)]
    [InlineData(2, null, 4)]
    public void A_match_is_as_large_as_its_larger_side_needs(int players, string? sides, int seats) =>
        Assert.Equal(seats, ServerOnCall.CountSlots(players, sides?.Select(static side => new MatchmakingPlayer("", side.ToString())).ToList()));

    /// <summary>Otherwise the next press of Play takes a whole start of a server.</summary>
    [Fact]
    public void The_services_hear_of_each_player_who_leaves_the_fight_and_of_the_last_one_too()
    {
        using var services = new FakeServices();
        using var arena = new ArenaGame(isServer: true);
        ServerSettings.PrepareForCookies();
        MatchmakingData.RoomName = "session@1";
        string[] names = ["Ada", "Ben"];
        var players = names.Select((name, i) =>
        {
            var avatar = arena.AddEnemy(new Vector3(5 * i, 0, 0));
            NetworkPlayerStatus.SpawnPlayerStatus(arena.Match.Runner, new PlayerRef(avatar.GetPlayerRef()))!.PlayFabID = name;
            return avatar;
        }).ToList();
        for (int gone = 1; gone <= players.Count; gone++)
        {
            players[gone - 1].ReplaceAsBot();
            arena.Until(() => services.Asked("BeginMatch").Length == gone);
        }
        Assert.Equal(["session: Ben", "session: "], services.Asked("BeginMatch").Select(static told => $"{told["session"]}: {string.Join(' ', told["players"]!)}"));
        arena.TakeErrors(); // this floor has no places for bots
    }
}
