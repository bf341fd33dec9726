/*
 * Tests how the local services answer a player whose game sends what it should not: forged rules,
 * foreign rooms, guessed passwords and codes, endless repetition. Two tests call MatchRules and
 * Turns directly; the others start a TestServer and talk to it over HTTP. There, NewGuest signs
 * players in, Ask goes through GraphQL and Hosted through the hosted interface, and a refusal
 * comes back as a RefusedException whose Code is compared. Limits that depend on time are passed
 * by moving server.Clock, not by waiting. Open and Request at the end hold the two calls that many
 * tests share.
 */
using System.Text.Json.Nodes;
using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Hosted;
using PawBrawl.LocalServices.Matches;
using PawBrawl.LocalServices.Tests.Matches;
using PawBrawl.Netplay.Sessions;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.LocalServices.Tests;

/// <summary>What somebody gains who has changed his game.</summary>
public sealed class StrangerTests
{
    /// <summary>
    /// Each case gives the wished cookie, the players, whether the match is paid and the rules that
    /// result. Without the private flag the wish is dropped: one player gets "True 0" and two get
    /// "True 1" with both on team 0. A cookie cut off in the middle counts as no wish. With the
    /// private flag the wish holds but the match is unpaid; the null seat, the seats without an id
    /// and that of eve, who is not in the party, vanish, and ada, who had none, gets team 0.
    /// </summary>
    [Theory]
    [InlineData("""{"BotsEnabled":false,"ForcedGameMode":1}""", "ada", true, "True 0 ")]
    [InlineData("""{"IsPrivateGameDedicatedServer":""", "ada", true, "True 0 ")]
    [InlineData("""{"BotsEnabled":false,"InitialPlayersWithTeamAssignment":[{"Entity":{"Id":"ben"},"TeamId":"1"}]}""", "ada ben", true, "True 1 ada0 ben0")]
    [InlineData("""{"IsPrivateGameDedicatedServer":true,"BotsEnabled":false,"ForcedGameMode":0,"InitialPlayersWithTeamAssignment":[null,{},{"Entity":{}},{"Entity":{"Id":"ben"},"TeamId":"1"},{"Entity":{"Id":"eve"},"TeamId":"7"}]}""", "ada ben", false, "False 0 ada0 ben1")]
    public void Who_chooses_the_rules_of_his_match_earns_nothing_in_it(string wish, string players, bool isPaid, string expected)
    {
        // The wish is read from text and the result is read back from the order's own cookie, so
        // both directions of the cookie format are tested along with the rules.
        var order = MatchRules.ForParty("session", "eu", PawBrawlServerSessionCookie.Read(wish), [.. players.Split(' ').Select(player => (player, player))], battles: 4);
        var rules = PawBrawlServerSessionCookie.Read(order.SessionCookie);
        Assert.Equal((isPaid, expected), (order.IsPaid, $"{rules.BotsEnabled} {(int)rules.ForcedGameMode} {string.Join(' ', rules.InitialPlayersWithTeamAssignment.Select(seat => seat.Entity.Id + seat.TeamId))}"));
        // More than a side holds would have nobody against them.
        Assert.Throws<ApiError>(() => MatchRules.ForParty("session", "eu", new(), [.. "abcd".Select(static player => ($"{player}", $"{player}"))], battles: 4));
    }

