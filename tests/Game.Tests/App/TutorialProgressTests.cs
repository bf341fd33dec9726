/*
 * Takes a player through the tutorial against services that answer from the test, and checks which
 * lessons are open, what returns after a new sign-in and how rewards are claimed. The tests share
 * the static state of PBFTUEManager, so each calls InitFTUEData and then signs in before it ends a
 * step. Open turns the flags into one line of words to compare. ComeBack logs out and in again
 * with the progress that was last saved. Answer lays down what the services will say, and Asked
 * shows what was sent to them.
 */
using Newtonsoft.Json.Linq;
using PawBrawl.App.Flow;
using PawBrawl.Data.Loadouts;
using PawBrawl.Game.Tests.Online;
using PawBrawl.Menus.Rewards;
using PawBrawl.Online.Boot;
using PawBrawl.Online.Modules;
using PawBrawl.Online.Session;

namespace PawBrawl.Game.Tests.App;

/// <summary>How far a player is in the tutorial decides what he finds; it is kept with his data.</summary>
public sealed class TutorialProgressTests : IDisposable
{
    readonly ContentGame m_Content = new();
    readonly FakeServices m_Services = new();

    public void Dispose()
    {
        m_Content.Dispose();
        m_Services.Dispose();
    }

    /// <summary>
    /// Gives the words of the flags that are true in the order of the array, not in the order of
    /// play, so an expected text must keep that order. An empty text means that none of these flags
    /// is set.
    /// </summary>
    static string Open() => string.Join(' ', new[]
    {
        ("creation", PBFTUEManager.FTUEAvatarCreationEnabled), ("level", PBFTUEManager.FTUELevelTutorialEnabled), ("first", PBFTUEManager.IsFirstGameVSBot), ("bots", PBFTUEManager.FTUEBotGameEnabled),
        ("adventure", PBFTUEManager.FTUEVivuvevIvovaruvasEnabled), ("lobby", PBFTUEManager.FTUELobbyEnabled), ("entry", PBFTUEManager.FTUEnterTestScreen), ("pass", PBFTUEManager.IsFTUEBlockingBuddyPass),
    }.Where(part => part.Item2).Select(part => part.Item1));

    [Fact]
    public void Each_step_opens_the_next_and_the_last_one_closes_it_all()
    {
        PBFTUEManager.InitFTUEData();
        FakeServices.SignIn(m_Content.Game);
        // Each row holds the step that ends and what is open after it, and the rows build on each
        // other. UI has to end three times: the first changes nothing here, the second takes away
        // pass and the third lobby. BotGame has to end twice: the first closes first and entry,
        // the second closes bots.
        foreach (var (ended, open) in new[]
        {
            (FTUEType.None, "creation level bots adventure lobby entry pass"), (FTUEType.AvatarCreation, "level bots adventure lobby entry pass"), (FTUEType.Level, "first bots adventure lobby entry pass"),
            (FTUEType.BotGame, "bots adventure lobby pass"), (FTUEType.VivuvevIvovaruva, "bots lobby pass"), (FTUEType.UI, "bots lobby pass"), (FTUEType.UI, "bots lobby"), (FTUEType.UI, "bots"), (FTUEType.BotGame, ""),
        })
        {
            PBFTUEManager.EndFTUEStep(ended);
            Assert.Equal(open, Open());
        }
        // A step unlocked after the end opens the lobby again, and a single end of UI is then
        // enough to finish.
        PBFTUEManager.NewStepUnlocked(FTUEType.UI);
        Assert.Equal("lobby entry", Open());
        PBFTUEManager.EndFTUEStep(FTUEType.UI);
        Assert.True(PBFTUEManager.IsFTUEEnded);

        ComeBack();
        Assert.True(PBFTUEManager.IsFTUEEnded);
    }

    [Fact]
    public void Gifts_of_skipped_lessons_come_once_even_if_the_game_was_closed_before_them()
    {
        PBFTUEManager.InitFTUEData();
        FakeServices.SignIn(m_Content.Game);
        new TQObject().AddTQComponent<GraphQLManagerPawBrawl>();
        // The first claim is turned away as signed out and the second brings the reward, which is
        // why the loop below expects true and then false.
        m_Services.Answer("ftueClaimRewards", FakeServices.c_SignedOut, """{"rewards":[{"friendlyId":"Ridev"}]}""");
        PBFTUEManager.EndFTUEStep(FTUEType.VivuvevIvovaruva); // what it gives is his already
        PBFTUEManager.CompleteFTUE();
        FTUERewards.GrantFTUEReward(null, null); // the services' table has not come
        foreach (bool isDueAfterwards in new[] { true, false })
        {
            ComeBack();
            Assert.True(PBFTUEManager.HaveToGrantReward);
            bool isComplete = false;
            // The action is called in both rounds, also when the claim failed, so isComplete tells
            // only that the attempt is over. Whether the reward is still owed is told by
            // HaveToGrantReward.
            FTUERewards.GrantFTUEReward([new() { FTUEType = FTUEType.VivuvevIvovaruva, FTUEPart = "0.1" }, new() { FTUEType = FTUEType.UI, FTUEPart = "3.0" }], () => isComplete = true);
            m_Content.Game.Until(() => isComplete);
            Assert.Equal(isDueAfterwards, PBFTUEManager.HaveToGrantReward);
        }
        ComeBack();
        Assert.False(PBFTUEManager.HaveToGrantReward);
        // One claim for each round, both for 3.0. Part 0.1 is not claimed because its step had
        // ended before CompleteFTUE, and the call with a null table sent nothing.
        Assert.Equal(["3.0", "3.0"], m_Services.Asked("ftueClaimRewards").Select(static asked => asked["ftuePart"]!.ToString()));
        m_Content.Game.TakeErrors();
    }

