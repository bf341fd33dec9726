/*
 * Runs the game's shell with a signed-in player and changes what FakeServices answers to the
 * regular ping. From these answers come the red dots, the messages of a minimised game and the
 * offers to join a party. A test replaces the answer, runs the game until a later ping has brought
 * it in, and then looks at the badge, the top state or the requests that were sent. Since pings go
 * out in their own rhythm, the tests wait for a condition or count requests instead of relying on
 * a fixed frame.
 */
using Newtonsoft.Json.Linq;
using PawBrawl.App.Boot;
using PawBrawl.Data.Saves;
using PawBrawl.Game.Tests.App;
using PawBrawl.Online.Friends;
using PawBrawl.Online.Notices;
using PawBrawl.Online.Parties;
using PawBrawl.Online.Session;
using Tarvo.Data.PawBrawl;
using EPartyType = PawBrawl.Online.Parties.EPartyType;

namespace PawBrawl.Game.Tests.Online;

/// <summary>What the services tell a player who is in the lobby.</summary>
public sealed class NewsTests : IDisposable
{
    /// <summary>
    /// Names of requests, by which FakeServices is given answers and finds what was asked. The ping
    /// says that there is an invitation, the second request fetches the list, and the third carries
    /// the player's answer.
    /// </summary>
    const string c_Ping = "playerProfileHeartbeatWithNotifications", c_Invites = "partyGetPlayerInvites", c_Answer = "partyRemovePlayerInvitationToParty";

    readonly FakeServices m_Services = new();
    readonly ShellGame m_Shell = new();

    public NewsTests()
    {
        // Whether he wants notices was asked before: no question lies over the lobby.
        MainSave.HasSeenPushNotifcation = 1;
        FakeServices.SignIn(m_Shell.Game);
    }

    public void Dispose()
    {
        // The game saves as it ends.
        m_Shell.Dispose();
        m_Services.Dispose();
    }

    /// <summary>
    /// Stands in for the party system: it writes down who was joined, and a test switches IsActive
    /// to hold offers back or let them through.
    /// </summary>
    sealed class Parties : IParties
    {
        public List<string> Joined { get; } = [];
        public bool IsActive { get; set; }
        public bool IsAlone => false;
        public bool IsMatchmaking => false;
        public string? CurrentSessionName => "E7KM2P";
        public void JoinParty(string sessionName, EPartyType type) => Joined.Add($"{sessionName} {type}");
    }

    [Fact]
    public void Red_dots_follow_the_latest_news_and_friends_answers_are_told_once()
    {
        m_Services.Answer(c_Ping, """[{"type":"MAIL"},{"type":"FRIEND_REQUEST","lastUpdate":"2030-01-01T00:00:00.000Z"},{"type":"FRIEND_ACCEPT","lastUpdate":"2030-01-02T00:00:00.000Z"}]""");
        m_Shell.Game.Until(() => GraphQLManagerPawBrawl.RedBadge is { Mail: true, FriendRequest: true, Adventure: false }, 20);
        // The dot goes out at once, without waiting for another ping.
        FriendPlayFabManager.UpdateDateFriendRequest(ENotificationType.FRIEND_REQUEST);
        Assert.False(GraphQLManagerPawBrawl.RedBadge!.FriendRequest);

        FriendPlayFabManager.ClearNotificationsFriendRequests();
        m_Shell.Game.Frames(2);
        m_Services.Answer(c_Ping, """[{"type":"ADVENTURE"}]""");
        m_Shell.Game.Until(() => GraphQLManagerPawBrawl.RedBadge is { Mail: false, Adventure: true }, 20);
        // The answer may belong to a question from before.
        m_Shell.Game.Until(() => m_Services.Asked(c_Ping)[^1]["lastNotificationUpdates"]!["friendAccept"] != null, 20);
        var known = m_Services.Asked(c_Ping)[^1]["lastNotificationUpdates"]!;
        // The next pings carry the dates of the news already seen: 2 January for the acceptance, 1
        // January for the request. Of a refusal there was no news, so its name is left out of the
        // request altogether.
        Assert.Equal((2, 1, null), (known["friendAccept"]!.Value<DateTime>().Day, known["friendRequest"]!.Value<DateTime>().Day, known["friendRefuse"]));

        m_Services.Answer(c_Ping, "[]");
        m_Shell.Game.Until(() => GraphQLManagerPawBrawl.RedBadge is { Adventure: false }, 20);

        // Another player has seen nothing of that.
        m_Services.Answer("authGuest", FakeServices.Login("Ben"));
        FakeServices.SignIn(m_Shell.Game);
        // Looks at the latest ping and waits for one with Ben's ticket, since the one before may
        // still belong to the first player.
        m_Shell.Game.Until(() => m_Services.Asked(c_Ping)[^1] is var ping && ping["auth"]!["sessionTicket"]!.ToString() == "ticket of Ben" && ping["lastNotificationUpdates"]!["friendAccept"] == null, 20);
    }

