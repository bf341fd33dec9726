/*
 * Checks whom the services forget, so that guests who come once do not pile up, and who is spared.
 * Most tests build a Passersby with small limits of their own and run it through LetGo on the
 * store of a test server, whose clock they move by hand. That a player is gone shows in two ways:
 * the same device or account signs in and gets another id, or the heartbeat of the old session is
 * refused.
 */
using PawBrawl.LocalServices.Accounts;
using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Content;

namespace PawBrawl.LocalServices.Tests;

public sealed class PassersbyTests
{
    [Fact]
    public async Task Guests_who_did_nothing_and_stayed_away_are_forgotten()
    {
        using var server = new TestServer();
        // A device that signs in again gets the same player as long as that player exists, so
        // comparing ids later shows who was forgotten.
        var (ada, eve) = (await server.NewGuest("ada's"), await server.NewGuest("eve's"));
        await ada.Ask("friendsListAcceptRequest", new { friendId = (await ada.List("friendsListGetReceivedRequests", "playFabId"))[0] });
        server.Clock.Now += TimeSpan.FromDays(15);
        // No LetGo here: the server itself has to forget Eve while the hundred newcomers begin.
        for (int i = 0; i < 100; i++) await server.NewGuest();
        Assert.Equal(ada.Id, (await server.NewGuest("ada's")).Id);
        Assert.NotEqual(eve.Id, (await server.NewGuest("eve's")).Id);

        // Ada has a friend, and would be missed; but not where there are too many like her.
        server.Clock.Now += TimeSpan.FromDays(15);
        // Those with an account cannot be forgotten, so nobody makes room for them.
        server.Server.Backend.Store.Write(data => data.Run("INSERT INTO accounts SELECT id, id, id, '', 1, id, '', 0, 0, 0, id FROM players WHERE islander = 0 AND id <> ?1", ada.Id));
        // Everybody but Ada has an account now, so she is the only guest who counts, far below the
        // limit of 50.
        Forget();
        Assert.Equal(ada.Id, (await server.NewGuest("ada's")).Id);
        server.Clock.Now += TimeSpan.FromDays(15);
        // Without accounts the hundred newcomers count as guests again. That is more than 50, so
        // this time having a friend does not save Ada.
        server.Server.Backend.Store.Write(static data => data.Run("DELETE FROM accounts"));
        Forget();
        Assert.NotEqual(ada.Id, (await server.NewGuest("ada's")).Id);

        // Only the limit of 50 can be reached here; the other two lie far above the number of
        // guests. The function that says when a player was last there knows of nobody.
        void Forget() => LetGo(new Passersby(most: 50, mostOfAddress: 500, mostAtOnce: 1000, static _ => null), server);
    }

    /// <summary>Otherwise a program could be so many that nobody behind its address could begin any more.</summary>
    [Fact]
    public async Task Where_too_many_guests_begin_those_who_are_away_make_room()
    {
        using var server = new TestServer();
        var (eve, veteran, ada, ben) = (await server.NewGuest(), await server.NewGuest(), await server.NewGuest(), await server.NewGuest());
        // Eve's program has made her a friend, but Cleo was there for some minutes.
        var cleo = await server.NewGuest();
        await eve.Ask("friendsListAcceptRequest", new { friendId = (await eve.List("friendsListGetReceivedRequests", "playFabId"))[0] });
        // Five guests have begun at one address that may have two, while the limit of 100 for all
        // is far away. Ada counts as present at this very moment.
        var passersby = new Passersby(most: 100, mostOfAddress: 2, mostAtOnce: 5, player => player == ada.Id ? server.Clock.Now : null);
        server.Clock.Now += TimeSpan.FromMinutes(2);
        // Each of the others now has a reason to stay: the veteran a battle, Cleo five half
        // minutes of presence, Ben another address, and Ada is there. Eve has only her friend.
        server.Server.Backend.Store.Write(data =>
        {
            data.Run("UPDATE players SET battles = 1 WHERE id = ?1", veteran.Id);
            data.Run("UPDATE players SET half_minutes = 5 WHERE id = ?1", cleo.Id);
            Passersby.Add(data, ben.Id, "ben's");
        });
        LetGo(passersby, server);
        foreach (var guest in (TestPlayer[])[veteran, ada, ben, cleo]) await guest.Ask("playerProfileHeartbeat");
        await Assert.ThrowsAsync<RefusedException>(() => eve.Ask("playerProfileHeartbeat"));
    }

