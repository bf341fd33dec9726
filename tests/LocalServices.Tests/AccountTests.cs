/*
 * Tests how players become guests, register, sign in, bind, change passwords and delete their
 * accounts. Nearly all of them start a TestServer of their own, send operations by name through it
 * or through a TestPlayer made from a login's answer, and move the server's clock by hand instead
 * of waiting. A refused operation throws RefusedException, from which Refusal takes the code to
 * compare. The usual order is Register, which creates the account of c_Email, and then SignIn for
 * each device, since signing in needs the account to exist.
 */
using System.Text;
using PawBrawl.LocalServices.Accounts;

namespace PawBrawl.LocalServices.Tests;

public class AccountTests
{
    const string c_Email = "wren@example.org";
    /// <summary>
    /// It has to satisfy the server's own password rules, and must be a constant because InlineData
    /// takes it.
    /// </summary>
    const string c_Password = "Pebbles4ever";

    /// <summary>
    /// One try in ten minutes is allowed. The first round spends it; the second sets the clock back
    /// a day, so the earlier try lies in the future and must not count, while a new one must.
    /// </summary>
    [Fact]
    public void Nobody_waits_longer_when_the_clock_is_put_back()
    {
        var clock = new ManualClock();
        var limit = new RateLimit(clock, new(1, "tries", TimeSpan.FromMinutes(10)));
        foreach (int hours in (int[])[0, -24])
        {
            clock.Now += TimeSpan.FromHours(hours);
            Assert.False(limit.IsSpent("ada"));
            limit.Add("ada");
            Assert.True(limit.IsSpent("ada"));
        }
    }

    /// <summary>Sixty addresses that signed in without end made everybody wait who did so a second time.</summary>
    [Fact]
    public async Task Who_has_just_signed_in_does_so_again_without_waiting()
    {
        var guard = new PasswordGuard(TimeProvider.System);
        string hash = await Passwords.Hash("right", "ada's");
        Assert.True(await IsRight("right"));
        var others = Enumerable.Range(0, 60).Select(static i => Passwords.Hash("other", $"eve {i}")).ToList();
        // Deliberately not awaited: the task must be complete on return, although sixty other
        // hashes have just been started. That works only if the first success is remembered.
        Assert.True(IsRight("right").IsCompleted);
        // What is remembered must let in the right password only.
        Assert.False(await IsRight("wrong"));
        // Waits for the hashes, so that their work does not run on into other tests.
        await Task.WhenAll(others);

        Task<bool> IsRight(string password) => guard.IsRight("ada@example.org", password, hash, new("ada's", Device: null));
    }

    /// <summary>
    /// Follows one player from guest to account. The 200 Crystal claimed as a guest show, after
    /// signing in on another device, that the account received the same player and not a new one
    /// with the same name.
    /// </summary>
    [Fact]
    public async Task A_guest_comes_back_by_device_until_an_account_takes_the_player_over()
    {
        using var server = new TestServer();
        var guest = await server.NewGuest("phone");
        Assert.Equal(guest.Id, (await server.NewGuest("phone")).Id);
        Assert.Equal(200, await ClaimEverything(guest));

        await server.Ask("authRegister", new { input = new { email = c_Email, password = c_Password, username = "Wren", deviceId = "phone", sessionTicket = guest.Ticket } });
        var signedIn = await SignIn(server, "tablet");
        Assert.Equal((guest.Id, 200), (signedIn.Id, signedIn.Owned("Crystal")));
        // The player now belongs to the account, so the device alone no longer opens it and gets a
        // new guest instead.
        Assert.NotEqual(guest.Id, (await server.NewGuest("phone")).Id);
    }

    [Fact]
    public async Task Days_count_once_however_often_somebody_comes()
    {
        using var server = new TestServer();
        // The steps add up: visits come 0, 1, 25 and 26 hours after the start. They fall on two
        // days, and the visit in the assertion below adds none because the clock has not moved
        // since.
        foreach (int hours in new[] { 0, 1, 24, 1 })
        {
            server.Clock.Now += TimeSpan.FromHours(hours);
            await server.NewGuest("phone");
        }
        Assert.Equal(2, (await (await server.NewGuest("phone")).Ask("playerProfileGetMine"))["daysOnLine"]!.GetValue<int>());
    }