    [Fact]
    public async Task Proofs_open_one_session_and_are_shown_to_no_stranger()
    {
        // Launcher and server need each other: the server takes the launcher when it is built, and
        // the launcher gets the server afterwards. This must be done before the first match is
        // requested.
        var launcher = new IdleServers();
        using var server = new TestServer(launcher: launcher);
        launcher.Services = server;
        var (ada, eve) = (await server.NewGuest(), await server.NewGuest());
        await eve.Ask("playerProfileHeartbeat");
        string room = (await Request(ada, "{}"))["sessionId"] + "@1";
        // Check verifies a ticket with the server's own key and for one session name. It gives
        // Ada's id for the room she asked about, and null when a ticket for that room is held
        // against another name.
        Assert.Equal(ada.Id, Check(await ada.Hosted("FindRoom", new { name = room }), room)!.UserId);
        Assert.Null(Check(await ada.Hosted("FindRoom", new { name = room }), "another"));
        // Eve knows the name of the room but does not belong to the match, so her ticket is empty
        // while the request itself still succeeds.
        Assert.Equal("", (await eve.Hosted("FindRoom", new { name = room }))["ticket"]!.ToString());
        // Parties hand out the same kind of ticket, bound to the party's name in place of a match
        // room.
        Assert.Equal(ada.Id, Check(await Open(ada, "6ABCDE", isNew: true), "6ABCDE")!.UserId);

        // A room of her own can be where she is, and nowhere else.
        Assert.False((await Announce($"{Guid.NewGuid()}@1")).GetValue<bool>());
        // A name built from a random Guid, as the names of match rooms are, was answered with
        // false; this one has another shape and is accepted.
        Assert.True((await Announce("eve@1")).GetValue<bool>());
        var found = await ada.Hosted("FindRoom", new { name = "eve@1" });
        Assert.Equal((":4000", ""), (found["room"]!["address"]!.ToString(), found["ticket"]!.ToString()));

        Task<JsonNode> Announce(string name) => eve.Hosted("AnnounceRoom", new { name, region = "eu", address = "203.0.113.9:4000" });
        SessionTicket? Check(JsonNode answer, string session) => SessionTicket.Check(answer["ticket"]!.ToString(), session, server.Server.TicketKey, DateTimeOffset.UtcNow);
    }

    [Fact]
    public async Task No_page_that_a_player_has_open_asks_in_his_place()
    {
        using var server = new TestServer();
        // A browser adds an Origin header to such posts, and the game's calls in these tests carry
        // none. The value here is the server's own scheme, host and port, so even a page from the
        // same address must be turned away. TestServer.Post cannot be used, because it insists on
        // status 200.
        using var http = new HttpClient { BaseAddress = server.Server.Address, DefaultRequestHeaders = { { "Origin", server.Server.Address.GetLeftPart(UriPartial.Authority) } } };
        foreach (string path in (string[])["graphql", "hosted/FindRoom"]) Assert.Equal(403, (int)(await http.PostAsync(path, new StringContent("{}"), TestContext.Current.CancellationToken)).StatusCode);
    }

    [Fact]
    public async Task One_guest_has_one_match_however_often_he_asks()
    {
        var launcher = new IdleServers();
        using var server = new TestServer(launcher: launcher);
        launcher.Services = server;
        var (ada, eve) = (await server.NewGuest(), await server.NewGuest());
        // Nor can he take others along who have never been in a party with him.
        await Assert.ThrowsAsync<RefusedException>(() => Request(eve, "{}", ada));
        // Request puts a fresh Guid into each call, so forty equal answers can only mean that the
        // server returned the match that was already there. They run at once to catch two orders
        // being placed side by side.
        var answers = await Task.WhenAll(Enumerable.Range(0, 40).Select(_ => Request(eve, "{}")));
        Assert.Single(answers.Select(answer => answer["sessionId"]!.ToString()).Distinct());
        // Once he has been there he gets another, while the first one ends; and then no more.
        for (int i = 0; i < 2; i++) await eve.Hosted("FindRoom", new { name = (await Request(eve, "{}"))["sessionId"] + "@1" });
        // The loop visited the first match and then a second one. This request is expected to stay
        // open, so it is raced against half a second: WhenAny must return the delay and not the
        // request.
        var third = Request(eve, "{}");
        Assert.NotEqual(third, await Task.WhenAny(third, Task.Delay(500, TestContext.Current.CancellationToken)));
        // Two orders in all: the refused request with Ada and the forty parallel ones added
        // nothing beyond the first match.
        Assert.Equal(2, launcher.Orders.Length);
    }