    [Fact]
    public void A_minimised_game_tells_of_each_news_once_if_the_player_wants_it()
    {
        var told = new List<string>();
        OneSignalManager.ShowInGame = told.Add;
        string[] days = ["01", "02", "03", "04"];
        // Round 1 has the game in front and round 2 has notices switched off, so neither tells
        // anything. Rounds 0 and 3 are minimised with notices on, which makes the two messages
        // expected below.
        for (int i = 0; i < days.Length; i++)
        {
            m_Shell.Game.Loop.Pause(i != 1);
            IPushNotificationSystem.Instance!.SetPushNotificationsEnabled(i != 2);
            m_Services.Answer(c_Ping, $$"""[{"type":"MAIL","lastUpdate":"2030-01-{{days[i]}}T00:00:00.000Z"}]""");
            // The day of the mail shows that this round's news has arrived and not that of the
            // round before.
            m_Shell.Game.Until(() => GraphQLManagerPawBrawl.Instance!.HasNotification(out var mail, ENotificationType.MAIL) && mail!.LastUpdate!.Value.Day == i + 1, 30);
            m_Shell.Game.Frames(5);
        }
        Assert.Equal(["You have new mail", "You have new mail"], told);
    }

    [Fact]
    public void The_newest_invitation_is_offered_one_at_a_time_also_after_a_lost_answer()
    {
        var parties = new Parties { IsActive = true };
        GraphQLManagerPawBrawl.Parties = null;
        m_Services.Answer(c_Ping, """[{"type":"PARTY_INVITE"}]""");
        m_Services.Answer(c_Invites, """
            [{"id":"old","partyType":"Squad","createdAt":"2030-01-01T00:00:00.000Z","invitedBy":{"playFabDisplayName":"Ben"}},
             {"id":"new","partyType":"PrivateRoom","createdAt":"2030-01-02T00:00:00.000Z","invitedBy":{"playFabDisplayName":"Cy"}}]
            """);
        m_Services.Answer(c_Answer, FakeServices.c_Lost, "true");
        // The pings speak of an invitation, but without a party system the list is not even
        // fetched. With an active one it is fetched and nothing is offered.
        m_Shell.Game.Seconds(12);
        Assert.Empty(m_Services.Asked(c_Invites));
        GraphQLManagerPawBrawl.Parties = parties;
        m_Shell.Game.Until(() => m_Services.Asked(c_Invites).Length > 0, 20);
        m_Shell.Game.Seconds(1);
        Assert.IsNotType<PawBrawl.App.PopUps.PopUp>(Main.TopState);

        parties.IsActive = false;
        // The first answer is lost on its way and the player joins nevertheless; closing joins
        // nothing. That leaves two joins, both to the invitation with the later date.
        string[] answers = ["Validate", "Close", "Validate"];
        foreach (var (i, answer) in answers.Index())
        {
            m_Services.Answer(c_Ping, """[{"type":"PARTY_INVITE"}]""");
            m_Shell.Game.Until(() => Main.TopState is PawBrawl.App.PopUps.PopUp, 20);
            // The services still know of it when they are asked just before he answers.
            int told = m_Services.Asked(c_Invites).Length;
            // The list asked for before the player answers is kept back until his pop-up is gone.
            // It still names the invitation, and the offer he answered must not be on top again.
            m_Services.Hold(c_Invites);
            m_Shell.Game.Until(() => m_Services.Asked(c_Invites).Length > told, 30);
            // Without news nothing is offered anew while this one closes.
            m_Services.Answer(c_Ping, "[]");
            TwoMorePings();
            var offer = Main.TopState;
            m_Shell.Press(answer);
            m_Shell.Game.Until(() => m_Services.Asked(c_Answer).Length == i + 1);
            m_Shell.Game.Until(() => Main.TopState != offer);
            m_Services.LetGo(c_Invites);
            TwoMorePings();
            Assert.NotSame(offer, Main.TopState);
        }
        Assert.Equal(["new PrivateRoom", "new PrivateRoom"], parties.Joined);

        void TwoMorePings()
        {
            // Counts from now on, so earlier pings do not help. Waiting for the second gives the
            // first one time to be answered.
            int asked = m_Services.Asked(c_Ping).Length;
            m_Shell.Game.Until(() => m_Services.Asked(c_Ping).Length >= asked + 2, 30);
        }
    }

    [Fact]
    public void Friends_are_invited_ten_at_a_time()
    {
        GraphQLManagerPawBrawl.Parties = new Parties();
        m_Services.Answer("partyInvite", "[]");
        // 23 friends make three requests of 10, 10 and 3. The party's code comes from
        // CurrentSessionName of the party system.
        GraphQLManagerPawBrawl.Instance!.SendPartyInvites([.. Enumerable.Range(0, 23).Select(i => $"friend {i}")], EPartyType.Squad);
        m_Shell.Game.Until(() => m_Services.Asked("partyInvite").Length == 3);
        Assert.Equal([10, 10, 3], m_Services.Asked("partyInvite").Select(request => request["friendsIds"]!.Count()));
        Assert.Equal(["E7KM2P", "Squad"], new[] { "partyId", "partyType" }.Select(name => m_Services.Asked("partyInvite")[0][name]!.ToString()));
    }
}
