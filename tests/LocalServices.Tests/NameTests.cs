/*
 * Checks which display names a player may take: one that looks like another player's is refused,
 * one that only resembles it is free. The tests that need players start a server of their own,
 * where one guest takes a name and a second one tries for it. Both go through Rename, which sends
 * UpdateDisplayName as that player's request; a refusal comes back as a RefusedException. Names
 * that pose as the game's staff need no server and are put straight to AccountRules.IsOfficial.
 */
using PawBrawl.LocalServices.Accounts;

namespace PawBrawl.LocalServices.Tests;

/// <summary>Nobody poses as somebody else.</summary>
public sealed class NameTests
{
    /// <summary>
    /// Each row has the name that Ada takes, the twins that Eve must not get and the names that she
    /// may have. Both lists are cut at spaces, so no name in them can contain one.
    /// </summary>
    [Theory]
    [InlineData("Ada.L", "ada.l ADA.L АDA.L Ada.Lㅤ Ａda.L АДА", "Adah.L АДАН")]                 // in other alphabets, with what nobody sees, all of them twins
    [InlineData("Ilona10", "lIona1O 1l0na10 Ilona10. I-lona_10", "Ilona11")]
    [InlineData("Otter582", "OtterS8Z otter5b2", "Otter583")]
    [InlineData("Coco", "Сосо ㅤㅤㅤㅤ ᅟᅠᅟᅠ ﬁﬁﬁﬁ", "Саша 可可可可 Cocó")]
    [InlineData("ADALE", "ꓮꓓꓮꓡꓰ ᗅᗪᗅᒪE ᴀᴅᴀʟᴇ ＡＤＡＬＥ ADA١E", "Адалє ადალე אדלהה さくら姫 하늘하늘")] // whole alphabets that look like this one, and digits that do
    [InlineData("Joël.Jasper", "Јоёӏ.Јаѕрег", "Joel.Jasper")]
    [InlineData("Marina", "Marịna Marỉna Ṃarina Maṟina", "Marína")]
    [InlineData("Phương", "PHƯƠNG Phường", "Phuong Ionuț Ștefan")]
    [InlineData("Phoenix", "ΡΗΟΕΝΙΧ", "Φοίνιξ")]
    [InlineData("Viko7", "νικο7 Տօհո7ا", "Νίκο7")]
    [InlineData("Рыбак", "РЬІБАК рьӏбак", "Рибак")]
    [InlineData("黄さくら", "黃さくら 黄さくら٠", "黄さくら1")]
    [InlineData("ĐukaMaster", "ÐukaMaster đukarnaster", "DukaMaster")]
    [InlineData("タロウさん", "夕ロウさん タ口ウさん タロゥさん", "ダロウさん")]
    [InlineData("Ігорка3", "Ӏгорка3 ігоркаЗ 1горка3", "Егорка3")]
    [InlineData("علي.كريم", "على.کریم", "علي.سليم")]
    public async Task Nobody_plays_under_a_name_that_looks_like_anothers(string name, string refused, string free)
    {
        using var server = new TestServer();
        var (ada, eve) = (await server.NewGuest(), await server.NewGuest());
        await Rename(ada, name);
        foreach (string twin in refused.Split(' ')) await Assert.ThrowsAsync<RefusedException>(() => Rename(eve, twin));
        foreach (string other in free.Split(' ')) await Rename(eve, other);
        // In capitals the name is still a twin of Ada's own, which must not stand in her way.
        await Rename(ada, name.ToUpperInvariant());

        // What he has made an account with stays his.
        var made = await server.Hosted("RegisterUser", new { email = "ada@example.org", username = name, password = "right-right", deviceId = ada.Device, sessionTicket = ada.Ticket });
        Assert.NotNull(made["sessionTicket"]);
        // The name now belongs to an account, so it stays refused to Eve while Ada is called
        // something else, and Ada can take it back.
        await Rename(ada, "Somebody");
        await Assert.ThrowsAsync<RefusedException>(() => Rename(eve, name));
        await Rename(ada, name);
    }

    /// <summary>
    /// Accents, foreign letters, digits in place of letters and numbers at the end must not hide an
    /// official word, while Modesta may begin with one.
    /// </summary>
    [Theory]
    [InlineData("Súpport.Anna", true), InlineData("АDMІN7", true), InlineData("M0dérateur", true), InlineData("運営事務局", true), InlineData("Поддержка5", true), InlineData("The_Admin58", true), InlineData("Modesta", false), InlineData("Paw.Brigade", false)]
    public void Nobody_speaks_for_the_game(string name, bool isOfficial) => Assert.Equal(isOfficial, AccountRules.IsOfficial(name));

    [Fact]
    public async Task Nobody_meets_friends_under_the_name_that_somebody_had_before()
    {
        using var server = new TestServer();
        var (ada, eve) = (await server.NewGuest(), await server.NewGuest());
        await Rename(ada, "Adam");
        // With a battle fought, Ada's former name is kept from others after she changes it.
        server.Server.Backend.Store.Write(data => { data.Run("UPDATE players SET battles = 1 WHERE id = ?1", ada.Id); });
        await Rename(ada, "Wren");
        await Assert.ThrowsAsync<RefusedException>(() => Rename(eve, "Adam"));
        await Rename(ada, "Adam");
        await Rename(ada, "Robin");
        // Ada went from Wren to Adam to Robin. Adam is the name she had last, so Wren, the one
        // before it, is free again.
        await Rename(eve, "Wren");
    }

    static Task Rename(TestPlayer player, string name) => player.Hosted("UpdateDisplayName", new { displayName = name });
}