    [Fact]
    public async Task Thousands_of_new_guests_leave_match_servers_to_others()
    {
        var launcher = new IdleServers();
        using var server = new TestServer(launcher: launcher);
        launcher.Services = server;
        var ada = await server.NewGuest();
        // One battle on record is what sets Ada apart from the new guests, so that she still gets
        // a server below when they are refused.
        server.Server.Backend.Store.Write(data => { data.Run("UPDATE players SET battles = 1 WHERE id = ?1", ada.Id); });
        // Evaluated from left to right in whole numbers, which comes to three per processor: with
        // 4 processors 8 * 4 * 3 / 8 = 12. One guest more than that is signed in, and he is the
        // one who must be refused.
        int most = 8 * Environment.ProcessorCount * 3 / 8;
        var guests = await Task.WhenAll(Enumerable.Range(0, most + 1).Select(_ => server.NewGuest()));
        // One after the other, so that exactly these guests hold their matches before the last one
        // asks.
        foreach (var guest in guests[..most]) await Request(guest, "{}");
        Assert.Equal("NO_SERVER", (await Assert.ThrowsAsync<RefusedException>(() => Request(guests[most], "{}"))).Code);
        await Request(ada, "{}");

        // Those to which nobody comes are soon there for others.
        server.Clock.Now += TimeSpan.FromMinutes(1);
        // The manual clock jumps at once, but a server need not be free at that very moment, so
        // this asks again every 100 ms for up to 20 seconds of real time. After that the filter no
        // longer matches and the refusal fails the test.
        for (var end = DateTime.UtcNow.AddSeconds(20); ;)
            try
            {
                await Request(guests[most], "{}");
                break;
            }
            catch (RefusedException) when (DateTime.UtcNow < end) { await Task.Delay(100, TestContext.Current.CancellationToken); }
    }

    /// <summary>Each of these would make every list fail in which the player stands.</summary>
    [Theory]
    [InlineData("FashionLoadout", """{"Equipment":{},"Equipment":{}}""")]
    [InlineData("FashionLoadout", """{"AvatarSkin":{"a":1,"\u0061":2}}""")]
    [InlineData("FashionLoadout", """{"AvatarSkin":{"a":"\ud800"}}""")]
    [InlineData("FashionLoadout", """{"AvatarSkin":{"\ud800":1}}""")]
    [InlineData("FashionLoadout", """{"AvatarSkin":{"a":1e999999}}""")]
    [InlineData("FashionLoadout", "[[[[[[[[[[[[[[[[[[[[1]]]]]]]]]]]]]]]]]]]]")]
    [InlineData("BuddiesTeam", """{"BuddiesSlot":[{"IDBuddy":"\ud800"}]}""")]
    public async Task Nobody_can_write_what_others_cannot_read(string key, string text)
    {
        using var server = new TestServer();
        var (ada, eve) = (await server.NewGuest(), await server.NewGuest());
        await Assert.ThrowsAsync<RefusedException>(() => eve.Hosted("UpdateUserData", new { data = new Dictionary<string, string> { [key] = text }, permission = "Public" }));

        // Some may have got in before.
        server.Server.Backend.Store.Write(data => PlayerData.Set(data, eve.Id, key, text, isPublic: true, server.Clock.Now));
        // The request puts Eve into a list that Ada reads. With the bad text stored directly, past
        // the check on writing, the list must still answer and still name Eve.
        await eve.Ask("friendsListSendRequest", new { friendId = ada.Id });
        Assert.Contains(eve.Id, await ada.List("friendsListGetReceivedRequests", "playFabId"));
    }

