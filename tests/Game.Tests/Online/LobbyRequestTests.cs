/*
 * Drives the mail requests and the league manager of a signed-in player against FakeServices,
 * where a test queues the answer to a named request before it goes out. The managers report
 * through callbacks and events, which the tests turn into words in m_Heard. Until runs the game to
 * the moment a word is there and then empties the list, after which the state is checked. Answers
 * can also be held back, to show what happens while a question is still open.
 */
using PawBrawl.App.League;
using PawBrawl.Data.Saves;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.League;
using PawBrawl.Online.Session;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Game.Tests.Online;

/// <summary>Mails and league as the lobby asks for them.</summary>
public sealed class LobbyRequestTests : IDisposable
{
    readonly ContentGame m_Content = new();
    readonly FakeServices m_Services = new();
    /// <summary>
    /// Words left by callbacks. Until empties the whole list, so the same word can be awaited again
    /// in a later step.
    /// </summary>
    readonly List<string> m_Heard = [];

    public LobbyRequestTests()
    {
        new SceneObject("Saves").Add<ProgressionSave>();
        FakeServices.SignIn(m_Content.Game);
        new TQObject().AddTQComponent<GraphQLManagerPawBrawl>();
    }

    public void Dispose()
    {
        m_Content.Dispose();
        m_Services.Dispose();
    }

    /// <summary>
    /// Sorted by id, so the expected text does not hang on the order of the dictionary. Both flags
    /// are nullable, and null counts as no.
    /// </summary>
    static string Mails() => string.Join(' ', MainLobbyGraphQLRequestsManager.MailsEntities.ExistingEntities.Values.OrderBy(mail => mail.Id.ToString())
        .Select(mail => $"{mail.Id}{(mail.IsRead == true ? " read" : "")}{(mail.IsClaimed == true ? " claimed" : "")}"));

    void Until(string heard)
    {
        m_Content.Game.Until(() => m_Heard.Contains(heard));
        m_Heard.Clear();
    }

    [Fact]
    public void Mails_change_as_the_services_allow_and_those_of_a_moment_ago_keep_their_gifts()
    {
        // Mail b has an empty list of rewards and appears as claimed from the start, although the
        // answer says false.
        m_Services.Answer("mailboxInbox", """[{"id":"a","isRead":false,"isClaimed":false,"rewardsList":[{"friendlyId":"Crystal","amount":3}]},{"id":"b","isRead":false,"isClaimed":false,"rewardsList":[]}]""");
        MainLobbyGraphQLRequestsManager.MailRewarded += rewards => m_Heard.Add($"{rewards.Length} rewards, {rewards[0].MaxQuantity}");
        MainLobbyGraphQLRequestsManager.QueryGetMails(() => m_Heard.Add("mails"));
        Until("mails");
        Assert.Equal("a b claimed", Mails());
        MainLobbyGraphQLRequestsManager.MutationReadMails(MainLobbyGraphQLRequestsManager.MailsEntities.ExistingEntities["a"]);
        Assert.Equal("a b claimed", Mails());

        // The first claim is answered with false and must leave the mails as they were, the second
        // with true.
        m_Services.Answer("mailboxInboxClaimAll", "false", "true");
        MainLobbyGraphQLRequestsManager.MutationClaimAllMailRewards();
        m_Content.Game.Until(() => m_Services.Asked("mailboxInboxClaimAll").Length == 1);
        m_Content.Game.Seconds(1);
        Assert.Equal("a b claimed", Mails());
        MainLobbyGraphQLRequestsManager.MutationClaimAllMailRewards();
        // Mail c comes in between the claim and its answer. It stays unclaimed, and its gift is
        // not among those told: one reward of three, the crystals of mail a.
        new MailDataData("c") { IsClaimed = false, RewardsList = [new() { FriendlyId = "Lumite", Amount = 1 }] }.RegisterToManager();
        Until("1 rewards, 3");
        Assert.Equal("a read claimed b read claimed c", Mails());
        m_Services.Answer("mailboxInboxClearAll", "false", "true");
        MainLobbyGraphQLRequestsManager.MutationDeleteAll(() => m_Heard.Add("not deleted"));
        // Claimed mails vanish before the services have answered, while c stays with its gift. The
        // answer false then brings a and b back and calls the callback.
        Assert.Equal("c", Mails());
        Until("not deleted");
        Assert.Equal("a read claimed b read claimed c", Mails());
        MainLobbyGraphQLRequestsManager.MutationDeleteAll();
        Assert.Equal("c", Mails());

        // It has run out meanwhile.
        m_Services.Answer("mailboxInbox", """[{"id":"d","isRead":false,"isClaimed":false}]""");
        // The answer replaces the list: c is not in it and goes. Mail d names no rewards at all
        // and, unlike b with its empty list, is not taken as claimed.
        MainLobbyGraphQLRequestsManager.QueryPollForMails(() => m_Heard.Add("news"));
        Until("news");
        Assert.Equal("d", Mails());
        m_Content.Game.TakeErrors();
    }