    [Fact]
    public async Task Binding_joins_a_guest_to_an_account_that_has_no_player()
    {
        using var server = new TestServer();
        await Register(server);
        var guest = await server.NewGuest("phone");
        // With autoBind off, the login answers for an account without a player. Its ticket is good
        // for binding, but the operations below refuse it.
        var login = await server.Ask("authLogin", new { input = new { email = c_Email, password = c_Password, deviceId = "phone", autoBind = false } });
        Assert.Equal("false", Flag(login, "TARVO_IS_ACCOUNT_BOUND"));
        var glimpse = new TestPlayer(server, "phone", login);
        foreach (var operation in new[] { "mailboxInbox", "playerProfileHeartbeat", "authDelete" }) Assert.Equal("UNAUTHENTICATED", await Refusal(glimpse.Ask(operation)));
        var input = new { loggedInAccountSessionTicket = login["sessionTicket"]!.ToString(), guestAccountSessionTicket = guest.Ticket, deviceId = "phone" };
        // Sent twice, because a repeated bind must answer like the first one and not fail on the
        // player that is already bound.
        for (var i = 0; i < 2; i++) Assert.Equal("Wren", (await server.Ask("authBind", new { input }))["username"]!.ToString());

        // The guest's old ticket stays usable: it keeps its player, who now counts as bound.
        var refreshed = await guest.Ask("authRefresh");
        Assert.Equal((guest.Id, "true"), (refreshed["playFabId"]!.ToString(), Flag(refreshed, "TARVO_IS_ACCOUNT_BOUND")));

        var other = await server.NewGuest("console");
        // This ticket was given to a guest on the console, while the request still names the
        // phone, and that guest must not be joined to the account.
        var wrong = input with { guestAccountSessionTicket = other.Ticket };
        Assert.Equal("UNAUTHENTICATED", await Refusal(server.Ask("authBind", new { input = wrong })));
    }

    /// <summary>
    /// Goes through one account's sessions in order, and each step depends on the one before:
    /// tablet replaces phone, a refresh wins the session back, signing out ends it, and a later
    /// sign-in must survive the old ticket. Moving a step changes which session is the current one.
    /// </summary>
    [Fact]
    public async Task Another_device_takes_over_and_signing_out_ends_the_session()
    {
        using var server = new TestServer();
        await Register(server);
        var phone = await SignIn(server, "phone");
        Assert.True(await phone.Is("playerProfileHeartbeat"));
        var tablet = await SignIn(server, "tablet");
        // A replaced session gets false from the heartbeat rather than an error; other operations
        // say SESSION_REPLACED.
        Assert.False(await phone.Is("playerProfileHeartbeat"));
        Assert.Equal("SESSION_REPLACED", await Refusal(phone.Ask("mailboxInbox")));

        // A replaced ticket can still be refreshed, and whoever refreshes last holds the session.
        // Here that is secondProgram first, and then phone, although both began with the same
        // ticket.
        var secondProgram = new TestPlayer(server, "phone", await phone.Ask("authRefresh"));
        Assert.False(await phone.Is("playerProfileHeartbeat"));
        phone = new TestPlayer(server, "phone", await phone.Ask("authRefresh"));
        Assert.Equal((true, false, false), (await phone.Is("playerProfileHeartbeat"), await secondProgram.Is("playerProfileHeartbeat"), await tablet.Is("playerProfileHeartbeat")));

        await phone.Hosted("LinkCustomId", new { customId = "somebody-else-on-this-phone" });
        await phone.Ask("authLogout");
        // Signing out must also undo the link made just above. As createAccount is false, a link
        // that is gone shows as a refusal and not as a new player.
        await Assert.ThrowsAsync<RefusedException>(() => server.Hosted("LoginWithCustomId", new { customId = "somebody-else-on-this-phone", createAccount = false, deviceId = "his" }));
        Assert.Equal("UNAUTHENTICATED", await Refusal(phone.Ask("playerProfileHeartbeat")));
        // Both copies are tried, because signing out has to end every ticket that came from this
        // session, not only the one that was sent.
        foreach (var copied in (TestPlayer[])[phone, secondProgram]) Assert.Equal("UNAUTHENTICATED", await Refusal(copied.Ask("authRefresh")));
        var later = await SignIn(server, "tablet");
        // Signing out once more with the old ticket must not end the tablet's newer session, which
        // the next line checks.
        Assert.Equal("UNAUTHENTICATED", await Refusal(phone.Ask("authLogout")));
        Assert.True(await later.Is("playerProfileHeartbeat"));
        // A game that changes from a guest to an account signs the account's glimpse out, and then in.
        var glimpse = new TestPlayer(server, "phone", await server.Ask("authLogin", new { input = new { email = c_Email, password = c_Password, deviceId = "phone", autoBind = false } }));
        await glimpse.Ask("authLogout");
        // Straight after signing out a refresh still works, as the change from guest to account
        // needs; two hours later it is refused.
        await glimpse.Ask("authRefresh");
        server.Clock.Now += TimeSpan.FromHours(2);
        Assert.Equal("UNAUTHENTICATED", await Refusal(glimpse.Ask("authRefresh")));
        // Who plays at home and at school, and signs out each time, is locked out by nobody else's wrong passwords on either device.
        await later.Ask("authLogout");
        server.Clock.Now += TimeSpan.FromHours(2);
        await SignIn(server, "console");
        // The devices that signed in before are recognised and give a Device; the unknown one
        // gives null. The name stands in both tuples so that a failure shows which device it was.
        foreach (string device in (string[])["phone", "tablet", "eve's"])
            Assert.Equal((device, device != "eve's"), (device, server.Server.Backend.Store.Read(data => Guesser.Of(data, data.First("SELECT id FROM accounts WHERE email = ?1", static row => row.Text(0), c_Email), device, "school")).Device != null));
        Assert.Equal("UNAUTHENTICATED", await Refusal(server.Ask("mailboxInbox", new { auth = new { sessionTicket = tablet.Ticket, deviceId = "somebody else's" } })));
    }