    [Fact]
    public async Task Strangers_who_guess_a_password_lock_out_only_themselves()
    {
        using var server = new TestServer();
        await server.Hosted("RegisterUser", new { email = "ada@example.org", username = "Ada.L", password = "right-right", deviceId = "ada's" });
        // The ten wrong tries are each answered as wrong; the eleventh is refused although its
        // password is right. Both devices call from the same machine, so it is the device id that
        // decides who is locked out, not the account.
        for (int i = 0; i < 10; i++) Assert.Equal("WRONG_CREDENTIALS", await SignIn("wrong", "eve's"));
        Assert.Equal("TOO_MANY_ATTEMPTS", await SignIn("right-right", "eve's"));
        Assert.Equal("", await SignIn("right-right", "ada's"));

        // Gives "" on success and the code otherwise. A failure can arrive in two ways, as an
        // "error" within the data or as an exception thrown by Hosted, and both are brought to one
        // string here.
        async Task<string> SignIn(string password, string deviceId)
        {
            try { return (await server.Hosted("LoginWithEmail", new { email = "ada@example.org", password, deviceId }))["error"]?.ToString() ?? ""; }
            catch (RefusedException e) { return e.Code; }
        }
    }

    /// <summary>They had waited for their password already, and were let in before everybody else: four addresses made others wait for three seconds.</summary>
    [Fact]
    public async Task Who_signs_in_with_a_password_stands_in_line_with_all_who_change_something()
    {
        var turns = new Turns(TimeProvider.System);
        // Everybody who is served waits for begin, so nobody finishes before all twenty of Eve's
        // changes and Ada's one have lined up.
        var (begin, served) = (new TaskCompletionSource(), new List<string>());
        var eves = Enumerable.Range(0, 20).Select(_ => turns.Change("eve's", () => Serve("eve")).AsTask()).ToList();
        var ada = turns.Take(Caller.Stranger("ada's"), cost: 1, length: 0, ETurn.Change, TestContext.Current.CancellationToken, () => Serve("ada")).AsTask();
        begin.SetResult();
        await Task.WhenAll([.. eves, ada]);
        // Index 1 means that Ada came right after the one change of Eve's that was under way. In
        // plain order of arrival she would be at 20.
        Assert.Equal(1, served.IndexOf("ada"));

        async ValueTask<object?> Serve(string who)
        {
            await begin.Task;
            served.Add(who);
            return null;
        }
    }

    [Fact]
    public async Task Nobody_can_fill_the_memory_the_disk_or_the_list_of_parties()
    {
        using var server = new TestServer();
        var eve = await server.NewGuest();
        string book = new('x', 200_000);
        // Text of 200,000 characters is refused wherever it would be kept: here as the name of a
        // region in a ticket, next as an email address.
        await Assert.ThrowsAsync<RefusedException>(() => eve.Hosted("CreateMatchmakingTicket", new { queueName = "Main", creator = new { attributes = new { Latencies = new[] { new { Region = book, Latency = 1 } } } } }));
        await Assert.ThrowsAsync<RefusedException>(() => server.Hosted("LoginWithEmail", new { email = book, password = "12345678", deviceId = "d" }));
        // The first 4,000 characters fit and a second key of the same size does not, so the limit
        // applies to all that a player has stored together and not to each value.
        await Save(0);
        await Assert.ThrowsAsync<RefusedException>(() => Save(1));
        // Doubling the value behind the services' back leaves Eve above the limit. Then even one
        // more character is refused, while writing the key again with 4,000 in place of 8,000 is
        // allowed, since it makes the total smaller. Without that exception she could never get
        // below the limit.
        server.Server.Backend.Store.Write(static data => { data.Run("UPDATE player_data SET value = value || value"); });
        await Assert.ThrowsAsync<RefusedException>(() => eve.Hosted("UpdateUserData", new { data = new { more = "x" } }));
        await Save(0); // less than was kept
        for (int i = 0; i < 30; i++) await Open(eve, $"EVE{i}", isNew: true);
        // Of the last ten parties only EVE29 can still be found: one who begins party after party
        // without staying does not pile them up.
        for (int i = 20; i < 30; i++) Assert.Equal(i == 29, (await Open(eve, $"EVE{i}"))["room"] != null);

        Task Save(int i) => eve.Hosted("UpdateUserData", new { data = new Dictionary<string, string> { [$"{i}"] = book[..4_000] } });
    }

