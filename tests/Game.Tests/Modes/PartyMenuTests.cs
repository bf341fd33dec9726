using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Collection;
using PawBrawl.Engine.Interface;
using PawBrawl.Game.Tests.App;
using PawBrawl.Modes.CardBattle.Menus;

namespace PawBrawl.Game.Tests.Modes;

/// <summary>Teams are chosen as a player does it, in the running game.</summary>
public sealed class PartyMenuTests : IDisposable
{
    readonly ShellGame m_Shell = new();

    public void Dispose() => m_Shell.Dispose();

    [Fact]
    public void Two_presses_put_a_buddy_into_a_place_and_each_stands_in_a_team_once()
    {
        DataManager.InitFakeDatabase();
        PartyMenuState.Show(m_Shell.Fsm);
        m_Shell.Game.Until(() => m_Shell.Fsm.TopState is PartyMenuState);
        m_Shell.Game.Seconds(1);
        Assert.Equal(5, DataManager.MyPlayerTeams.Count);
        Assert.Equal("Vuzizo Reduruza Viveruz Ridazov - -", Team());

        Choose("Slots", 5, "Duzod");
        Assert.Equal("Vuzizo Reduruza Viveruz Ridazov - Duzod", Team());
        Choose("Slots", 0, "");
        Assert.Equal("- Reduruza Viveruz Ridazov - Duzod", Team());
    }

    [Fact]
    public void A_raid_whose_time_runs_out_under_a_question_begins_after_the_answer()
    {
        StartBossBattleMenuState.Show(m_Shell.Fsm, new BossData { DisplayName = "Boss" }, null);
        m_Shell.Game.Until(() => m_Shell.Fsm.TopState is StartBossBattleMenuState);
        m_Shell.Game.Seconds(1);
        Main.YesNoPopUp("Really?", onCancel: static () => { });
        m_Shell.Game.Seconds(12);
        Assert.Equal(EGameEnd.Count, GameManager.Instance!.GameEnd);
        m_Shell.Press("Cancel");
        m_Shell.Game.Until(static () => GameManager.Instance is not { GameEnd: EGameEnd.Count });
    }

    [Fact]
    public void A_duel_begins_only_with_a_team_as_it_is_now()
    {
        StartDuelMenuState.Show(m_Shell.Fsm, []);
        m_Shell.Game.Until(() => m_Shell.Fsm.TopState is StartDuelMenuState);
        m_Shell.Game.Seconds(1);
        var begin = World.Find("ValidButton")!.Get<Button>()!;
        Assert.True(begin.Interactable);
        m_Shell.Press("ChangeButton");
        m_Shell.Game.Until(() => m_Shell.Fsm.TopState is PartyMenuState);
        m_Shell.Game.Seconds(1);
        DataManager.GetTeamBuddiesLink(DataManager.MyPlayerTeams[0].ID).ForEach(DataManager.RemoveData);
        m_Shell.Press("Back");
        m_Shell.Game.Until(() => m_Shell.Fsm.TopState is StartDuelMenuState);
        m_Shell.Game.Seconds(1);
        Assert.False(begin.Interactable);
    }

    [Fact]
    public void A_raid_waits_for_a_team_in_which_somebody_is()
    {
        DataManager.InitFakeDatabase();
        DataManager.GetTeamBuddiesLink(DataManager.MyPlayerTeams[0].ID).ForEach(DataManager.RemoveData);
        StartBossBattleMenuState.Show(m_Shell.Fsm, new BossData { DisplayName = "Boss" }, null);
        m_Shell.Game.Until(() => m_Shell.Fsm.TopState is StartBossBattleMenuState);
        m_Shell.Game.Seconds(12);
        Assert.Equal((EGameEnd.Count, true), (GameManager.Instance!.GameEnd, World.Find("NobodyReady")!.Active));
        World.Find("Tabs")!.Find("Team_02")!.Get<Toggle>()!.IsOn = true;
        m_Shell.Game.Seconds(5);
        Assert.Equal(EGameEnd.Count, GameManager.Instance!.GameEnd);
        m_Shell.Game.Until(static () => GameManager.Instance is not { GameEnd: EGameEnd.Count });
    }

    static string Team()
    {
        string team = DataManager.MyPlayerTeams[0].ID;
        var links = DataManager.GetTeamBuddiesLink(team);
        return string.Join(' ', Enumerable.Range(0, 6).Select(i => links.Where(link => link.BuddyOrder == i).Select(link => DataManager.GetData<BuddyData>(link.BuddyID).Species.ToString()).SingleOrDefault() ?? "-"));
    }

    void Choose(string row, int place, string species)
    {
        Press(Shown(row)[place]);
        Press(Shown("Content").First(card => (card.Object.Find("BuddyName")?.Get<Text>()?.Value ?? "") == species));
    }

    static List<Toggle> Shown(string name) => [.. World.Scenes.Roots().SelectMany(root => root.FindAll(name)).Where(o => o.Name == name && o.ActiveInHierarchy).SelectMany(o => o.Children).Where(o => o.Active).Select(o => o.Get<Toggle>()!)];

    void Press(Toggle card)
    {
        card.IsOn = true;
        m_Shell.Game.Seconds(1);
    }
}
