using PawBrawl.App.Flow;
using PawBrawl.Data.Loadouts;
using PawBrawl.Game.Tests.Online;
using PawBrawl.Menus.Rewards;
using PawBrawl.Online.Boot;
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
        foreach (var (ended, open) in new[]
        {
            (FTUEType.None, "creation level bots adventure lobby entry pass"), (FTUEType.AvatarCreation, "level bots adventure lobby entry pass"), (FTUEType.Level, "first bots adventure lobby entry pass"),
            (FTUEType.BotGame, "bots adventure lobby pass"), (FTUEType.VivuvevIvovaruva, "bots lobby pass"), (FTUEType.UI, "bots lobby pass"), (FTUEType.UI, "bots lobby"), (FTUEType.UI, "bots"), (FTUEType.BotGame, ""),
        })
        {
            PBFTUEManager.EndFTUEStep(ended);
            Assert.Equal(open, Open());
        }
        PBFTUEManager.NewStepUnlocked(FTUEType.UI);
        Assert.Equal("lobby entry", Open());
        PBFTUEManager.EndFTUEStep(FTUEType.UI);
        Assert.True(PBFTUEManager.IsFTUEEnded);

        m_Content.Game.Until(() => m_Services.Asked("UpdateUserData") is [.., var last] && last["data"]!["PlayerProgressionKey"]!.ToString().Contains("\"CurrentFTUELobbyStep\":4"));
        string stored = m_Services.Asked("UpdateUserData")[^1]["data"]!["PlayerProgressionKey"]!.ToString();
        ClientPlayFabManager.AuthenticationModule!.Logout();
        m_Content.Game.Until(() => !ClientPlayFabManager.IsLogged);
        Assert.Equal("creation level bots adventure lobby entry pass", Open());
        m_Services.Answer("GetUserData", new Newtonsoft.Json.Linq.JObject { ["data"] = new Newtonsoft.Json.Linq.JObject { ["PlayerProgressionKey"] = new Newtonsoft.Json.Linq.JObject { ["value"] = stored, ["permission"] = "Private" } } }.ToString());
        FakeServices.SignIn(m_Content.Game);
        Assert.True(PBFTUEManager.IsFTUEEnded);
    }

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
        FakeServices.SignIn(m_Content.Game);
        new TQObject().AddTQComponent<GraphQLManagerPawBrawl>();
        Assert.NotNull(InternetConnectivityManager.Instance);
        m_Content.Game.Until(() => InternetConnectivityManager.IsConnected == true);
        int refused = 0;
        m_Services.Answer("ftueClaimRewards", FakeServices.c_Refused, """{"rewards":[]}""", FakeServices.c_Lost);
        for (int i = 0; i < 2; i++)
        {
            FTUERewards.EarnReward(new(FTUEType.UI, 0, null, () => refused++));
            m_Content.Game.Until(() => refused == i + 1);
        }
        FTUERewards.EarnReward(new(FTUEType.UI, 0, null, () => refused++));
        m_Content.Game.Until(() => m_Services.Asked("ftueClaimRewards").Length == 8);
        m_Content.Game.Seconds(2);
        Assert.Equal((8, 2), (m_Services.Asked("ftueClaimRewards").Length, refused));

        bool isComplete = false;
        PBFTUEManager.CompleteFTUE();
        FTUERewards.GrantFTUEReward([new() { FTUEType = FTUEType.UI, FTUEPart = "3.0" }], () => isComplete = true);
        m_Content.Game.Until(() => isComplete);
        Assert.True(PBFTUEManager.HaveToGrantReward); // its answer is lost
        isComplete = false;
        FTUERewards.GrantFTUEReward(null, () => isComplete = true);
        m_Content.Game.Until(() => isComplete);
        Assert.False(PBFTUEManager.HaveToGrantReward);
        m_Content.Game.TakeErrors();
    }
}
