/*
 * Walks a signed-in player through the first visit to the buddies' adventure in a full shell, with
 * fake services answering the requests. The constructor sets the save flag and the answers before
 * signing in, then marks earlier tutorial steps as done. Each test enters the scene, waits for
 * pop-ups and texts by object name, presses buttons and checks which tutorial progress was
 * recorded. One follows the lesson to its end; the other leaves midway and has its claim refused.
 */
using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Loadouts;
using PawBrawl.Data.Saves;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Game.Tests.App;
using PawBrawl.Game.Tests.Online;
using PawBrawl.Tutorials.Hand;

namespace PawBrawl.Game.Tests.Tutorials;

/// <summary>The first visit to the buddies' adventure.</summary>
public sealed class AdventureLessonTests : IDisposable
{
    const string c_Claim = "ftueClaimRewards", c_Words = "DisableInputWords";

    readonly FakeServices m_Services = new();
    readonly ShellGame m_Shell = new();

    public AdventureLessonTests()
    {
        MainSave.HasSeenPushNotifcation = 1;
        m_Services.Answer("adventureGetAllCycleRewards", """{"cycle":0,"previousCycle":0,"step":0,"previousStep":0,"rewards":[{"friendlyId":"Ridev","amount":1,"step":2}]}""");
        // The first advance goes from step 0 to 2 and brings the gift; the second stays at 2 with
        // no rewards, so a later visit opens without that pop-up.
        m_Services.Answer("adventureAdvanceStep", """{"previousCycle":0,"previousStep":0,"cycle":0,"step":2,"rewards":[{"friendlyId":"Ridev","amount":1}]}""", """{"previousCycle":0,"previousStep":2,"cycle":0,"step":2,"rewards":[]}""");
        m_Services.Answer(c_Claim, """{"rewards":[{"friendlyId":"Ridev","amount":1}]}""");
        FakeServices.SignIn(m_Shell.Game);
        foreach (var done in new[] { FTUEType.AvatarCreation, FTUEType.Level, FTUEType.BotGame }) PBFTUEManager.EndFTUEStep(done);
    }

    public void Dispose()
    {
        m_Shell.Dispose();
        m_Services.Dispose();
    }

    [Fact]
    public void It_waits_for_the_gifts_of_the_road_then_gives_a_buddy_and_shows_the_way_home()
    {
        Enter();
        m_Shell.Game.Until(() => Shown("InventoryItemRewardPopUp"), 30);
        m_Shell.Game.Seconds(2);
        // The lesson must hold back its texts while the gift's pop-up is open.
        Assert.False(Shown(c_Words));
        m_Shell.Press("Close");
        for (int i = 0; i < 6; i++) Listen();
        m_Shell.Game.Until(() => Shown("InventoryItemRewardPopUp"));
        // Checked before the second pop-up is closed: progress is recorded once the claim has
        // succeeded, so quitting here would not bring the lesson back.
        Assert.Equal((false, 1), (PBFTUEManager.FTUEVivuvevIvovaruvasEnabled, PBFTUEManager.CurrentStepUI));
        m_Shell.Game.Seconds(1);
        m_Shell.Press("Close");
        for (int i = 0; i < 2; i++) Listen();
        m_Shell.Game.Until(static () => World.Scenes.Get<TutorialInput>() != null);
        Assert.Equal(FTUEType.UI, PBFTUEManager.FTUETypeNotEnded);
        m_Shell.Press("BackButton");
        m_Shell.UntilIn(EGameScene.PBMainLobby);
    }

    [Fact]
    public void Who_leaves_early_or_gets_no_answer_finds_it_again()
    {
        // Takes the place of the reward the constructor set up for the claim.
        m_Services.Answer(c_Claim, FakeServices.c_Refused);
        Enter();
        m_Shell.Game.Until(() => Shown("InventoryItemRewardPopUp"), 30);
        m_Shell.Game.Seconds(1);
        m_Shell.Press("Close");
        Listen();
        PawBrawl.App.MetaGames.PBMetaGameUI.GoToHome();
        m_Shell.UntilIn(EGameScene.PBMainLobby);
        Enter();
        // Six texts again although one was already read, so an aborted lesson starts from its
        // beginning.
        for (int i = 0; i < 6; i++) Listen();
        m_Shell.Game.Until(static () => World.Scenes.Get<TutorialInput>() != null);
        Assert.Single(m_Shell.Game.TakeErrors());
        // The refused claim logs one error and still releases the player, but the lesson stays
        // enabled at step 0 and will come again.
        Assert.Equal((true, 0), (PBFTUEManager.FTUEVivuvevIvovaruvasEnabled, PBFTUEManager.CurrentStepUI));
    }

    void Enter() => GameManager.Instance!.ChangeScene(EGameScene.PBVivuvevIvovaruva);

    /// <summary>
    /// Gets past one text. The tests' loop counts are therefore the number of texts expected, and a
    /// text added to the lesson changes them.
    /// </summary>
    void Listen()
    {
        m_Shell.Game.Until(static () => Shown(c_Words), 30);
        m_Shell.Game.Seconds(0.5);
        m_Shell.Press(c_Words);
    }

    /// <summary>
    /// Requires the object to be active in the hierarchy, because a pop-up may exist while hidden.
    /// </summary>
    static bool Shown(string name) => World.Scenes.Roots().SelectMany(root => root.FindAll(name)).Any(o => o.Name == name && o.ActiveInHierarchy);
}
