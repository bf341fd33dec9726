using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Fonts;

namespace PawBrawl.Engine.Tests.Interface;

/// <summary>Where lines end in scripts without gaps between words, on lines of six letters.</summary>
public sealed class LineBreakTests : IDisposable
{
    readonly Screen m_Screen = new();

    public void Dispose() => m_Screen.Dispose();

    [Theory]
    [InlineData("水晶水晶水晶水晶水晶水", "水晶水晶水晶|水晶水晶水")]
    [InlineData("水晶水晶水晶。冒険冒険", "水晶水晶水|晶。冒険冒険")]      // no mark begins a line
    [InlineData("水晶水晶水「冒険冒険」", "水晶水晶水|「冒険冒険」")]        // and none that opens ends one
    [InlineData("水晶水晶水晶水", "水晶水晶水|晶水")]                   // no letter is left alone
    [InlineData("水晶水が水晶水晶", "水晶水が|水晶水晶")]                   // Japanese ends a line with a phrase
    [InlineData("水晶水晶のお水晶", "水晶水晶の|お水晶")]
    [InlineData("水晶水、水が水晶水", "水晶水、|水が水晶水")]              // best with a clause
    [InlineData("水が水晶水晶水晶水", "水が水晶水晶|水晶水")]              // unless it were too short
    [InlineData("水晶水の水水MMMMM", "水晶水の|水水|MMMMM")]               // and no word is cut for it
    [InlineData("水水水水 E-Mail", "水水水水|E-Mail")]                       // no initial stands alone
    [InlineData("나무 바다하늘구름", "나무|바다하늘구름")]               // Korean has gaps
    [InlineData("去我们的竞技场玩吧", "去我们的|竞技场玩吧")]               // known words stay whole
    [InlineData("看水晶那，我们再见", "看水晶那，|我们再见")]
    [InlineData("去水晶那。请我们吧", "去水晶那。|请我们吧")]               // and no clause begins at the end of a line
    [InlineData("水とクリスタルの水", "水と|クリスタルの|水")]               // as do names from abroad
    [InlineData("aa bbb cc dd e", "aa bbb cc|dd e")]                        // a short word has company on the last line
    [InlineData("Дом и сад и я", "Дом и сад|и я")]
    [InlineData("Сад, дом в саду", "Сад, дом|в саду")]                       // nor does one of a single letter end a line
    [InlineData("나무 새 구름하늘바", "나무 새|구름하늘바")]               // unless it is Korean
    public void Lines_end_where_readers_expect_it(string text, string lines)
    {
        m_Screen.Interface.Faces.Words = ["竞技场", "我们"];
        var layout = new TextLayout();
        var format = new TextFormat(EFont.Body, 20, 20, 1.2f, 0, 0, true, true, false, 0);
        layout.Fill("水", format, m_Screen.Interface.Faces, float.PositiveInfinity, float.PositiveInfinity, static _ => null);
        layout.Fill(text, format, m_Screen.Interface.Faces, layout.Width * 6.2f, float.PositiveInfinity, static _ => null);
        Assert.Equal(lines, string.Join('|', layout.Lines.Select(line => text[line.First..line.End].Trim())));
    }
}
