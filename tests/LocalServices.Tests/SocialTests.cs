/*
 * Covers what players do with one another: friend requests and friendships, party invitations,
 * name search, and the islanders who greet a newcomer. Each test has its own TestServer and acts
 * through guests' requests, while larger crowds are written straight into the tables. Several
 * tests crowd a list and check that the one entry that matters can still be found in it. Who is
 * online, how old an invitation is and when strangers answer follow server.Clock, which stands
 * still unless a test moves it. Enter holds a player in a party until its result is disposed, and
 * invitations depend on that presence.
 */
using System.Text.Json.Nodes;

namespace PawBrawl.LocalServices.Tests;

public class SocialTests
{
    /// <summary>
    /// Ben asks first, and sixty guests follow. A list that kept only the newest requests would
    /// push his out.
    /// </summary>
    [Fact]
    public async Task A_friends_request_is_seen_however_many_guests_ask_too()
    {
        using var server = new TestServer();
        var (ada, ben) = (await server.NewGuest(), await server.NewGuest());
        await ben.Ask("friendsListSendRequest", new { friendId = ada.Id });
        for (int i = 0; i < 60; i++)
        {
            // Each guest asks a second later than the one before, so Ben's request is clearly the
            // oldest.
            server.Clock.Now += TimeSpan.FromSeconds(1);
            var eve = await server.NewGuest();
            // The request may be refused once too many are open. The insert after it puts the row
            // in regardless, and leaves it alone if the request did get through.
            try { await eve.Ask("friendsListSendRequest", new { friendId = ada.Id }); }
            catch (RefusedException) { } // she had many of them already
            // And from other places.
            server.Server.Backend.Store.Write(data => { data.Run("INSERT OR IGNORE INTO friend_requests (sender, receiver, sent) VALUES (?1, ?2, ?3)", eve.Id, ada.Id, server.Clock.Now); });
        }
        Assert.Contains(ben.Id, await ada.List("friendsListGetReceivedRequests", "playFabId"));
    }

    /// <summary>
    /// Follows one friendship from the request to its end and checks at each step that both sides
    /// see the same.
    /// </summary>
    [Fact]
    public async Task A_friend_request_is_sent_accepted_and_the_friendship_ended()
    {
        using var server = new TestServer();
        var (ada, ben) = (await server.NewGuest(), await server.NewGuest());
        Assert.True(await ada.Is("friendsListSendRequest", new { friendId = ben.Id }));
        Assert.Contains(ada.Id, await ben.List("friendsListGetReceivedRequests", "playFabId"));
        Assert.Equal([ben.Id], await ada.List("friendsListGetSentRequests", "playFabId"));
        // Ada sent the request, so she cannot accept it in Ben's name; she gets false, and the
        // request stays open for him.
        Assert.False(await ada.Is("friendsListAcceptRequest", new { friendId = ben.Id }));

        Assert.True(await ben.Is("friendsListAcceptRequest", new { friendId = ada.Id }));
        Assert.Equal([ben.Id], await ada.List("friendsListGetFriends", "playFabId"));
        var ping = (await ada.Ask("playerProfileHeartbeatWithNotifications", new { filterByType = new[] { "FRIEND_ACCEPT" } }))[0]!;
        // The client hands back the time of the last notice it saw, under a key spelled
        // differently from the type: friendAccept for FRIEND_ACCEPT. With it the same notice is
        // not told twice.
        var seen = new { friendAccept = ping["lastUpdate"]!.ToString() };
        Assert.Empty((await ada.Ask("playerProfileHeartbeatWithNotifications", new { filterByType = new[] { "FRIEND_ACCEPT" }, lastNotificationUpdates = seen })).AsArray());

        Assert.True(await ada.Is("friendsListRemoveFriend", new { friendId = ben.Id }));
        // Ada alone ended it, but the friendship goes on both sides, and Ben is told by a notice
        // of his own.
        Assert.Empty(await ben.List("friendsListGetFriends", "playFabId"));
        Assert.Contains("FRIEND_DELETE", await ben.List("playerProfileHeartbeatWithNotifications", "type"));
    }

