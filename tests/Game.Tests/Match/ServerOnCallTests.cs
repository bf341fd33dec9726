using PawBrawl.Match.Hosting;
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
}
