namespace PawBrawl.Game.Tests.Framework;

public sealed class LocalizationTests : IDisposable
{
    readonly ContentGame m_Content = new(
        ("Static/Localization/English.texts", """
            <Texts>
              <Text id="Hello" text="Hello \n  world"/>
              <Text id="Price" text="Now : 10 €"/>
              <Text id="Quotes" text="“It’s” – so…"/>
              <Text id="Empty" text=""/>
            </Texts>
            """),
        ("Static/Localization/French.texts", "<Texts><Text id='Hello' text='Bonjour !'/></Texts>"));

    public void Dispose() => m_Content.Dispose();

    [Fact]
    public void Texts_are_cleaned_when_they_are_loaded()
    {
        Assert.Equal("Hello\nworld", Localization.GetLocalizedText("Hello"));
        Assert.Equal("Now\u00A0: 10\u00A0€", Localization.GetLocalizedText("Price"));
        Assert.Equal("\"It's\" -\u00A0so...", Localization.GetLocalizedText("Quotes"));
    }

    [Fact]
    public void A_language_replaces_the_texts_and_english_stands_in_for_a_missing_one()
    {
        int loads = 0;
        Localization.OnLoadLanguage += () => loads++;
        Assert.True(Localization.LoadLanguage(ESystemLanguage.French));
        Assert.Equal("Bonjour\u00A0!", Localization.GetLocalizedText("Hello"));
        Assert.True(Localization.LoadLanguage("German"));
        Assert.Equal(("Hello\nworld", "German", ESystemLanguage.German), (Localization.GetLocalizedText("Hello"), Localization.GetLanguage(), Localization.GetLanguageAsSystemLanguage()));
        Assert.Equal(3, loads); // the first question loads the device's language
    }

    [Fact]
    public void What_the_screen_says_follows_each_change_of_the_language()
    {
        Localization.LoadLanguage("English");
        string hello = Localization.GetLocalizedText("Hello");
        string shown = Localization.Fill("{Said}", "Said", Localization.Join("{0}: {1}", hello, DisplayHelper.DisplayWithThousandsSeparator(1500, "n0")));
        Localization.OnLoadLanguage += () => shown = Localization.Retell(shown);
        Assert.Equal("Hello\nworld: 1,500", shown);
        Localization.LoadLanguage("French");
        Assert.Equal("Bonjour\u00A0!: 1\u202F500", shown);
        Localization.LoadLanguage("English");
        Assert.Equal("Hello\nworld: 1,500", shown);
    }

    [Theory]
    [InlineData(EMissingTextBehaviour.KeepEmpty, "", "")]
    [InlineData(EMissingTextBehaviour.DisplayKey, "Nothing", "Empty")]
    [InlineData(EMissingTextBehaviour.DefaultString, "Missing TextId (Nothing)", "Missing Translation (Empty)")]
    public void Missing_texts_are_shown_as_asked(EMissingTextBehaviour missing, string unknown, string empty)
    {
        Localization.MissingCase = missing;
        Assert.False(Localization.GetLocalizedText("Nothing", out string text));
        Assert.Equal(unknown, text);
        Assert.True(Localization.GetLocalizedText("Empty", out text));
        Assert.Equal(empty, text);
        Assert.Equal("", Localization.GetLocalizedText((object)"Nothing"));
        Assert.EndsWith("Unknown text ID : Nothing", Assert.Single(m_Content.Game.TakeErrors()));
    }

    [Fact]
    public void Faulty_entries_are_reported_with_their_line_and_the_first_of_two_stays()
    {
        m_Content.Write("Static/Localization/French.texts", "<Texts>\n<Text id='A' text='1'/>\n<Text id='A' text='2'/>\n<Text id='B'/>\n<Text");
        Localization.LoadLanguage("French");
        Assert.Equal("1", Localization.GetLocalizedText("A"));
        Assert.Collection(m_Content.Game.TakeErrors(),
            e => Assert.EndsWith("French.texts(3): You have entered the same entry twice: A", e),
            e => Assert.Contains("French.texts(4): Some elements were not readable", e),
            e => Assert.Contains("French.texts(5): ", e));
    }

    [Theory]
    [InlineData("\u0644\u0627\u0628", "\u0628\0\uFEFB")]                                // lam, alef, beh: a ligature, a gap, a lone beh
    [InlineData("\u0628\u0628\u0628", "\uFE90\uFE92\uFE91")]                            // three beh: initial, medial, final from the right
    [InlineData("\u0628 {0} \u0628\n\u0628 <b>25 %</b>", "\u0628 {0} \u0628\n<b>25 %</b> \u0628")]
    [InlineData("<link=\"a\"><u>\u0628</u></link> \u0628", "\u0628 <link=\"a\"><u>\u0628</u></link>")]
    [InlineData("\u0628: Paw Brawl 3.5", "Paw Brawl 3.5 :\u0628")]
    [InlineData("\u0E44\u0E17\u0E22", "\u0E44\u0E17\u0E22")]                            // Thai stays as it is
    public void Arabic_is_kept_as_it_is_drawn(string text, string drawn) => Assert.Equal(drawn, Localization.TransformArabicString(text, false)[0]);

    [Fact]
    public void Diacritics_get_layers_of_their_own()
    {
        var layers = Localization.TransformArabicString("\u0628\u064E\u0628", false);
        Assert.Equal(["\uFE90\uFE91", "\u2302\u064E", "\u2302\u2302"], layers);
    }

    [Fact]
    public void Lines_break_at_the_width_and_arabic_ones_come_last_first()
    {
        static float Width(string text) => text.Length / 100f;
        Assert.Equal(["aaa bbb ", "ccc "], Localization.FormatArabicString("aaa bbb ccc", Width, 0.13f, 0));
        Assert.Equal(["\u0628\u0628 ", "\u0628\u0628 "], Localization.FormatArabicString("\u0628\u0628 \u0628\u0628", Width, 0.08f, 0));
        Localization.LoadLanguage("Arabic");
        Assert.Equal("(\u0628) <b>{0} 12", Localization.ReverseLatinCharsInArabicString(")\u0628( <b>{0} 12"));
    }

    [Fact]
    public void Characters_for_fonts_are_collected_in_runs()
    {
        Localization.PushToCharset("cab", "f");
        Assert.Equal(["chars=97-99", "chars=102"], Localization.CreateCharsFromCharset([.. Localization.Chartable.Order()]));
    }
}