    /// <summary>
    /// Both sessions are equally old, 91 days, so only the difference between account and guest
    /// decides the outcome.
    /// </summary>
    [Fact]
    public async Task After_a_long_time_away_an_account_asks_for_its_password_and_a_guest_just_plays_on()
    {
        using var server = new TestServer();
        await Register(server);
        var (wren, guest) = (await SignIn(server, "phone"), await server.NewGuest("tablet"));
        server.Clock.Now += TimeSpan.FromDays(91);
        Assert.Equal("UNAUTHENTICATED", await Refusal(wren.Ask("authRefresh")));
        Assert.Equal(guest.Id, (await guest.Ask("authRefresh"))["playFabId"]!.ToString());
    }

    [Fact]
    public async Task Letters_confirm_an_address_and_change_a_password_once()
    {
        using var server = new TestServer(verifyEmails: true);
        await Register(server);
        // The login itself succeeds before the address is confirmed, but its ticket opens nothing:
        // operations are refused as UNAUTHENTICATED, and a refresh names the real reason.
        var login = await server.Ask("authLogin", new { input = new { email = c_Email, password = c_Password, deviceId = "phone" } });
        Assert.Equal("false", Flag(login, "TARVO_IS_ACCOUNT_VERIFIED"));
        Assert.Equal("UNAUTHENTICATED", await Refusal(new TestPlayer(server, "phone", login).Ask("mailboxInbox")));
        Assert.Equal("NOT_VERIFIED", await Refusal(new TestPlayer(server, "phone", login).Ask("authRefresh")));
        Assert.Contains("confirmed", await server.Page(Link(server, "verify")));
        await SignIn(server, "phone");

        // An address without an account gets the same answer as one that has one, so the answer
        // does not tell who is registered.
        Assert.True((await server.Ask("authResetPassword", new { input = new { email = "nobody@example.org" } })).GetValue<bool>());
        Assert.True((await server.Ask("authResetPassword", new { input = new { email = c_Email } })).GetValue<bool>());
        var link = Link(server, "reset");
        // A stranger who asks for one more takes nothing from him.
        server.Clock.Now += TimeSpan.FromMinutes(1);
        Assert.True((await server.Ask("authResetPassword", new { input = new { email = c_Email } })).GetValue<bool>());
        var other = Link(server, "reset");
        Assert.NotEqual(link, other);
        // Passwords that are turned down do not use up the link, which still works two lines
        // below.
        Assert.Contains("too short", await server.Page(link, "short"));
        Assert.Contains("guess", await server.Page(link, "Password1"));
        Assert.Contains("Done", await server.Page(link, "Another4sure"));
        // Changing the password through one link uses up the other as well, although that one was
        // never opened.
        foreach (string used in new[] { link, other }) Assert.Contains("used already", await server.Page(used, "Another4sure"));
        // The page speaks like the letter, not like the browser.
        Assert.Contains("in=en-US", link);
        Assert.Contains("""<html lang="de-DE">""", await server.Page(link.Replace("in=en-US", "in=de-DE")));
        Assert.Equal("WRONG_CREDENTIALS", await Refusal(SignIn(server, "phone")));
        await SignIn(server, "phone", "Another4sure");
    }