    /// <summary>
    /// Online friends come first, whatever the order in which they were made.
    /// </summary>
    [Fact]
    public async Task Friends_who_are_there_stand_before_those_who_are_not()
    {
        using var server = new TestServer();
        var (ada, ben, cleo) = (await server.NewGuest(), await server.NewGuest(), await server.NewGuest());
        foreach (var friend in new[] { ben, cleo })
        {
            await ada.Ask("friendsListSendRequest", new { friendId = friend.Id });
            await friend.Ask("friendsListAcceptRequest", new { friendId = ada.Id });
            server.Clock.Now += TimeSpan.FromSeconds(20);
        }
        // The clock moved 20 seconds after each friend. Ben was last heard 40 seconds ago, while
        // this heartbeat makes Cleo present now, so she moves ahead of him.
        await cleo.Ask("playerProfileHeartbeat", new { });
        Assert.Equal([cleo.Id, ben.Id], await ada.List("friendsListGetFriends", "playFabId"));
    }

    /// <summary>
    /// Follows one invitation through its conditions: the guest must be a friend, the inviter must
    /// belong to the party, somebody must be in it, and not too much time may have passed.
    /// </summary>
    [Fact]
    public async Task Only_friends_get_invitations_and_only_for_a_while()
    {
        using var server = new TestServer();
        var (ada, ben, eve) = (await server.NewGuest(), await server.NewGuest(), await server.NewGuest());
        await ada.Ask("friendsListSendRequest", new { friendId = ben.Id });
        await ben.Ask("friendsListAcceptRequest", new { friendId = ada.Id });

        var adas = await ada.Enter("6ABCDE", isNew: true);
        // Eve is no friend of Ada's. She is left out of the answer without a refusal, and Ben's
        // invitation still goes out.
        var invited = await ada.Ask("partyInvite", new { partyId = "6ABCDE", partyType = "PrivateRoom", friendsIds = new[] { ben.Id, eve.Id } });
        Assert.Equal(ben.Id, Assert.Single(invited.AsArray())!["playerInvited"]!["playFabId"]!.ToString());
        Assert.Equal(["6ABCDE"], await ben.List("partyGetPlayerInvites", "id"));
        Assert.Contains("PARTY_INVITE", await ben.List("playerProfileHeartbeatWithNotifications", "type"));

        // Nobody has to do with a party by knowing its code, nor by having named it before it began.
        foreach (string party in (string[])["6ABCDE", "6FGHJK"])
        {
            await Assert.ThrowsAsync<RefusedException>(() => eve.Ask("partyGetPartyInvites", new { partyId = party }));
            await Assert.ThrowsAsync<RefusedException>(() => eve.Ask("partyInvite", new { partyId = party, partyType = "PrivateRoom", friendsIds = Array.Empty<string>() }));
        }

        // Who comes when he is called is called again, however often.
        using (await ben.Enter("6ABCDE"))
        {
            for (int i = 0; i < 9; i++)
            {
                // Ada turns each invitation down before the next one comes, so every round must
                // make a new one. Nine rounds show that refusals do not add up to a limit.
                Assert.Single((await ben.Ask("partyInvite", new { partyId = "6ABCDE", partyType = "PrivateRoom", friendsIds = new[] { ada.Id } })).AsArray());
                await ada.Ask("partyRemovePlayerInvitationToParty", new { partyId = "6ABCDE" });
            }
            await ben.Ask("partyGetPartyInvites", new { partyId = "6ABCDE" });
        }
        // Ben has left the party by now, and Ada's invitation to him still stands, so he can find
        // his way back.
        Assert.Equal(["6ABCDE"], await ben.List("partyGetPlayerInvites", "id"));
        // Who has left for good has nothing to do with it any more.
        await ben.Hosted("EndMembership", new { name = "6ABCDE", member = ben.Id });
        await Assert.ThrowsAsync<RefusedException>(() => ben.Ask("partyGetPartyInvites", new { partyId = "6ABCDE" }));
        // Nobody is called into an empty party.
        adas.Dispose();
        // Ada's leaving need not be visible in the very next answer, so this asks until the
        // invitation has gone.
        while ((await ben.List("partyGetPlayerInvites", "id")).Length > 0) { }
        using var again = await ada.Enter("6ABCDE");
        // The invitation was only hidden while the party was empty. It is back as soon as Ada is
        // inside, without a new call to Ben.
        Assert.Equal(["6ABCDE"], await ben.List("partyGetPlayerInvites", "id"));

        // The clock has not moved since the invitation, so it is now six minutes old, and it ends
        // although Ada is still there.
        server.Clock.Now += TimeSpan.FromMinutes(6);
        Assert.Empty(await ben.List("partyGetPlayerInvites", "id"));
    }

