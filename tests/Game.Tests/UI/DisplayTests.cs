/*
 * Pins down the exact strings and numbers that the display, sorting and link helpers give. The
 * texts come from a small content set made in memory, so expected units and patterns can be read
 * off m_Content. Localization is static, and the language test changes it step by step, so its
 * lines depend on their order. The other tests are tables of input and result.
 */
using PawBrawl.Services.Platform;
using PawBrawl.UI.Layout;

namespace PawBrawl.Game.Tests.UI;

public sealed class DisplayTests : IDisposable
{
    /// <summary>
    /// French has a file without texts and German has no file at all, which gives two different
    /// ways of missing a text.
    /// </summary>
    readonly ContentGame m_Content = new(
        ("Static/Localization/English.texts", "<Texts><Text id='TimerLeftDay' text='{0}D'/><Text id='TimerLeftHour' text='{0}H'/><Text id='TimerLeftWeek' text='{0}W'/><Text id='TimerLeftTwo' text='{0} {1}'/>" +
            "<Text id='NumberUnit_1' text='k'/><Text id='NumberUnit_2' text='M'/><Text id='NumberUnit_4' text='T'/>" +
            "<Text id='DurationDays' text='{0} {0:day|days}'/><Text id='DurationHours' text='{0} Hours'/><Text id='DurationMinutes' text='{0} Min'/><Text id='DurationSeconds' text='{0} s'/></Texts>"),
        ("Static/Localization/French.texts", "<Texts/>"));

    public void Dispose() => m_Content.Dispose();

    [Fact]
    public void Numbers_follow_the_language_of_the_texts()
    {
        Localization.LoadLanguage(ESystemLanguage.English);
        Assert.Equal("1,234,567.50 2.5k", $"{DisplayHelper.DisplayWithThousandsSeparator(1234567.5, "N2")} {DisplayHelper.DisplayWithUnit(2500L)}");
        Localization.LoadLanguage(ESystemLanguage.French);
        // The comma is French, but the k can only come from the English texts, as the French file
        // is empty.
        Assert.Equal("2,5k", DisplayHelper.DisplayWithUnit(2500L));
        Localization.LoadLanguage(ESystemLanguage.German); // has no texts here, so English ones are shown
        Assert.Equal("2.5k", DisplayHelper.DisplayWithUnit(2500L));
    }

    /// <summary>
    /// 24 * 7 hours stay 7D, while 245 hours are 10 days and 5 hours and become 1W 3D, with the 5
    /// hours dropped.
    /// </summary>
    [Theory]
    [InlineData(26, "1D 2H")]
    [InlineData(24 * 7, "7D")]
    [InlineData(24 * 10 + 5, "1W 3D")]
    public void Long_times_show_their_two_largest_units(int hours, string shown) => Assert.Equal(shown, DisplayHelper.DisplayTimeSpanHighestUnit(TimeSpan.FromHours(hours)));

    /// <summary>
    /// The unit is chosen before rounding: 999,999 is below a million, so it stays in k and rounds
    /// to 1000.0k. Past T the units go on as aa and ab, which the texts don't define. Negative
    /// numbers get no unit.
    /// </summary>
    [Theory]
    [InlineData(0, "0")]
    [InlineData(999, "999")]
    [InlineData(1000, "1k")]
    [InlineData(12345, "12.3k")]
    [InlineData(999_999, "1000.0k")]
    [InlineData(2_500_000, "2.5M")]
    [InlineData(1_000_000_000_000, "1T")]
    [InlineData(1_000_000_000_000_000, "1aa")]
    [InlineData(1_000_000_000_000_000_000, "1ab")]
    [InlineData(-5000, "-5000")]
    public void Large_numbers_get_units(long value, string shown) => Assert.Equal(shown, DisplayHelper.DisplayWithUnit(value));

    /// <summary>
    /// Timer and clock cut off fractions while the casual form rounds up: 65.9 seconds give 01:05
    /// but 2 Min. The timer never turns minutes into hours, so 6005 seconds are 100:05 there and
    /// 1:40:05 on the clock.
    /// </summary>
    [Theory]
    [InlineData(65.9, "01:05", "01:05", "2 Min")]
    [InlineData(6005, "100:05", "1:40:05", "2 Hours")]
    [InlineData(93784, "1563:04", "1.02:03:04", "2 days")]
    [InlineData(86400, "1440:00", "1.00:00:00", "1 day")]
    [InlineData(0.2, "00:00", "00:00", "1 s")]
    public void Times_are_shown_in_three_ways(double seconds, string timer, string clock, string casual)
    {
        var span = TimeSpan.FromSeconds(seconds);
        Assert.Equal((timer, clock, casual), (DisplayHelper.DisplayTimer(span), DisplayHelper.DisplayTimeSpan(span), DisplayHelper.DisplayCasual(span)));
    }

    /// <summary>
    /// The order is simply added to the layer's own share: 31114 less 1638 leaves 29476 for
    /// ImportantUI, and -8160 less -1600 leaves -6560 for Shop. The way back has to find the same
    /// layer for negative orders too.
    /// </summary>
    [Theory]
    [InlineData(ECanvasSortingLayer.Default, 0, -29492)]
    [InlineData(ECanvasSortingLayer.ImportantUI, 1638, 31114)]
    [InlineData(ECanvasSortingLayer.Shop, -1600, -8160)]
    public void Layers_and_orders_make_one_number_and_come_back(ECanvasSortingLayer layer, int order, int number)
    {
        Assert.Equal(number, CanvasUtility.ConvertSortingLayer(layer, order));
        CanvasUtility.TryConvertSortingLayer(number, null, out var back, out int backOrder);
        Assert.Equal((layer, order), (back, backOrder));
    }

    /// <summary>
    /// A null result means that the link is refused. Spaces in a page's address are escaped, and a
    /// mail address gets a subject and an empty body.
    /// </summary>
    [Theory]
    [InlineData("https://example.org/a b", "https://example.org/a%20b")]
    [InlineData("mailto:help@example.org", "mailto:help@example.org?subject=PawBrawl&body=")]
    [InlineData("file:///etc/passwd", null)]
    [InlineData("calc.exe", null)]
    public void Only_pages_and_mails_are_opened(string link, string? url) => Assert.Equal(url, Links.ToUrl(link));
}