    [Fact]
    public void An_answer_for_the_player_before_is_nothing_for_the_next()
    {
        // Held back until LetGo, so the next player signs in while the first one's question is
        // open. The late answer then calls the second callback and leaves no mail behind.
        m_Services.Hold("mailboxInbox");
        m_Services.Answer("mailboxInbox", """[{"id":"a","isRead":false,"isClaimed":false}]""");
        MainLobbyGraphQLRequestsManager.QueryGetMails(() => m_Heard.Add("mails"), () => m_Heard.Add("nothing"));
        m_Content.Game.Until(() => m_Services.Asked("mailboxInbox").Length == 1);
        m_Services.Answer("authGuest", FakeServices.Login("Ben"));
        FakeServices.SignIn(m_Content.Game);
        Assert.Equal("Ben", ClientPlayFabManager.PlayFabId);
        m_Services.LetGo("mailboxInbox");
        Until("nothing");
        Assert.Equal("", Mails());
        m_Content.Game.TakeErrors(); // there is no loading screen here
    }

    [Fact]
    public void The_end_of_a_season_is_told_once_and_never_because_the_services_are_silent()
    {
        var league = ZenithLeagueDataManager.Instance;
        league.OnInitializationError();
        league.IsSeasonEnded(() => m_Heard.Add("silent"));
        Until("silent");
        Assert.False(league.IsPopUpSeasonAlreadyShown());

        // Bronze appears twice, the second time from 0 to 9. With 95 points the player belongs to
        // Plastic all the same.
        var bands = new List<ZenithLeagueRankData> { Band(EZenithLeagueRankType.Plastic, 0, 99), Band(EZenithLeagueRankType.Bronze, 100, 200), Band(EZenithLeagueRankType.Bronze, 0, 9) };
        league.SetZenithLeagueSeasonData(new() { SeasonEndDate = DateTimeOffset.Now.AddDays(1), Rank = bands, PlayerProfile = new() { RankPoints = 120 } });
        // The mark is set by hand. Asking while the season has a day to run takes it back.
        league.SetPopUpSeasonEndShown(true);
        league.IsSeasonEnded(() => m_Heard.Add("running"));
        Until("running");
        Assert.False(league.IsPopUpSeasonAlreadyShown());

        league.OnZenithLeagueScoreUpdated += () => m_Heard.Add("score");
        // From 120 to 95 makes -25 and a change of rank. The second request is refused: the event
        // still comes, now with 0 points earned.
        m_Services.Answer("zenithLeague", """{"playerProfile":{"rankPoints":95}}""", FakeServices.c_Refused);
        league.RefreshPlayerZenithRank();
        Until("score");
        Assert.Equal((-25, true, EZenithLeagueRankType.Plastic), (league.GetEarnedRankPoint(), league.ZenithLeagueScoreUpdate!.RankUpdate, league.PlayerRank));
        league.RefreshPlayerZenithRank();
        Until("score");
        Assert.Equal(0, league.GetEarnedRankPoint());
        m_Content.Game.TakeErrors();

        // The season is over by five seconds, so 60 points after 120 are not counted as a loss of
        // 60.
        league.SetZenithLeagueSeasonData(new() { SeasonEndDate = DateTimeOffset.Now.AddSeconds(-5), Rank = bands, PlayerProfile = new() { RankPoints = 120 } });
        m_Services.Answer("zenithLeague", """{"playerProfile":{"rankPoints":60}}""");
        league.RefreshPlayerZenithRank();
        Until("score");
        Assert.Equal(0, league.GetEarnedRankPoint());
    }