    /// <summary>
    /// Lets a password change fall between comparing and letting in. The sign-in starts inside an
    /// open write and compares with the old password; the write then changes it. The server must
    /// look at the stored password again before it lets him in, or the old one would still work.
    /// </summary>
    [Fact]
    public async Task A_password_that_was_changed_while_it_was_compared_lets_nobody_in()
    {
        using var server = new TestServer();
        await Register(server);
        // Needs a first value, because the compiler cannot tell that the lambda below assigns it.
        Task signIn = Task.CompletedTask;
        server.Server.Backend.Store.Write(data =>
        {
            // Only started here. It is awaited after the write has ended, since it cannot finish
            // while the write is open.
            signIn = SignIn(server, "phone");
            Thread.Sleep(500); // the old one is right, and he waits to be let in
            data.Run("UPDATE accounts SET password = 'another' WHERE email = ?1", c_Email);
        });
        Assert.Equal("WRONG_CREDENTIALS", await Refusal(signIn));
    }

    /// <summary>
    /// Wren is registered first, so the taken cases have something to collide with. Some rows break
    /// two rules and so fix the order of the checks: the first has a bad address and a taken name
    /// and reports the address, and the last has a taken address and a password made from the name
    /// and reports the password. Names that differ from a refused one only by case, digits,
    /// punctuation or a dotted letter count as taken too.
    /// </summary>
    [Theory]
    [InlineData("wren@example", "Wren", c_Password, "INVALID_EMAIL")]
    [InlineData("wren2\u001b[2J@example.org", "Wren2", c_Password, "INVALID_EMAIL")]
    [InlineData("<wren@example.org", "Wren2", c_Password, "INVALID_EMAIL")]
    [InlineData("wren@example.org\n", "Wren2", c_Password, "INVALID_EMAIL")]
    [InlineData("wren2@example.org", "Wr", c_Password, "INVALID_USERNAME")]
    [InlineData("wren2@example.org", "null", c_Password, "INVALID_USERNAME")]
    [InlineData("wren2@example.org", "Wren\u200b", c_Password, "INVALID_USERNAME")]
    [InlineData("wren2@example.org", "wren", c_Password, "USERNAME_TAKEN")]
    [InlineData("wren2@example.org", "AD-M1N.Anna", c_Password, "USERNAME_TAKEN")]
    [InlineData("wren2@example.org", "Sụpport", c_Password, "USERNAME_TAKEN")]
    [InlineData("WREN@example.org", "Wren2", c_Password, "EMAIL_TAKEN")]
    [InlineData("wren2@example.org", "Wren2", "short", "INVALID_REQUEST")]
    [InlineData("wren2@example.org", "Robin", "Robin2026!", "INVALID_REQUEST")]
    [InlineData("wren@example.org", "Robin", "Robin2026!", "INVALID_REQUEST")]
    public async Task Registration_says_what_is_wrong(string email, string username, string password, string code)
    {
        using var server = new TestServer();
        await Register(server);
        Assert.Equal(code, await Refusal(server.Ask("authRegister", new { input = new { email, username, password, deviceId = "phone" } })));
    }

