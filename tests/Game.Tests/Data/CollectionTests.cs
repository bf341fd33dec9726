using PawBrawl.Data.Collection;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Saves;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Modes.ActionWorld.Bag;

namespace PawBrawl.Game.Tests.Data;

/// <summary>The collection of the side modes, which lives on the device.</summary>
public sealed class CollectionTests : IDisposable
{
    readonly ContentGame m_Content = new();

    public CollectionTests()
    {
        new SceneObject("Saves").Add<ProgressionSave>();
        DataManager.MyPlayerID = "Ada";
        DataManager.InitFakeDatabase();
    }

    public void Dispose() => m_Content.Dispose();

    static string Team(int index) => string.Join(' ', DataManager.GetTeamBuddies(DataManager.MyPlayerTeams[index].ID).Select(buddy => buddy.Species));

    [Fact]
    public void The_store_begins_with_one_of_each_and_is_found_again()
    {
        Assert.Equal((12, 6, 15), (DataManager.MyPlayerBuddies.Count, DataManager.GetTeamBuddies(DataManager.MyPlayerTeams[1].ID).Count, DataManager.GetTableArray<TrainerData>().Length));
        Assert.Equal("Vuzizo Reduruza Viveruz Ridazov", Team(0));
        var gold = new CaptureNetData(ENetType.Gold);
        DataManager.MyInventoryData.AddElement(gold, 4);
        DataManager.RemoveData(DataManager.MyPlayerBuddies.Find(buddy => buddy.Species == EBuddy.Reduruza));
        ProgressionSave.ApplySave();

        DataManager.Reset();
        Assert.Empty(DataManager.MyPlayerBuddies);
        DataManager.InitFakeDatabase();
        Assert.Equal("Vuzizo Viveruz Ridazov", Team(0));
        var held = Assert.IsType<CaptureNetData>(DataManager.MyInventoryData.GetElement(gold));
        Assert.Equal((3, gold.DisplayName), (held.Amount, held.DisplayName));
        Assert.False(DataManager.MyInventoryData.RemoveAmountElement(held, 3));
        Assert.False(DataManager.MyInventoryData.Contains(gold.ID));

        ProgressionSave.ResetSave();
        DataManager.InitFakeDatabase();
        Assert.Equal(12, DataManager.MyPlayerBuddies.Count);
    }

    [Fact]
    public void A_new_player_has_little_on_his_first_visit_and_whoever_plays_keeps_all()
    {
        FirstVisit.Begin();
        Assert.Equal((12, 2), (DataManager.MyPlayerBuddies.Count, DataManager.MyPlayerTeams.Count));
        DataManager.MyPlayerID = "Ben";
        FirstVisit.Begin();
        Assert.Equal((4, 1, "Vuzizo Reduruza Viveruz Ridazov"), (DataManager.MyPlayerBuddies.Count, DataManager.MyPlayerTeams.Count, Team(0)));
        Assert.EndsWith(" 01", DataManager.MyPlayerTeams[0].DisplayName);
        Assert.All(DataManager.MyPlayerBuddies, static buddy => Assert.Equal(1, buddy.Age));
        Assert.Equal([(ENetType.Base, -1), (ENetType.Bronze, 3), (ENetType.Silver, 1)], DataManager.MyInventoryData.Elements.Values.Cast<CaptureNetData>().Select(static net => (net.NetType, net.Amount)));
    }

    [Theory]
    [InlineData("Отряд 01", "Squad 01")]
    [InlineData("Wolves 01", "Wolves 01")]
    public void A_team_that_has_no_name_of_its_own_follows_the_language(string stored, string shown)
    {
        DataManager.SetData(DataManager.MyPlayerTeams[0] with { DisplayName = stored });
        FirstVisit.Begin();
        Assert.Equal(shown, DataManager.MyPlayerTeams[0].DisplayName);
    }

    [Theory]
    [InlineData(-30, true, 4, "")]
    [InlineData(-61, false, 10, "Vuzizo")]
    public void Buddies_leave_a_rest_stop_when_they_have_all_their_strength(int seconds, bool rests, int stamina, string follower)
    {
        var buddy = DataManager.GetTeamBuddies(DataManager.MyPlayerTeams[0].ID)[0] with { Stamina = 4, StaminaMax = 10, RestStopID = "test", RestStopStartTime = DateTime.UtcNow.AddSeconds(seconds) };
        DataManager.SetData(buddy);
        DataManager.CheckRestedBuddies();
        var now = DataManager.GetData<BuddyData>(buddy.ID);
        Assert.Equal((rests, stamina, follower), (now.RestStopID != null, now.Stamina, string.Join(' ', DataManager.MyActionWorldBuddies.Select(b => b.Species))));
    }

    [Fact]
    public void Who_is_given_away_leaves_his_teams_and_brings_points_that_last()
    {
        var given = DataManager.GetTeamBuddies(DataManager.MyPlayerTeams[0].ID)[0];
        BuddyMarket.GiveAway([given], 8);
        BuddyMarket.GiveAway([], 5);
        // Nobody gives all of them.
        BuddyMarket.GiveAway(DataManager.MyPlayerBuddies, 100);
        ProgressionSave.ApplySave();
        DataManager.Reset();
        DataManager.InitFakeDatabase();
        Assert.Equal((13, 11), (BuddyMarket.Knowledge, DataManager.MyPlayerBuddies.Count));
        Assert.DoesNotContain(DataManager.GetTableArray<TeamBuddyLinkData>(), link => link.BuddyID == given.ID);
    }