    [Fact]
    public async Task With_an_account_whoever_was_in_as_the_guest_is_out()
    {
        using var server = new TestServer();
        // Both sign in with the same device id, as somebody could who had learned it. Eve also
        // links an identifier of her own, as a second way back in.
        var ada = await server.NewGuest("ada's");
        var eve = await server.NewGuest("ada's");
        await eve.Hosted("LinkCustomId", new { customId = "eve's-custom-identifier" });
        var login = new { email = "ada@example.org", password = "right-right", deviceId = "ada's" };
        // The ticket says which guest becomes the account. Ada therefore keeps her player id and
        // her session, while Eve's session and her linked identifier both stop working.
        await server.Hosted("RegisterUser", new { login.email, login.password, login.deviceId, username = "Ada.L", sessionTicket = ada.Ticket });
        Assert.Equal(ada.Id, (await ada.Ask("authRefresh"))["playFabId"]!.ToString());
        await Assert.ThrowsAsync<RefusedException>(() => eve.Ask("authRefresh"));
        // With createAccount false the call asks for no new player, so a refusal shows that the
        // identifier leads nowhere any more.
        await Assert.ThrowsAsync<RefusedException>(() => server.Hosted("LoginWithCustomId", new { customId = "eve's-custom-identifier", createAccount = false, deviceId = "eve's" }));
    }

    [Fact]
    public async Task Nobody_is_asked_or_invited_over_and_over()
    {
        using var server = new TestServer();
        var (ada, eve) = (await server.NewGuest(), await server.NewGuest());
        // In each round the second request meets one that is still open and passes without an
        // error. After three rejections the next request is refused by name, and nothing new
        // stands in Ada's list.
        for (int i = 0; i < 3; i++)
        {
            await eve.Ask("friendsListSendRequest", new { friendId = ada.Id });
            await eve.Ask("friendsListSendRequest", new { friendId = ada.Id });
            Assert.True(await ada.Is("friendsListRejectRequest", new { friendId = eve.Id }));
        }
        Assert.Equal("TOO_MANY_ATTEMPTS: That was too often for today. Please try again tomorrow.", (await Assert.ThrowsAsync<RefusedException>(() => eve.Ask("friendsListSendRequest", new { friendId = ada.Id }))).Message);
        Assert.DoesNotContain(eve.Id, await ada.List("friendsListGetReceivedRequests", "playFabId"));

        // Who has refused can still change his mind.
        await ada.Ask("friendsListSendRequest", new { friendId = eve.Id });
        await eve.Ask("friendsListAcceptRequest", new { friendId = ada.Id });
        // Held until the end of the test, so that Eve is in her party while she invites.
        using var party = await eve.Enter("EVE8", isNew: true);
        await eve.Ask("partyInvite", new { partyId = "EVE8", partyType = "Squad", friendsIds = new[] { ada.Id } });

        // Nor can he ask her again each time that she has answered.
        int asked = 0;
        // Each round counts an invitation that Ada can see, removes it and has Eve invite again.
        // The first and three more appear, so asked reaches 4; the fifth call raises no error but
        // shows her nothing. The bound of 9 only keeps the loop from running on if the limit is
        // gone.
        for (; asked < 9 && (await ada.List("partyGetPlayerInvites", "id")).Contains("EVE8"); asked++)
        {
            Assert.True(await ada.Is("partyRemovePlayerInvitationToParty", new { partyId = "EVE8" }));
            await eve.Ask("partyInvite", new { partyId = "EVE8", partyType = "Squad", friendsIds = new[] { ada.Id } });
        }
        Assert.Equal(4, asked);

        // Nor by one after the other of a stranger's guests, who may also name her code when they make accounts.
        await server.Ask("authRegister", new { input = new { email = "ada@example.org", username = "AdaLove", password = "right-right", deviceId = ada.Device, sessionTicket = ada.Ticket } });
        string referralCode = (await ada.Hosted("GetUserReadOnlyData"))["data"]!["TARVO_REFERRAL_CODE"]!.ToString();
        // Holds the distinct times at which Ada's notice was last renewed. The clock moves a
        // second per guest, so each renewal would add an entry.
        var told = new HashSet<string>();
        for (int i = 0; i < 12; i++)
        {
            server.Clock.Now += TimeSpan.FromSeconds(1);
            var guest = await server.NewGuest();
            // Even rounds send a friend request and odd ones register with Ada's referral code;
            // both count towards the same notice. Single also demands that there is exactly one
            // such notice each time, however many guests have asked.
            if (i % 2 == 0) await guest.Ask("friendsListSendRequest", new { friendId = ada.Id });
            else await server.Ask("authRegister", new { input = new { email = $"{i}@example.org", username = $"Guest{i}", password = "right-right", referralCode, deviceId = guest.Device, sessionTicket = guest.Ticket } });
            told.Add((await ada.Ask("playerProfileHeartbeatWithNotifications")).AsArray().Single(static news => news!["type"]!.ToString() == "FRIEND_REQUEST")!["lastUpdate"]!.ToString());
        }
        // Twelve guests would give twelve times if each of them renewed the notice.
        Assert.InRange(told.Count, 1, 5);
    }