    /// <summary>A program's guests had thousands invited to one party, and each further invitation held up everybody.</summary>
    [Fact]
    public async Task A_party_has_no_endless_list_of_invitations()
    {
        // Two members invite thirty friends each, sixty in all. Fifty stay open, and the cut is
        // shared between the two inviters.
        using var server = new TestServer();
        var guests = new List<TestPlayer>();
        for (int i = 0; i < 61; i++) guests.Add(await server.NewGuest());
        // The first has the next thirty for friends, the second the last thirty.
        server.Server.Backend.Store.Write(data =>
        {
            // Friendship is stored as one row for each direction, so every pair is written twice.
            // Guests 1 to 30 belong to guest 0, and 31 to 60 to guest 1.
            for (int i = 1; i < guests.Count; i++)
                foreach (var (one, other) in ((int, int)[])[(i <= 30 ? 0 : 1, i), (i, i <= 30 ? 0 : 1)]) data.Run("INSERT INTO friends (player, friend, since) VALUES (?1, ?2, 0)", guests[one].Id, guests[other].Id);
        });
        using var founder = await guests[0].Enter("6ABCDE", isNew: true);
        using var friend = await guests[1].Enter("6ABCDE");
        foreach (var (player, first) in ((TestPlayer, int)[])[(guests[0], 1), (guests[1], 31)])
        {
            var invited = (await player.Ask("partyInvite", new { partyId = "6ABCDE", partyType = "Squad", friendsIds = guests.Skip(first).Take(30).Select(static guest => guest.Id) })).AsArray();
            // Both answers name all thirty, since neither inviter is held back when inviting.
            Assert.Equal(30, invited.Count);
            server.Clock.Now += TimeSpan.FromSeconds(1);
        }
        var open = (await guests[1].Ask("partyGetPartyInvites", new { partyId = "6ABCDE" })).AsArray();
        // Keeping simply the newest fifty would leave 20 and 30, as the second member invited a
        // second later. Equal halves show that one inviter cannot push out the other's.
        Assert.Equal((25, 25), (open.Count(invite => invite!["invitedBy"]!["playFabId"]!.ToString() == guests[0].Id), open.Count(invite => invite!["invitedBy"]!["playFabId"]!.ToString() == guests[1].Id)));
    }

    /// <summary>
    /// A fresh server already has inhabitants, so a first guest finds mails, requests, a full
    /// leaderboard and people to meet.
    /// </summary>
    [Fact]
    public async Task Newcomers_find_an_island_that_lives()
    {
        using var server = new TestServer();
        var player = await server.NewGuest();
        Assert.Equal(2, (await player.List("mailboxInbox", "id")).Length);
        Assert.Equal(2, (await player.List("friendsListGetReceivedRequests", "playFabId")).Length);
        Assert.Equal(50, (await player.List("zenithLeagueGetLeaderboard", "playerId")).Distinct().Count());

        // An empty search text finds everybody, here by rising level and in pages of 50.
        async Task<JsonArray> Search(int offset) =>
            (await player.Ask("playerProfileSearch", new { search = "", category = "LEVEL", ascending = true, offset, limit = 50 }))["profiles"]!.AsArray();
        var found = await Search(0);
        var levels = found.Select(static profile => profile!["level"]!.GetValue<int>()).ToList();
        Assert.Equal(levels.Order(), levels);
        // About one in ten is there at any hour, so a single page may lack them.
        Assert.Contains([.. found, .. await Search(50), .. await Search(100)], profile => profile!["online"]!.GetValue<bool>());
        var strangers = found.Select(profile => profile!["playFabId"]!.ToString()).Where(id => id != player.Id).Take(20);
        foreach (var stranger in strangers) await player.Ask("friendsListSendRequest", new { friendId = stranger });
        server.Clock.Now += TimeSpan.FromMinutes(5);
        // After five minutes between half and all of the twenty have accepted. No request is left
        // open, so those who did not accept are gone from the list as well.
        Assert.InRange((await player.List("friendsListGetFriends", "playFabId")).Length, 10, 20);
        Assert.Empty(await player.List("friendsListGetSentRequests", "playFabId"));
    }

