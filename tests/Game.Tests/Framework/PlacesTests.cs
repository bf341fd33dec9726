/*
 * Checks how Places.Fill puts arguments into numbered places and picks the word form that fits a
 * number in the given language.
 */
using System.Globalization;
using PawBrawl.Texts;

namespace PawBrawl.Game.Tests.Framework;

public sealed class PlacesTests
{
    /// <summary>
    /// French uses the singular for 0 as well, and Russian returns to its first form at 21.
    /// </summary>
    [Theory]
    [InlineData("English", "Play {0} {0:match|matches}", "Play 1 match|Play 2 matches|Play 5 matches|Play 21 matches|Play 0 matches")]
    [InlineData("French", "{0} {0:match|matchs}", "1 match|2 matchs|5 matchs|21 matchs|0 match")]
    [InlineData("Russian", "{0} {0:матч|матча|матчей}", "1 матч|2 матча|5 матчей|21 матч|0 матчей")]
    [InlineData("Japanese", "{0}試合", "1試合|2試合|5試合|21試合|0試合")]
    public void Words_take_the_form_that_goes_with_their_number(string language, string text, string said) =>
        Assert.Equal(said, string.Join('|', ((int[])[1, 2, 5, 21, 0]).Select(n => Places.Fill(text, language, CultureInfo.InvariantCulture, n))));

    /// <summary>
    /// Inserted text is not searched again, so the "{1}" given as an argument survives, as does
    /// {3}, which has no argument.
    /// </summary>
    [Fact]
    public void Whatever_stands_in_a_place_is_taken_as_it_is_and_places_of_others_stay() =>
        Assert.Equal("1,200 steps for {1} asks {Enemy}, 1,234.5 {3}", Places.Fill("{2} {2:step|steps} for {0} asks {Enemy}, {1:n1} {3}", "English", CultureInfo.InvariantCulture, "{1}", 1234.5, "1,200"));
}