    /// <summary>Each is a file, and there is room for so many: the letters of others would go. Any of their links works.</summary>
    [Fact]
    public async Task Nobody_has_letters_written_for_ever()
    {
        using var server = new TestServer();
        await server.Hosted("RegisterUser", new { email = "ada@example.org", username = "Ada.L", password = "right-right", deviceId = "ada's" });
        var letters = new HashSet<string>();
        // Every request is answered with true, so the sender cannot tell whether a letter was
        // written. Single demands that exactly one letter lies in the outbox each time, and the
        // thirty requests yield only ten different file names.
        for (int i = 0; i < 30; i++)
        {
            server.Clock.Now += TimeSpan.FromSeconds(31);
            Assert.True((await server.Hosted("SendRecoveryMail", new { email = "ada@example.org" })).GetValue<bool>());
            letters.Add(Directory.GetFiles(Path.Combine(server.Folder, "outbox"), "*reset*").Single());
        }
        Assert.Equal(10, letters.Count);
    }

    [Fact]
    public async Task Hundreds_of_guests_from_one_place_do_not_find_a_party_by_trying_codes()
    {
        using var server = new TestServer();
        var ada = await server.NewGuest();
        await Open(ada, "6ABCDE", isNew: true);
        // Fifty guests with ten wrong codes each make 500 misses, and each guest alone stays
        // within what is allowed. The next guest has not tried anything yet and is refused even
        // with the right code, so the misses are counted beyond the single guest.
        foreach (var guest in await Task.WhenAll(Enumerable.Range(0, 50).Select(_ => server.NewGuest())))
            for (int i = 0; i < 10; i++) Assert.Null((await Open(guest, $"6{i}"))["room"]);
        var next = await server.NewGuest();
        Assert.Equal("TOO_MANY_ATTEMPTS", (await Assert.ThrowsAsync<RefusedException>(() => Open(next, "6ABCDE"))).Code);
        // Ada is in the party already and must not suffer from the guessing of others.
        Assert.NotNull((await Open(ada, "6ABCDE"))["room"]);

        // Nor by beginning parties under them: who has begun too many hears the same of a name that is taken.
        server.Clock.Now += TimeSpan.FromMinutes(11);
        for (int i = 0; i < 30; i++) await Open(next, $"7{i}", isNew: true);
        // One of these names is taken and the other is free. The same code for both keeps a
        // refusal from telling which parties exist.
        foreach (string name in (string[])["6ABCDE", "6ABCDF"])
            Assert.Equal("TOO_MANY_ATTEMPTS", (await Assert.ThrowsAsync<RefusedException>(() => Open(next, name, isNew: true))).Code);
    }

