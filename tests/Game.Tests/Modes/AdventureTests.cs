using PawBrawl.App.MetaGames;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Saves;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Game.Tests.App;
using PawBrawl.Game.Tests.Online;
using PawBrawl.Modes.Overworld.Adventure;
using PawBrawl.Online.MetaGames;
using PawBrawl.Online.Session;
using PawBrawl.Services.Screens;

namespace PawBrawl.Game.Tests.Modes;

/// <summary>The adventure is entered from the lobby, with services that answer as each test wants.</summary>
public sealed class AdventureTests : IDisposable
{
    const string c_Advance = "adventureAdvanceStep", c_Table = "adventureGetAllCycleRewards";

    readonly FakeServices m_Services = new();
    readonly ShellGame m_Shell = new();
    readonly List<bool> m_Walks = [];

    public AdventureTests()
    {
        MainSave.HasSeenPushNotifcation = 1;
        m_Services.Answer("SearchItems", $$"""{"items":[{{string.Join(',', Item("Crystal", "IGC"), Item("Lumite", "PGC"), Item("Ridev", "Buddy"), Item("Vuzizo", "Buddy"), Item("Reduruza", "Buddy"))}}] }""");
        m_Services.Answer(c_Table, Table(0, 4, 5, 7));
        FakeServices.SignIn(m_Shell.Game);
        VivuvevIvovaruvaEventHandlers.OnTriggerBuddyAdventureAnimationEvent += m_Walks.Add;
    }

    public void Dispose()
    {
        m_Shell.Dispose();
        m_Services.Dispose();
    }

    static VivuvevIvovaruvaTileManager? Board => World.Scenes.Get<VivuvevIvovaruvaTileManager>();

    [Theory]
    [InlineData(3, 7, "4 5 6 7")]                  // nothing lies on the sixth tile, and it goes on at once
    [InlineData(3, 12, "4 5 6 7 8 9 10 11 12")]    // as far as it walks
    [InlineData(3, 13, "4 11 12 13")]              // further, it flies and walks the last three
    [InlineData(0, 56, "1 54 55 56")]
    public void The_figure_comes_to_where_the_services_have_moved_it(int from, int to, string hops)
    {
        var source = MGRewardSource.None;
        MGGraphQLRequestsManager.OnMGRewardEarned += (who, _) => source = who;
        m_Services.Answer(c_Advance, Move(0, from, 0, to));
        Enter();
        var seen = new List<int>();
        m_Shell.Game.Until(() =>
        {
            if (Board!.CurrentAnimationTileStep is var tile && !seen.Contains(tile)) seen.Add(tile);
            return m_Walks is [.., true];
        }, 30);
        Assert.Equal((hops, MGRewardSource.BuddyAdventure), (string.Join(' ', seen), source));
        Assert.True(Shown("BackGroup"));
        m_Shell.Game.Until(() => Shown("InventoryItemRewardPopUp"));
    }

    /// <summary>Seven visits. In the last one steps are left at the end of the land.</summary>
    [Fact]
    public void A_whole_road_gives_each_of_its_gifts_once_and_leads_into_the_next_land()
    {
        int gifts = 0;
        bool hasRoadEnded = false;
        VivuvevIvovaruvaEventHandlers.OnTriggerBuddyAdventureCloseRewardPopup += () => gifts++;
        VivuvevIvovaruvaEventHandlers.OnShowBuddyAdventureNextStepsOverlayEvent += () => hasRoadEnded = true;
        m_Services.Answer(c_Table, Table(0, [.. Enumerable.Range(1, 56)]), Table(0), Table(0), Table(0), Table(0), Table(0), Table(0), Table(1, 1, 2, 3));
        for (int visit = 0; visit < 7; visit++)
        {
            m_Services.Answer(c_Advance, Move(0, visit * 8, 0, visit * 8 + 8), Move(1, 0, 1, 3));
            Enter();
            WalkAndCollect();
            if (visit == 6)
            {
                m_Shell.Game.Until(() => m_Walks.Count > 0);
                WalkAndCollect();
            }
            m_Shell.Game.Until(() => hasRoadEnded);
            m_Shell.Press("BackButton");
            m_Shell.UntilIn(EGameScene.PBMainLobby);
            hasRoadEnded = false;
        }
        Assert.Equal(56 + 3, gifts);

        void WalkAndCollect()
        {
            m_Shell.Game.Until(() => m_Walks is [.., true], 30);
            m_Shell.Game.Until(() => Shown("InventoryItemRewardPopUp") && !BlackFader.IsFading);
            m_Shell.Game.Seconds(1);
            m_Walks.Clear();
            m_Shell.Press("Close");
        }
    }

    [Fact]
    public void A_new_chapter_begins_on_its_first_tile_after_its_name_was_shown()
    {
        m_Services.Answer(c_Advance, Move(0, 56, 1, 2));
        m_Services.Answer(c_Table, Table(1, 1, 2));
        Enter();
        m_Shell.Game.Until(() => Board != null && Shown("LevelText"));
        Assert.Equal(0, Board!.CurrentAnimationTileStep);
        Assert.True(MGGraphQLAdventureRequestManager.Instance!.HasProgress());
        m_Shell.Game.Until(() => m_Walks is [.., true], 30);
        Assert.Equal(2, Board.CurrentAnimationTileStep);
    }