    /// <summary>Guests whose names held that of a player kept everybody from finding him.</summary>
    [Theory]
    [InlineData("zqi", "Zqi", "Zqir", "Zqim", "Nezqi")]
    [InlineData("жанна", "Жанна", "нежанна", "жаннар", "жаннам")]
    public async Task Who_is_called_so_is_found_first(string search, params string[] expected)
    {
        using var server = new TestServer();
        var player = await server.NewGuest();
        server.Server.Backend.Store.Write(data =>
        {
            // Id and name are the same, so the ids found can be compared with names. The rows go
            // in sorted, not in the expected order, so the result cannot come from the order of
            // insertion alone.
            foreach (string name in expected.Order()) data.Run("INSERT INTO players (id, entity_id, name, created, last_login, last_seen, rating) VALUES (?1, ?1, ?1, 0, 0, 0, 0)", name);
        });
        var found = new List<string>();
        // Each page holds one profile, so the order has to be the same in separate requests, or a
        // name would come twice and another be missed. The whole name comes first in both rows,
        // whatever its case. Names that only begin with the search are put before the others in
        // the Latin row, but not in the Cyrillic one.
        for (int i = 0; i < expected.Length; i++) found.AddRange((await player.Ask("playerProfileSearch", new { search, category = "NAME", ascending = false, offset = i, limit = 1 }))["profiles"]!.AsArray().Select(static profile => profile!["playFabId"]!.ToString()));
        Assert.Equal(expected, found);
    }

    /// <summary>Players of a few addresses filled the list, and a real friend did not stand in it.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(10)]
    public async Task A_friend_is_heard_among_many_of_his_kind_from_other_places(int battles)
    {
        using var server = new TestServer();
        var ada = await server.NewGuest();
        server.Server.Backend.Store.Write(data =>
        {
            for (int i = 0; i < 120; i++)
            {
                // The friend is number 60 of 120, so neither the newest fifty (70 to 119) nor the
                // oldest (0 to 49) would hold him. He differs from the rest only in his place; the
                // others share six places, about twenty to each.
                string name = i == 60 ? "Friend" : $"Eve{i}";
                data.Run("INSERT INTO players (id, entity_id, name, created, last_login, last_seen, rating, battles, place) VALUES (?1, ?1, ?1, 0, 0, 0, 0, ?2, ?3)", name, battles, i == 60 ? "his own" : $"place {i % 6}");
                data.Run("INSERT INTO friend_requests (sender, receiver, sent) VALUES (?1, ?2, ?3)", name, ada.Id, i);
            }
        });
        var asked = await ada.List("friendsListGetReceivedRequests", "playFabId");
        Assert.Equal((50, true), (asked.Length, asked.Contains("Friend")));
    }

    [Fact]
    public async Task Fifty_friends_are_enough()
    {
        using var server = new TestServer();
        var (ada, ben) = (await server.NewGuest(), await server.NewGuest());
        // Fills Ada's list with fifty islanders at once. The refusal then comes when she sends a
        // request, not first when the other accepts.
        server.Server.Backend.Store.Write(data => { data.Run("INSERT INTO friends (player, friend, since) SELECT ?1, id, 0 FROM players WHERE islander = 1 LIMIT 50", ada.Id); });
        await Assert.ThrowsAsync<RefusedException>(() => ada.Ask("friendsListSendRequest", new { friendId = ben.Id }));
    }

    /// <summary>
    /// A newcomer starts with two requests, and more come as the days pass. Twelve days without an
    /// answer must stop at ten.
    /// </summary>
    [Fact]
    public async Task Strangers_stop_knocking_when_nobody_answers()
    {
        using var server = new TestServer();
        for (int day = 0; day < 12; day++)
        {
            await server.NewGuest("phone");
            server.Clock.Now += TimeSpan.FromDays(1);
        }
        // This is the thirteenth sign-in from the same device, so it reads the list that the days
        // before have filled.
        Assert.Equal(10, (await (await server.NewGuest("phone")).List("friendsListGetReceivedRequests", "playFabId")).Length);
    }
}