    [Fact]
    public async Task Whoever_begins_and_deletes_players_leaves_nothing_behind()
    {
        using var server = new TestServer();
        var login = new { email = "eve@example.org", password = "right-right", deviceId = "eve's" };
        await server.Hosted("RegisterUser", new { login.email, login.password, login.deviceId, username = "Eve.L" });
        var helper = await server.NewGuest();
        // Taken after Eve's account and the helper exist, as the number to which the table must
        // return.
        int players = Count("players");
        var guest = await server.NewGuest();
        await helper.Ask("friendsListSendRequest", new { friendId = guest.Id });
        await guest.Ask("friendsListAcceptRequest", new { friendId = helper.Id });
        await guest.Ask("playerProfileDeleteAccount", new { deleteType = "game" });
        // Each round signs in, gives the player a row in another table and deletes him. The count
        // of 0 below shows that rows belonging to a player go with him.
        for (int i = 0; i < 10; i++)
        {
            var eve = new TestPlayer(server, login.deviceId, await server.Hosted("LoginWithEmail", login));
            server.Server.Backend.Store.Write(data => { data.Run("INSERT INTO roaming_buddies (id, owner, growth, energy, fullness) VALUES ('8a2a1072b59ffff-0', ?1, 0, 5, 1)", eve.Id); });
            await eve.Ask("playerProfileDeleteAccount", new { deleteType = "game" });
        }
        Assert.Equal((players, 0), (Count("players"), Count("roaming_buddies")));
        // Ten rounds were allowed and the next sign-in is refused. With autoBind false it still
        // succeeds, but binding a guest with the ticket from it meets the same limit, so the
        // detour gains nothing.
        Assert.Equal("TOO_MANY_ATTEMPTS", (await Assert.ThrowsAsync<RefusedException>(() => server.Hosted("LoginWithEmail", login))).Code);
        var glimpse = await server.Hosted("LoginWithEmail", new { login.email, login.password, login.deviceId, autoBind = false });
        var input = new { loggedInAccountSessionTicket = glimpse["sessionTicket"], guestAccountSessionTicket = (await server.NewGuest(login.deviceId)).Ticket, login.deviceId };
        Assert.Equal("TOO_MANY_ATTEMPTS", (await Assert.ThrowsAsync<RefusedException>(() => server.Ask("authBind", new { input }))).Code);

        // A table name cannot be an SQL parameter, so it is put into the text; pass only literals,
        // as the calls above do.
        int Count(string table) => server.Server.Backend.Store.Read(data => data.Count($"SELECT COUNT(*) FROM {table}"));
    }

    /// <summary>
    /// Looks a party up, or begins it when isNew is set, without entering it. An unknown name gives
    /// an answer whose "room" is null, not an exception. To stay inside, use TestPlayer.Enter.
    /// </summary>
    static Task<JsonNode> Open(TestPlayer player, string name, bool isNew = false) => player.Hosted("OpenParty", new { name, region = "eu", version = "1", mostPlayers = 3, partyType = 1, isNew });

    /// <summary>
    /// The asker comes first among the players, then his friends. The cookie carries the rules he
    /// wishes for, and "{}" wishes nothing.
    /// </summary>
    static Task<JsonNode> Request(TestPlayer player, string cookie, params TestPlayer[] friends) => player.Hosted("RequestMultiplayerServer", new
    {
        buildAlias = "main", preferredRegions = new[] { "WestEurope" }, sessionId = Guid.NewGuid(), initialPlayers = new[] { player.Id }.Concat(friends.Select(friend => friend.Id)), sessionCookie = cookie,
    });
}
