using PawBrawl.Checks;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Game.Tests.Checks;

/// <summary>A language's table is refused with its first fault.</summary>
public sealed class TableTests
{
    const string c_Table = "Static/Localization/French.texts";

    [Theory]
    [InlineData("<Text id='Win' text='Gagne {0} {0:match|matchs} &lt;b>ici&lt;/b>'/>", "")]
    [InlineData("", "text 'Win': it is not translated")]
    [InlineData("<Text id='Win' text='Gagne {0} {0:match|matchs} &lt;b>ici&lt;/b>'/><Text id='Won' text='Bravo'/>", "text 'Won': there is no such text in English")]
    [InlineData("<Text id='Win' text='Gagne des matchs &lt;b>ici&lt;/b>'/>", "its places such as {0} are not those of the English text")]
    [InlineData("<Text id='Win' text='Gagne {0} {0:match|matchs|match} &lt;b>ici&lt;/b>'/>", "beside a number a word has 2 forms, parted by |")]
    [InlineData("<Text id='Win' text='Gagne {0} {0:match|matchs} ici'/>", "its marks such as <b> are not those of the English text")]
    [InlineData("<Text id='Win' text='Gagne {0} {0:match|matchs} &lt;/b>ici&lt;b>'/>", "a mark such as <b> is not closed, or closed before one inside it")]
    [InlineData("<Text id='Win' text='Gagne {0} {0:match|matchs} &lt;b>ici&lt;/b> \u07C1'/>", "no font that comes with the game has '\u07C1'")]
    [InlineData("<Text id='Win' text='Gagne vraiment vraiment {0} {0:match|matchs} &lt;b>ici&lt;/b>'/>", "cut off or wider than its area at 1280x720, in French")]
    public void Whatever_is_wrong_in_it_is_told(string french, string fault)
    {
        using var content = new ContentGame(("Static/Localization/English.texts", "<Texts><Text id='Win' text='Win {0} {0:match|matches} &lt;b>here&lt;/b>'/></Texts>"),
            (c_Table, $"<Texts>{french}</Texts>"), ("UI/Place.xml", "<Area at='fill'><Text text='@Win' at='top-left' size='320,30' pos='20,20'/></Area>"));
        World.Loop.Add(new UserInterface()).Texts = Localization.GetLocalizedText;
        var errors = new List<string>();
        new TextCheck().Check(World.Get<Assets>(), error => errors.Add(error.ToString()));
        if (fault.Length == 0) Assert.Empty(errors);
        else Assert.Contains(errors, error => error.EndsWith(fault));
    }

    [Fact]
    public void A_table_that_no_player_could_choose_is_refused()
    {
        using var content = new ContentGame(("Static/Localization/English.texts", "<Texts><Text id='A' text='A'/></Texts>"), ("Static/Localization/Chinese.texts", "<Texts><Text id='A' text='A'/></Texts>"));
        var errors = new List<string>();
        new TextCheck().Check(World.Get<Assets>(), error => errors.Add(error.ToString()));
        Assert.EndsWith("the game is not made for a language of this name", Assert.Single(errors));
    }
}
