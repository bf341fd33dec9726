/*
 * Checks how a text measures, wraps, shrinks, answers clicks on links and is repainted. All tests
 * share one Text in an area of 200 x 200 on a Screen's canvas, made anew for each test. Most of
 * them set Value and then read a measure such as PreferredSize or TextRect, without running a
 * frame between.
 */
using PawBrawl.Engine.Interface;

namespace PawBrawl.Engine.Tests.Interface;

public sealed class TextTests : IDisposable
{
    readonly Screen m_Screen = new();
    readonly Text m_Text;

    public TextTests()
    {
        var o = new SceneObject("Text", m_Screen.Canvas.Object);
        o.Add<Area>().SizeDelta = new(200, 200);
        m_Text = o.Add<Text>();
    }

    public void Dispose() => m_Screen.Dispose();

    [Fact]
    public void Marks_change_the_look_and_not_the_words_except_in_plain_texts()
    {
        // Replaces the value of the shared text on each call, so only the returned number outlives
        // the next call.
        float Width(string text)
        {
            m_Text.Value = text;
            return m_Text.PreferredSize().X;
        }
        float plain = Width("Crystals");
        Assert.Equal(plain, Width("<color=#FF0000>Crys</color><alpha=#80>tals"));
        Assert.True(Width("<b>Crystals</b>") > plain);
        // A NUL character takes up no width.
        Assert.Equal(plain, Width("Crys\0tals"));
        // The inner size counts from the text's own size and not from the outer mark: 200% gives
        // twice the plain width, where 50% of 200% would give the plain width again.
        Assert.Equal(plain, Width("<size=50%><size=200%>Crystals</size></size>") / 2, 1f);
        // A mark that is not known is shown as ordinary letters, which makes the text wider.
        Assert.True(Width("<wow>Crystals") > plain);
        m_Text.IsPlain = true;
        // In a plain text the marks are letters too: 15 characters instead of 8, hence the factor
        // of 1.5.
        Assert.True(Width("<b>Crystals</b>") > 1.5f * plain);
    }

    [Fact]
    public void Long_texts_wrap_shrink_or_end_in_dots()
    {
        m_Text.Value = "The creatures of the arena are many";
        Assert.True(m_Text.IsTooLong);
        m_Text.Wraps = true;
        Assert.False(m_Text.IsTooLong);
        Assert.InRange(m_Text.TextRect.Height, 59, 61);
        m_Text.Wraps = false;
        m_Text.Fit = ETextFit.Shrink;
        // Shrinking stops at the smallest size. This text is too long even then, so it still
        // counts as too long, but what is shown stays within the 200 of the area.
        Assert.Equal(Text.c_SmallestSize, m_Text.ShownSize);
        Assert.True(m_Text.IsTooLong);
        Assert.True(m_Text.TextRect.Width <= 200);
        m_Text.Value = "Creatures of mine here";
        // A shorter text gets a size between the smallest and its full one, and then fits.
        Assert.InRange(m_Text.ShownSize, 15, 19.9f);
        Assert.False(m_Text.IsTooLong);
    }

    [Fact]
    public void A_link_is_pressed_where_its_words_are()
    {
        m_Text.Value = "Read <link=\"rules\">our rules</link> first";
        string pressed = "";
        m_Text.LinkPressed += link => pressed = link;
        var rect = m_Text.TextRect;
        // TextRect is measured from the middle of the area, so the middle is added to get a place
        // on the canvas.
        var corner = m_Text.Area.WorldRect().Center;
        // 5 units in lies on "Read", before the link; 100 units in lies on the link's words.
        m_Screen.Click(corner.X + rect.X + 5, corner.Y + rect.Center.Y);
        Assert.Equal("", pressed);
        m_Screen.Click(corner.X + rect.X + 100, corner.Y + rect.Center.Y);
        Assert.Equal("rules", pressed);
    }

    [Fact]
    public void A_letter_that_no_font_has_is_a_box_and_said_once()
    {
        // U+E123 belongs to Unicode's private use area, which has no standard characters.
        m_Text.Value = "\uE123 and \uE123";
        Assert.True(m_Text.PreferredSize().X > 40);
        m_Text.Value = "\uE123";
        Assert.True(m_Text.PreferredSize(100).X > 5);
        // The letter occurs three times in two values, yet a single line is logged.
        Assert.Single(m_Screen.Game.Lines, l => l.Text.Contains("U+E123"));
    }

    [Fact]
    public void Only_what_changed_is_painted_again()
    {
        m_Text.Value = "Crystals";
        var other = new SceneObject("Other").Add<Canvas>();
        // Letters still waiting for the atlas could change the lists later, so painting goes on
        // until none is left. Count() walks the sequence to its end.
        m_Screen.Game.Until(() =>
        {
            m_Screen.Interface.Paint().Count();
            return m_Screen.Interface.Atlas.Waiting == 0;
        });
        var before = m_Screen.Interface.Paint().Select(p => p.List.Version).ToArray();
        m_Screen.Game.Frames(3);
        Assert.Equal(before, m_Screen.Interface.Paint().Select(p => p.List.Version));
        m_Text.Color = new Color(1, 0, 0);
        m_Screen.Game.Frames();
        var after = m_Screen.Interface.Paint().ToArray();
        // One change of colour raises the first canvas's version by exactly one and leaves the
        // second canvas's alone.
        Assert.Equal([before[0] + 1, before[1]], after.Select(p => p.List.Version));
        // One quad for each letter of "Crystals".
        Assert.Equal(8, after[0].List.Quads.Length);
        Assert.Single(after[0].List.Steps);
        Assert.Same(other, after[1].Canvas);
    }
}