    /// <summary>Signs out and in again, with what the services have stored.</summary>
    void ComeBack()
    {
        // The save has to be finished first, or the text picked below could be older than the
        // progress under test.
        m_Content.Game.Until(static () => PlayFabUserData.WhenSaved.IsCompleted);
        m_Content.Game.Frames(2);
        // Takes the newest save that holds progress, as a save may come without that key; if there
        // is none, Last throws.
        string stored = m_Services.Asked("UpdateUserData").Last(static save => save["data"]!["PlayerProgressionKey"] != null)["data"]!["PlayerProgressionKey"]!.ToString();
        ClientPlayFabManager.AuthenticationModule!.Logout();
        m_Content.Game.Until(static () => !ClientPlayFabManager.IsLogged);
        // Once signed out, everything stands as for a new player and no reward is due, so what a
        // test sees after ComeBack was read from the stored text.
        Assert.Equal(("creation level bots adventure lobby entry pass", false), (Open(), PBFTUEManager.HaveToGrantReward));
        m_Services.Answer("GetUserData", new JObject { ["data"] = new JObject { ["PlayerProgressionKey"] = new JObject { ["value"] = stored, ["permission"] = "Private" } } }.ToString());
        FakeServices.SignIn(m_Content.Game);
    }

    /// <summary>
    /// With no bot game played, the kept one closes first but leaves entry open, while a real end
    /// of BotGame closes both. With one played, two UI steps and the adventure done, the kept game
    /// takes away bots.
    /// </summary>
    [Theory]
    [InlineData(0, 0, "bots adventure lobby entry pass")]
    [InlineData(1, 2, "lobby entry")]
    public void Who_closes_the_game_before_the_results_of_his_match_need_not_play_it_again(int played, int steps, string open)
    {
        PBFTUEManager.InitFTUEData();
        FakeServices.SignIn(m_Content.Game);
        foreach (var ended in new[] { FTUEType.AvatarCreation, FTUEType.Level }.Concat(Enumerable.Repeat(FTUEType.BotGame, played)).Concat(Enumerable.Repeat(FTUEType.UI, steps))) PBFTUEManager.EndFTUEStep(ended);
        if (played > 0) PBFTUEManager.EndFTUEStep(FTUEType.VivuvevIvovaruva);
        string before = Open();
        PBFTUEManager.KeepBotGame();
        Assert.Equal(before, Open());
        PBFTUEManager.InitFTUEData(); // reads what was kept, as the next start does
        Assert.Equal(open, Open());
    }

    /// <summary>
    /// The bound lies between 10 and 11 battles. Above it the tutorial counts as ended while its
    /// reward is still due; at 10 neither is true.
    /// </summary>
    [Theory]
    [InlineData(10, false)]
    [InlineData(11, true)]
    public void Who_has_played_since_before_there_were_lessons_needs_none(int battles, bool knowsTheGame)
    {
        m_Services.Answer("GetUserReadOnlyData", """{"data":{"BattleCount":"#"}}""".Replace("#", battles.ToString()));
        PBFTUEManager.InitFTUEData();
        FakeServices.SignIn(m_Content.Game);
        Assert.Equal((knowsTheGame, knowsTheGame), (PBFTUEManager.IsFTUEEnded, PBFTUEManager.HaveToGrantReward));
    }

    [Fact]
    public void A_reward_that_does_not_arrive_is_asked_for_six_times_and_a_refused_one_once()
    {
        PBFTUEManager.InitFTUEData();
        FakeServices.SignIn(m_Content.Game);
        new TQObject().AddTQComponent<GraphQLManagerPawBrawl>();
        Assert.NotNull(InternetConnectivityManager.Instance);
        m_Content.Game.Until(() => InternetConnectivityManager.IsConnected == true);
        int refused = 0;
        // The answers are used in this order. A refusal and an empty list of rewards each end
        // their claim at once and call the failure action, while signed out and lost lead to
        // another try.
        m_Services.Answer("ftueClaimRewards", FakeServices.c_Refused, """{"rewards":[]}""", FakeServices.c_SignedOut, FakeServices.c_Lost);
        for (int i = 0; i < 2; i++)
        {
            FTUERewards.EarnReward(new(FTUEType.UI, 0, null, () => refused++));
            m_Content.Game.Until(() => refused == i + 1);
        }
        FTUERewards.EarnReward(new(FTUEType.UI, 0, null, () => refused++));
        m_Content.Game.Until(() => m_Services.Asked("ftueClaimRewards").Length == 8);
        // The 8 claims are the two refused ones and six tries of the third. Two more seconds show
        // that no seventh try follows, and refused stays 2 because giving up does not call the
        // failure action.
        m_Content.Game.Seconds(2);
        Assert.Equal((8, 2), (m_Services.Asked("ftueClaimRewards").Length, refused));

        bool isComplete = false;
        PBFTUEManager.CompleteFTUE();
        FTUERewards.GrantFTUEReward([new() { FTUEType = FTUEType.UI, FTUEPart = "3.0" }], () => isComplete = true);
        m_Content.Game.Until(() => isComplete);
        Assert.True(PBFTUEManager.HaveToGrantReward); // its answer is lost
        isComplete = false;
        // An empty table leaves nothing to claim, so the debt is cleared although the services
        // still do not answer.
        FTUERewards.GrantFTUEReward([], () => isComplete = true);
        m_Content.Game.Until(() => isComplete);
        Assert.False(PBFTUEManager.HaveToGrantReward);
        m_Content.Game.TakeErrors();
    }
}