    /// <summary>
    /// The season ends half of the given seconds before the device's time, and the services are the
    /// whole of them behind it. With 6, the device is 3 seconds past the end while the services
    /// have 3 seconds left, so the points still count.
    /// </summary>
    [Theory]
    [InlineData(4 * 24 * 3600)]
    [InlineData(6)]
    public void A_season_lasts_until_it_is_over_for_the_services_however_far_the_devices_clock_is_ahead(int seconds)
    {
        var league = ZenithLeagueDataManager.Instance;
        league.OnZenithLeagueScoreUpdated += () => m_Heard.Add("score");
        league.SetZenithLeagueSeasonData(new() { SeasonEndDate = DateTimeOffset.Now.AddSeconds(-seconds / 2), Rank = [Band(EZenithLeagueRankType.Bronze, 0, 200)], PlayerProfile = new() { RankPoints = 50 } });
        m_Services.Answer("zenithLeague", """{"playerProfile":{"rankPoints":50}}""", """{"playerProfile":{"rankPoints":60}}""");
        foreach (var behind in (TimeSpan[])[TimeSpan.FromDays(9), TimeSpan.FromSeconds(seconds)]) // it was set back, and then put right
        {
            m_Services.Ahead = -behind;
            league.RefreshPlayerZenithRank();
            Until("score");
        }
        Assert.Equal(10, league.GetEarnedRankPoint());
        league.SetPopUpSeasonEndShown(true);
        league.IsSeasonEnded(null);
        Assert.False(league.IsPopUpSeasonAlreadyShown());
    }

    /// <summary>
    /// Points go from 150 in Bronze to 230 in Silver. A band from 100 to 199 counts as 100 wide, so
    /// the gauge starts at 50 / 100 = 0.5 and ends at 30 / 100 = 0.3.
    /// </summary>
    [Fact]
    public void The_gauge_after_a_match_runs_through_the_ranks_and_waits_while_one_is_told()
    {
        var league = ZenithLeagueDataManager.Instance;
        List<ZenithLeagueRankData> bands = [Band(EZenithLeagueRankType.Bronze, 100, 199), Band(EZenithLeagueRankType.Silver, 200, 299), Band(EZenithLeagueRankType.Gold, 300, 399)];
        league.SetZenithLeagueSeasonData(new() { SeasonEndDate = DateTimeOffset.Now.AddDays(1), Rank = bands, PlayerProfile = new() { RankPoints = 150 } });
        league.OnZenithLeagueScoreUpdated += () => m_Heard.Add("score");
        m_Services.Answer("zenithLeague", """{"playerProfile":{"rankPoints":230}}""");
        league.RefreshPlayerZenithRank();
        Until("score");

        var panel = new SceneObject("Gauge");
        var filler = new SceneObject("MaskFiller", panel).Add<Image>();
        var gauge = new TQObject().AddTQComponent<ZenithLeagueScoreProgression>();
        gauge.SetRoot(panel);
        gauge.OnRankUpdated += (rank, isUp) =>
        {
            m_Heard.Add($"{rank} {isUp}");
            // Stopping inside the event holds the gauge near the start of Silver. ResumeAnimation
            // then carries on to 0.3 without telling of the rank again.
            gauge.StopAnimation();
        };
        Assert.Equal(0.5f, filler.FillAmount);
        gauge.StartAnimation();
        Assert.Equal(0.5f, filler.FillAmount);
        Until("Silver True");
        m_Content.Game.Seconds(2);
        Assert.InRange(filler.FillAmount, 0, 0.1);
        gauge.ResumeAnimation();
        m_Content.Game.Seconds(2);
        Assert.Equal((0.3f, 0), (filler.FillAmount, m_Heard.Count));
        m_Content.Game.TakeErrors(); // it belongs to no screen here
    }

    static ZenithLeagueRankData Band(EZenithLeagueRankType rank, int from, int to) => new() { RankType = rank, RankPointsFrom = from, RankPointsTo = to };
}