    /// <summary>Their program says a word a minute for each: there was no end to them.</summary>
    [Fact]
    public async Task Where_thousands_of_guests_never_go_others_begin_when_those_have_been_there_for_long()
    {
        using var server = new TestServer();
        var eves = new[] { await server.NewGuest(), await server.NewGuest(), await server.NewGuest() };
        // Everybody counts as present at all times, so nobody here can be let go for being away.
        var passersby = new Passersby(most: 100, mostOfAddress: 2, mostAtOnce: 3, _ => server.Clock.Now);
        server.Clock.Now += TimeSpan.FromMinutes(2);
        Begin("ada's");
        for (int i = 0; i < 2; i++) Assert.Throws<ApiError>(() => Begin("127.0.0.1"));
        // After two minutes the three at this address were too new to give way, so a newcomer
        // there was refused, though not one elsewhere. Now, after fourteen minutes, they have been
        // there long enough.
        server.Clock.Now += TimeSpan.FromMinutes(12);
        for (int i = 0; i < 2; i++) Begin("127.0.0.1");
        LetGo(passersby, server);
        foreach (var eve in eves) await Assert.ThrowsAsync<RefusedException>(() => eve.Ask("playerProfileHeartbeat"));

        void Begin(string address) => server.Server.Backend.Store.Write(data => passersby.MakeRoomAt(address, data, server.Clock.Now));
    }

    /// <summary>A program made four thousand accounts a day, and each kept as much as somebody who plays.</summary>
    [Fact]
    public async Task Who_made_an_account_and_never_came_back_to_play_begins_anew_with_it()
    {
        using var server = new TestServer();
        var login = new { email = "ada@example.org", password = "right-right", deviceId = "ada's" };
        await server.Hosted("RegisterUser", new { login.email, login.password, login.deviceId, username = "Ada.L" });
        string first = await SignIn();
        // One day short of the ninety or so after which an unused account loses its player, and
        // the same id must come back.
        server.Clock.Now += TimeSpan.FromDays(89);
        LetGo(NewPassersby(), server);
        Assert.Equal(first, await SignIn());
        // Who often met friends in private rooms is no stranger.
        foreach (int halfMinutes in (int[])[200, 5])
        {
            // She is the only player who is no islander. The 200 has to come first: with 5 her
            // player is forgotten, and the first id cannot come back after that.
            server.Server.Backend.Store.Write(data => data.Run("UPDATE players SET half_minutes = ?1 WHERE islander = 0", halfMinutes));
            // Each SignIn counts as a visit, so the days of absence have to pass anew in each
            // round.
            server.Clock.Now += TimeSpan.FromDays(91);
            LetGo(NewPassersby(), server);
            Assert.Equal(halfMinutes == 200, first == await SignIn());
        }

        static Passersby NewPassersby() => new(most: 50, mostOfAddress: 500, mostAtOnce: 1000, static _ => null);
        // The account itself outlives its player: the login works each time, and only the id tells
        // whether a new player stands behind it.
        async Task<string> SignIn() => new TestPlayer(server, login.deviceId, await server.Hosted("LoginWithEmail", login)).Id;
    }

    [Fact]
    public async Task Who_is_there_is_noted_also_when_the_clock_was_put_back()
    {
        using var server = new TestServer();
        var ada = await server.NewGuest();
        // The second heartbeat comes 31 seconds after the first, at a time that is still almost a
        // day before the sign-in. It has to be noted although it is earlier than what was noted
        // then.
        foreach (var passed in (TimeSpan[])[TimeSpan.FromDays(-1), TimeSpan.FromSeconds(31)])
        {
            server.Clock.Now += passed;
            await ada.Ask("playerProfileHeartbeat");
        }
        // The note may reach the store later than the heartbeat is answered, hence the wait, which
        // is in real time and not by the server's clock.
        Assert.True(SpinWait.SpinUntil(() => server.Server.Backend.Store.Read(data => data.Any("SELECT 1 FROM players WHERE id = ?1 AND last_seen = ?2", ada.Id, server.Clock.Now)), TimeSpan.FromSeconds(20)));
    }

    /// <summary>
    /// Choose picks those who may go and has to run before Forget, which is called until it returns
    /// false. Both happen in one write, so nothing else changes the store between them.
    /// </summary>
    static void LetGo(Passersby passersby, TestServer server) => server.Server.Backend.Store.Write(data =>
    {
        passersby.Choose(data, server.Clock.Now);
        while (passersby.Forget(data, server.Clock.Now)) { }
    });

    /// <summary>A program with 55,800 guests took all short names. Whoever came next was looked for one for ever, while nobody else could change anything.</summary>
    [Fact]
    public async Task Newcomers_find_a_name_however_many_are_taken()
    {
        using var server = new TestServer();
        var words = new ServiceContent(new LocalServerOptions { DataFolder = server.Folder }.ContentFolder).Islanders;
        server.Server.Backend.Store.Write(data =>
        {
            // Takes each pair of words with each number from 10 to 99, which makes 90 names a
            // pair. A battle each marks the owners as players, so that none of them is forgotten
            // to free a name.
            foreach (string name in words.FirstWords.SelectMany(first => words.SecondWords.SelectMany(second => Enumerable.Range(10, 90).Select(number => $"{first}{second}{number}"))))
                data.Run("INSERT INTO players (id, entity_id, name, created, last_login, last_seen, rating, battles) VALUES (?1, ?1, ?1, 0, 0, 0, 0, 1)", name);
        });
        // Nothing is left to assert: the test passes if this returns, and with it the search for a
        // name.
        await server.NewGuest();
    }
}
