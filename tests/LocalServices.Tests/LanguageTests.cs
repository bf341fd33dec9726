/*
 * Checks in which language the services answer, once through a test server whose Language changes
 * between requests, and once through ServiceTexts alone, built over two small tables in a
 * temporary folder.
 */
using PawBrawl.LocalServices.Content;
using PawBrawl.Texts;

namespace PawBrawl.LocalServices.Tests;

public sealed class LanguageTests
{
    [Fact]
    public async Task Mails_seasons_and_refusals_come_in_the_language_of_whoever_asks()
    {
        using var server = new TestServer();
        var player = await server.NewGuest();
        // Beside English and the pseudo language comes a header that asks for neither, and English
        // is the answer to it. The function say turns the English text into the one expected for
        // that language.
        foreach (var (language, say) in ((string, Func<string, string>)[])[("en-US", static text => text), (Pseudo.c_Culture, Pseudo.Of), ("xx, tlh;q=0.5", static text => text)])
        {
            server.Language = language;
            Assert.Contains(say("Welcome to the island"), await player.List("mailboxInbox", "title"));
            Assert.Equal(say("Season 1: Warm Sand"), (await player.Ask("zenithLeague"))["name"]!.ToString());
            Assert.Contains(say("You are your own best friend already."), (await Assert.ThrowsAsync<RefusedException>(() => player.Ask("friendsListSendRequest", new { friendId = player.Id }))).Message);
        }
    }

    [Fact]
    public void Texts_are_put_together_by_each_table_and_english_stands_in_for_what_is_missing()
    {
        string folder = Directory.CreateTempSubdirectory("texts").FullName;
        File.WriteAllText(Path.Combine(folder, "English.texts"), "<Texts><Text id='Over' text='{0} is over'/><Text id='Season' text='Season {0}'/><Text id='New' text='New'/></Texts>");
        File.WriteAllText(Path.Combine(folder, "French.texts"), "<Texts><Text id='Over' text='Fin de la {0}'/><Text id='Season' text='saison {0}'/></Texts>");
        var texts = new ServiceTexts(folder);
        // The season stays a text of its own inside the other, so each table fills in its own
        // words: French puts "saison 3" into "Fin de la {0}".
        string over = ServiceTexts.With("Over", ServiceTexts.With("Season", 3));
        Assert.Equal(new() { ["NEUTRAL"] = "Season 3 is over", ["fr-FR"] = "Fin de la saison 3" }, texts.SayToAll(over));
        // A Canadian asker gets the table listed as fr-FR above, and New, which that table lacks,
        // comes in English.
        ServiceTexts.Asked = "fr-CA, en;q=0.8";
        // Whatever operators or players have written is no text of a table.
        Assert.Equal(["Fin de la saison 3", "New", "@nobody", "@[broken"], ((string[])[over, "@New", "@nobody", "@[broken"]).Select(texts.Say));
        Directory.Delete(folder, recursive: true);
    }
}