    [Fact]
    public void Somebody_else_who_signs_in_on_the_device_begins_with_as_much()
    {
        var trainer = DataManager.GetTableArray<TrainerData>()[0];
        DataManager.SetData(trainer with { ReadyToBattle = false });
        DataManager.RemoveData(DataManager.MyPlayerBuddies[0]);
        DataManager.MyPlayerID = "Ben";
        DataManager.InitFakeDatabase();
        Assert.Equal((12, "Vuzizo Reduruza Viveruz Ridazov", 4), (DataManager.MyPlayerBuddies.Count, Team(0), DataManager.MyInventoryData.Elements.Count));
        Assert.True(DataManager.GetData<TrainerData>(trainer.ID).ReadyToBattle);
        DataManager.MyPlayerID = "Ada";
        DataManager.InitFakeDatabase();
        Assert.Equal(11, DataManager.MyPlayerBuddies.Count);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)] // written before saves knew whose they are
    public void Each_player_finds_his_own_after_others_have_played_here(bool isNamed)
    {
        if (isNamed) SignIn("Ada");
        var trainer = DataManager.GetTableArray<TrainerData>()[0];
        DataManager.SetData(trainer with { ReadyToBattle = false });
        DataManager.RemoveData(DataManager.MyPlayerBuddies[0]);
        (ProgressionSave.ActiveBuddy, ProgressionSave.EquippedNet) = (DataManager.MyPlayerBuddies[1].ID, "Gold");
        string chosen = ProgressionSave.ActiveBuddy;

        SignIn("Ben");
        Assert.Equal((4, true, "", ""), (DataManager.MyPlayerBuddies.Count, DataManager.GetData<TrainerData>(trainer.ID).ReadyToBattle, ProgressionSave.ActiveBuddy, ProgressionSave.EquippedNet));
        BuddyMarket.Gain(7);

        Restart();
        SignIn("Ada");
        Assert.Equal((11, false, chosen, "Gold", 0), (DataManager.MyPlayerBuddies.Count, DataManager.GetData<TrainerData>(trainer.ID).ReadyToBattle, ProgressionSave.ActiveBuddy, ProgressionSave.EquippedNet, BuddyMarket.Knowledge));

        // Who begins anew does so alone.
        ProgressionSave.ResetSave();
        FirstVisit.Begin();
        Assert.Equal(4, DataManager.MyPlayerBuddies.Count);
        Restart();
        SignIn("Ben");
        Assert.Equal(7, BuddyMarket.Knowledge);

        static void SignIn(string player)
        {
            ProgressionSave.BeginFor(player);
            DataManager.MyPlayerID = player;
            FirstVisit.Begin();
        }

        static void Restart()
        {
            ProgressionSave.ApplySave();
            DataManager.Reset();
            World.Find("Saves")!.DestroyNow();
            new SceneObject("Saves").Add<ProgressionSave>();
        }
    }

    [Theory]
    [InlineData(0, "new species (Rocks)")] // the first that is missing lives there
    [InlineData(1, "older Reduruza (Rocks)")]
    [InlineData(2, "takes a Bronze net")]
    [InlineData(3, "takes a Silver net")]
    [InlineData(4, "takes a Gold net")]
    [InlineData(5, "found all")]
    public void There_is_always_something_to_look_for_until_all_is_found(int oldest, string wish)
    {
        foreach (var buddy in DataManager.MyPlayerBuddies)
            if (oldest > 0) DataManager.SetData(buddy with { Age = oldest });
            else if (buddy.Species == EBuddy.Reduruza) DataManager.RemoveData(buddy);
        Assert.Contains(wish, NextWish.Say());

        // Also when it is the first that asks for the collection.
        ProgressionSave.ApplySave();
        DataManager.Reset();
        Assert.Contains(wish, NextWish.Say());
    }

    [Fact]
    public void A_damaged_buddy_is_lost_alone()
    {
        ProgressionSave.ApplySave();
        ProgressionSave.DataManagerJson = ProgressionSave.DataManagerJson!.Replace("\"Species\":3", "\"Species\":{}");
        DataManager.Reset();
        DataManager.InitFakeDatabase();
        Assert.Equal(11, DataManager.MyPlayerBuddies.Count);
        Assert.Single(m_Content.Game.TakeErrors());

        ProgressionSave.ApplySave();
        ProgressionSave.DataManagerJson = ProgressionSave.DataManagerJson!.Replace("\"ID\":", "\"Lost\":");
        DataManager.Reset();
        DataManager.InitFakeDatabase();
        Assert.Equal(4, DataManager.GetTeamBuddies(DataManager.MyPlayerTeams[0].ID).Count);

        DataManager.RemoveTableArray<SInventoryData>();
        DataManager.InitFakeDatabase();
        Assert.Equal(4, DataManager.MyInventoryData.Elements.Count);
    }

    [Fact]
    public void A_damaged_save_begins_anew()
    {
        ProgressionSave.DataManagerJson = """{"BuddyData":[1]}""";
        DataManager.Reset();
        DataManager.InitFakeDatabase();
        Assert.Equal(12, DataManager.MyPlayerBuddies.Count);
        Assert.Single(m_Content.Game.TakeErrors());
    }
}
