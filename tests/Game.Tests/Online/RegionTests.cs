/*
 * Checks PlayfabRegionMapper in both directions: from a place to its Photon region and on to one
 * character, and from that character back to the region.
 */
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Game.Tests.Online;

/// <summary>The first character of a party's code.</summary>
public sealed class RegionTests
{
    [Theory]
    [InlineData("WestUs2", "usw", '9')]
    [InlineData("NorthEurope", "eu", '6')]
    [InlineData("KoreaCentral", "kr", '8')]
    [InlineData("Atlantis", "", 'z')]
    public void A_region_is_found_again_by_its_character(string place, string region, char character)
    {
        using var game = new TestGame();
        Assert.Equal((region, character), (PlayfabRegionMapper.ToPhotonRegion(place), PlayfabRegionMapper.GetEncodedPhotonRegionCharacter(region)));
        // An unknown place has an empty region and still gets a character, z. Read back, it gives
        // null, and errors are logged along the way.
        Assert.Equal(region.Length > 0 ? region : null, PlayfabRegionMapper.GetPhotonRegionFromEncodedCharacter(character));
        Assert.Equal(region.Length == 0, game.TakeErrors().Count > 0);
    }

    [Theory]
    [InlineData('1')]
    [InlineData('A')]
    public void Other_characters_are_no_regions(char character)
    {
        using var game = new TestGame();
        Assert.Null(PlayfabRegionMapper.GetPhotonRegionFromEncodedCharacter(character));
        Assert.Single(game.TakeErrors());
    }
}