    [Fact]
    public async Task A_registration_whose_answer_was_lost_can_be_sent_again()
    {
        using var server = new TestServer();
        var guest = await server.NewGuest("phone");
        var input = new { email = c_Email, password = c_Password, username = "Wren", deviceId = "phone", sessionTicket = guest.Ticket };
        // The same request twice must give the same player both times, not a complaint that the
        // address is taken.
        for (var i = 0; i < 2; i++) Assert.Equal(guest.Id, (await server.Ask("authRegister", new { input }))["playFabId"]!.ToString());
        // Only the matching password shows that the sender is the same; with another one the
        // address is simply taken.
        Assert.Equal("EMAIL_TAKEN", await Refusal(server.Ask("authRegister", new { input = input with { password = "Guessed4sure" } })));
        // With an account of his own he does not learn who else has one.
        await Register(server, "robin@example.org", "Robin");
        // One address is taken and the other is free, and both must get the same answer.
        foreach (string email in new[] { "robin@example.org", "nobody@example.org" }) Assert.Equal("PLAYER_BOUND", await Refusal(server.Ask("authRegister", new { input = input with { email = email } })));
    }

    /// <summary>His right name was answered later than others, and only so many times.</summary>
    [Fact]
    public async Task Who_registers_a_players_address_again_does_not_learn_his_name()
    {
        using var server = new TestServer();
        await Register(server);
        // The account's right name and a wrong one must behave alike: ten refusals, then the
        // limit. Any difference between the rounds would give the name away.
        foreach (string username in new[] { "Wren", "Finch" })
        {
            for (int i = 0; i < 10; i++) Assert.Equal("EMAIL_TAKEN", await Try());
            Assert.Equal("TOO_MANY_ATTEMPTS", await Try());
            // Lets the limit run out, so that the second round starts with as many tries as the
            // first.
            server.Clock.Now += TimeSpan.FromMinutes(11);

            Task<string> Try() => Refusal(server.Ask("authRegister", new { input = new { email = c_Email, password = "Guessed4sure", username, deviceId = "eve's" } }));
        }

        // Nor who else has an account, by one address after the other. Those count too that are refused before a password is compared.
        var eve = await server.NewGuest();
        server.Server.Backend.Store.Write(data => data.Run("UPDATE players SET battles = 1 WHERE id = ?1", eve.Id));
        for (int i = 0; i < Limits.OfPlayer.Registrations; i++) await RegisterAs(c_Email);
        // This address is free, yet the answer is the limit's, so it reveals nothing about the
        // address.
        Assert.Equal("TOO_MANY_ATTEMPTS", await RegisterAs("nobody@example.org"));

        Task<string> RegisterAs(string email) => Refusal(server.Ask("authRegister", new { input = new { email, password = "Guessed4sure", username = "Wren", deviceId = eve.Device, sessionTicket = eve.Ticket } }));
    }

    [Fact]
    public async Task Who_names_a_players_referral_code_asks_to_be_his_friend()
    {
        using var server = new TestServer();
        await Register(server);
        var wren = await SignIn(server, "tablet");
        string code = Flag(await wren.Ask("authRefresh"), "TARVO_REFERRAL_CODE");
        // The code must work in lower case as well. An unknown code does not stop the
        // registration, but brings no request.
        foreach (string referralCode in new[] { code.ToLowerInvariant(), "ZZZZZZ" })
        {
            var guest = await server.NewGuest(referralCode);
            // The guest's id serves as name and address because it differs in each round, which
            // keeps both free.
            await server.Ask("authRegister", new { input = new { email = $"{guest.Id.ToLowerInvariant()}@example.org", password = c_Password, username = guest.Id, referralCode, deviceId = referralCode, sessionTicket = guest.Ticket } });
            Assert.Equal(referralCode != "ZZZZZZ", (await (await SignIn(server, "tablet")).List("friendsListGetReceivedRequests", "playFabId")).Contains(guest.Id));
        }
    }

    /// <summary>
    /// A guest who asks for a taken name is not refused but gets another. The order matters: Finch
    /// is free when first asked for, and only then is finch too close to it. The name also serves
    /// as device id, so that each request makes a new guest.
    /// </summary>
    [Fact]
    public async Task A_guest_cannot_borrow_a_name()
    {
        using var server = new TestServer();
        await Register(server);
        string[] wanted = ["wREN", "Wren\u200b", "Finch", "finch"];
        var names = new List<string>();
        foreach (var username in wanted)
            names.Add((await server.Ask("authGuest", new { input = new { deviceId = username, username } }))["infoPayload"]!["playerProfile"]!["displayName"]!.ToString());
        Assert.Equal("Finch", names[2]);
        Assert.All([0, 1, 3], i => Assert.NotEqual(wanted[i], names[i]));
    }

