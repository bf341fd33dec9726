using Newtonsoft.Json.Linq;
using PawBrawl.Match.Rules;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Game.Tests.Match;

public sealed class GameRuleTests
{
    /// <summary>The first that fits; the built-in ones come last.</summary>
    [Theory]
    [InlineData(EPawBrawlMap.LD02, EArenaGameMode.FreeForAll, 2, "Duel")]
    [InlineData(EPawBrawlMap.LD02, EArenaGameMode.FreeForAll, 3, "FFA")]
    [InlineData(EPawBrawlMap.LD04, EArenaGameMode.FreeForAll, 6, "Ponds")]
    [InlineData(EPawBrawlMap.LD04, EArenaGameMode.TeamVersus, 2, "Ponds")]
    [InlineData(EPawBrawlMap.LD02, EArenaGameMode.TeamVersus, 2, "TeamVS")]
    public void A_match_has_the_rules_for_its_map_mode_and_players(EPawBrawlMap map, EArenaGameMode mode, int players, string name)
    {
        using var game = new TestGame();
        GameRules.ServerTable = JArray.Parse("""
            [{"Name":"First lesson","TargetMode":{"IsFTUEVsBot":true}}, {"Name":"Ponds","TargetMode":{"Map":1}}, {"Name":"Duel","TargetMode":{"Mode":0,"MaxPlayers":2}}]
            """);
        Assert.Equal(name, GameRules.GetGameRule(map, mode, players)?.Name);
    }
}