    [Theory]
    [InlineData(c_Advance, true)]
    [InlineData(c_Advance, false)]
    [InlineData(c_Table, true)]
    [InlineData(c_Table, false)]
    public void A_lost_answer_leaves_nobody_in_the_dark(string operation, bool asksAgain)
    {
        string answer = operation == c_Table ? Table(0, 5) : Move(0, 5, 0, 5);
        m_Services.Answer(c_Advance, Move(0, 5, 0, 5));
        m_Services.Answer(operation, FakeServices.c_Lost, answer);
        GameManager.Instance!.ChangeScene(EGameScene.PBVivuvevIvovaruva);
        m_Shell.Game.Until(() => Shown("Validate") && !BlackFader.IsFading, 30);
        Assert.Null(Board);
        Assert.Single(m_Shell.Game.TakeErrors());
        bool hasRoadEnded = false;
        VivuvevIvovaruvaEventHandlers.OnShowBuddyAdventureNextStepsOverlayEvent += () => hasRoadEnded = true;
        m_Shell.Press(asksAgain ? "Validate" : "Cancel");
        if (asksAgain) m_Shell.Game.Until(() => Board != null && Shown("BackGroup") && hasRoadEnded);
        else m_Shell.UntilIn(EGameScene.PBMainLobby);
    }

    [Fact]
    public void A_slow_answer_is_waited_for_behind_the_loading_screen()
    {
        m_Services.Answer(c_Advance, Move(0, 5, 0, 5));
        m_Services.Hold(c_Advance);
        GameManager.Instance!.ChangeScene(EGameScene.PBVivuvevIvovaruva);
        m_Shell.Game.Until(() => m_Shell.Fsm.TopState is PBVivuvevIvovaruvaPlayState);
        m_Shell.Game.Seconds(2);
        m_Shell.Game.Until(() => LoadingScreen.IsShowing);
        m_Services.LetGo(c_Advance);
        m_Shell.Game.Until(() => Board != null && !LoadingScreen.IsShowing);
    }

    [Fact]
    public void What_lies_on_a_cycle_is_kept_once_for_each_player_and_never_half()
    {
        m_Services.Answer(c_Advance, Move(2, 5, 2, 5));
        m_Services.Answer(c_Table, """{"cycle":2,"previousCycle":2,"step":5,"previousStep":5,"rewards":[{"friendlyId":"Crystal","amount":3,"step":6},{"friendlyId":null,"amount":1,"step":7}]}""", Table(2, 6), Table(2, 7));
        Enter();
        Assert.EndsWith("reward friendly id null", Assert.Single(m_Shell.Game.TakeErrors()));
        Assert.Equal("None", Board!.GetTileItemDetails(2, 6).Item);
        for (int visit = 0; visit < 2; visit++)
        {
            PBMetaGameUI.GoToHome();
            m_Shell.UntilIn(EGameScene.PBMainLobby);
            Enter();
            Assert.Equal(("Crystal", "None"), (Board.GetTileItemDetails(2, 6).Item, Board.GetTileItemDetails(2, 7).Item));
        }
        PBMetaGameUI.GoToHome();
        m_Shell.UntilIn(EGameScene.PBMainLobby);
        ClientPlayFabManager.AuthenticationModule!.Logout();
        m_Services.Answer("authGuest", FakeServices.Login("Ben"));
        m_Services.Answer("authRefresh", FakeServices.Login("Ben"));
        FakeServices.SignIn(m_Shell.Game);
        Enter();
        Assert.Equal("lumite", Board.GetTileItemDetails(2, 7).Item);
    }

    void Enter()
    {
        GameManager.Instance!.ChangeScene(EGameScene.PBVivuvevIvovaruva);
        m_Shell.Game.Until(() => GameManager.Instance is PBVivuvevIvovaruvaGameManager { IsAllDataReceived: true } && Board is { Tiles.Count: > 0 }, 30);
    }

    static bool Shown(string name) => World.Scenes.Roots().SelectMany(root => root.FindAll(name)).Any(o => o.Name == name && o.ActiveInHierarchy);

    static string Item(string id, string type) =>
        $$"""{"id":"{{id}}","alternateIds":[{"type":"FriendlyId","value":"{{id}}"}],"contentType":"{{type}}","title":{"NEUTRAL":"{{id}}"},"description":{"NEUTRAL":""},"displayProperties":{} }""";

    static string Move(int fromCycle, int from, int cycle, int to) =>
        $$"""{"previousCycle":{{fromCycle}},"previousStep":{{from}},"cycle":{{cycle}},"step":{{to}},"rewards":[{{((fromCycle, from) == (cycle, to) ? "" : """{"friendlyId":"Crystal","amount":70}""")}}]}""";

    static string Table(int cycle, params int[] steps) =>
        $$"""{"cycle":{{cycle}},"previousCycle":{{cycle}},"step":0,"previousStep":0,"rewards":[{{string.Join(',', steps.Select(step => $$"""{"friendlyId":"{{(step % 2 == 0 ? "Crystal" : "lumite")}}","amount":{{step}},"step":{{step}}}"""))}}]}""";
}