    /// <summary>
    /// Ten wrong guesses spend the limit, and then even the right password is refused, so the
    /// refusal does not show that it was right. After eleven minutes it is accepted again.
    /// </summary>
    [Fact]
    public async Task Passwords_cannot_be_guessed_one_after_the_other()
    {
        using var server = new TestServer();
        await Register(server);
        for (var i = 0; i < 10; i++) Assert.Equal("WRONG_CREDENTIALS", await Refusal(SignIn(server, "phone", $"Guess number {i}")));
        Assert.Equal("TOO_MANY_ATTEMPTS", await Refusal(SignIn(server, "phone")));
        server.Clock.Now += TimeSpan.FromMinutes(11);
        await SignIn(server, "phone");
    }

    [Fact]
    public async Task Nothing_secret_is_stored_as_it_is()
    {
        using var server = new TestServer();
        await Register(server);
        var player = await SignIn(server, "a-device-id-that-opens-a-guest");
        // Latin-1 turns each byte into one character, so text can be found even inside binary
        // files.
        var stored = string.Concat(Directory.GetFiles(server.Folder).Select(file => Encoding.Latin1.GetString(File.ReadAllBytes(file))));
        // Shows that the search does find stored text; without it, the checks below would also
        // pass on empty files.
        Assert.Contains("Wren", stored);
        Assert.All([c_Password, player.Ticket, player.Device], secret => Assert.DoesNotContain(secret, stored));
    }

    [Fact]
    public async Task Deleting_leaves_only_a_mark()
    {
        using var server = new TestServer();
        await Register(server);
        // The friend is there to look from outside: after the deletion his list must be empty, and
        // the profile he sees must be a nameless one marked as deleted.
        var (wren, friend) = (await SignIn(server, "phone"), await server.NewGuest());
        await wren.Ask("friendsListSendRequest", new { friendId = friend.Id });
        await friend.Ask("friendsListAcceptRequest", new { friendId = wren.Id });

        Assert.True(await wren.Is("playerProfileDeleteAccount", new { deleteType = "tarvo" }));
        Assert.Equal("WRONG_CREDENTIALS", await Refusal(SignIn(server, "phone")));
        Assert.Empty(await friend.List("friendsListGetFriends", "playFabId"));
        var left = (await friend.Ask("playerProfileGetPublicProfiles", new { ids = new[] { wren.Id } }))[0]!;
        Assert.Equal(("true", "", 0), (left["isDeleted"]!.ToString(), left["playFabDisplayName"]!.ToString(), wren.Owned("Ridev")));
    }

    /// <summary>
    /// Sends no session ticket, so the new account takes over no guest's player.
    /// </summary>
    static Task Register(TestServer server, string email = c_Email, string username = "Wren") =>
        server.Ask("authRegister", new { input = new { email, password = c_Password, username, deviceId = "phone" } });

    /// <summary>
    /// The address is fixed to c_Email, so only that account can sign in here.
    /// </summary>
    static async Task<TestPlayer> SignIn(TestServer server, string device, string password = c_Password) =>
        new(server, device, await server.Ask("authLogin", new { input = new { email = c_Email, password, deviceId = device } }));

    static async Task<int> ClaimEverything(TestPlayer player)
    {
        await player.Ask("mailboxInboxClaimAll");
        return player.Owned("Crystal");
    }

    /// <summary>
    /// Fails the test when the call succeeds, or throws anything other than exactly a
    /// RefusedException.
    /// </summary>
    static async Task<string> Refusal(Task call) => (await Assert.ThrowsAsync<RefusedException>(() => call)).Code;

    /// <summary>
    /// Gives the value as text, so flags compare with "true" and "false". A missing key throws.
    /// </summary>
    static string Flag(System.Text.Json.Nodes.JsonNode login, string key) => login["infoPayload"]!["userReadOnlyData"]![key]!["value"]!.ToString();

    /// <summary>
    /// Expects exactly one letter for the purpose and one line in it that starts with http. A
    /// second letter of the same kind must therefore take the first one's place, or Single throws.
    /// </summary>
    static string Link(TestServer server, string purpose) =>
        File.ReadAllLines(Directory.GetFiles(Path.Combine(server.Folder, "outbox"), $"*{purpose}*").Single()).Single(line => line.StartsWith("http"));
}
