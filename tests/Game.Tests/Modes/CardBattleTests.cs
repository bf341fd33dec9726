using System.Numerics;
using PawBrawl.App.Flow;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Match.Sparring;
using PawBrawl.Modes.CardBattle.Cards;
using PawBrawl.Modes.CardBattle.Field;
using PawBrawl.Modes.CardBattle.Fighters;
using PawBrawl.Modes.CardBattle.Flow;
using PawBrawl.Modes.CardBattle.Players;
using PawBrawl.Modes.CardBattle.Statuses;
using PawBrawl.Modes.CardBattle.Teams;

namespace PawBrawl.Game.Tests.Modes;

/// <summary>The rules of card battles on their real field, with the real sheets, and nobody who plays cards by himself.</summary>
public sealed class CardBattleTests : IDisposable
{
    readonly ContentGame m_Content = new();

    public void Dispose() => m_Content.Dispose();

    TestGame Game => m_Content.Game;
    static BattleData Battle => BattleManager.Instance.BattleData!;
    static TeamBattleData Own => Battle.Teams[0];
    static TeamBattleData Other => Battle.Teams[1];

    [Fact]
    public void Linked_cards_charge_the_ultimate_and_one_that_does_not_link_breaks_the_chain()
    {
        var team = new TeamBattleData("A");
        var (combos, broken) = (new List<int>(), 0);
        team.OnComboChanged += (_, combo) => combos.Add(combo);
        team.OnComboBroken += _ => broken++;
        foreach (var (color, symbol) in new[] { (ECardColor.Red, ECardSymbol.Sun), (ECardColor.Red, ECardSymbol.Moon), (ECardColor.Blue, ECardSymbol.Moon), (ECardColor.Green, ECardSymbol.Star), (ECardColor.Blue, ECardSymbol.Sun) })
            team.HandleCombo(new(default, color, symbol));
        Assert.Equal([1, 2, 3, 0, 1], combos);
        Assert.Equal((1, 4), (broken, team.TotalCombo));
        // A chain of three and one more.
        Assert.Equal(BattleRSD.Instance.UltimateComboRatio * BattleRSD.Instance.UltimateFillBaseAmount * (1 + 2 + 3 + 1), team.UltimateMeter, 4);
    }

    [Fact]
    public void New_cards_cost_a_full_meter_that_time_and_thrown_away_cards_fill()
    {
        var deck = new PlayerBuddyCardDeckData();
        foreach (var species in new[] { EBuddy.Vuzizo, EBuddy.Duzod }) deck.Add(DataManager.CreateRandomBuddy(species, "me", 0));
        var player = new TeamBattleData("A").AddPlayer("me", deck)!;
        Assert.True(player.DrawCards(ignoreReplenishMeter: true));
        Assert.Equal(2, player.Hand.Count);
        Assert.False(player.DrawCards(ignoreReplenishMeter: false));
        Assert.True(player.DiscardCard(player.Hand[0]));
        Assert.Equal(BattleRSD.Instance.ReplenishFillAmountOnDiscardCard, player.ReplenishMeter);
        player.Update(BattleRSD.Instance.ReplenishTime);
        Assert.False(player.DiscardCard(player.Hand[0]));
        Assert.True(player.DrawCards(ignoreReplenishMeter: false));
        Assert.Equal((2, 0f), (player.Hand.Count, player.ReplenishMeter));
        Assert.Single(Game.TakeErrors());
    }

    [Theory]
    [InlineData(1.0 / 60)]
    [InlineData(0.2)] // the animator leaves a blow's state within one frame
    public void Two_who_meet_fight_until_one_falls_whatever_the_pace_of_frames(double frame)
    {
        Begin(EBattleMode.PVP);
        var (own, foe) = (Deploy(Own, EBuddy.Vuzizo, 0), Deploy(Other, EBuddy.Zuririr, 0));
        int heard = 0;
        own.OnPlaySFXTriggered += () => heard++;
        for (double t = 0; t < 60 && own != null && foe != null; t += frame) Game.Loop.Frame(frame);
        Assert.NotEqual(0, heard);
        Assert.True(own == null || foe == null);
        Assert.InRange(Battle.BattleArea.DeployedBuddies.Count, 0, 1);
    }

    [Fact]
    public void Fighters_of_one_lane_step_aside_until_all_can_be_seen_and_still_fight()
    {
        Begin(EBattleMode.PVP);
        BuddyBattleController[] fighters = [Deploy(Own, EBuddy.Ridazov, 1.7f), Deploy(Other, EBuddy.Ridazov, 0), Deploy(Other, EBuddy.Reduruza, 0)];
        foreach (var fighter in fighters) Assert.InRange(fighter.Object.Position.X, -1.1f, 1.1f);
        static bool IsHurt(BuddyBattleController fighter) => fighter.BattleCharacterData!.HP < fighter.BattleCharacterData.MaxHP;
        Game.Until(() => IsHurt(fighters[0]) && fighters[1..].Any(IsHurt), 20);
        Game.Seconds(1);
        var places = fighters.Select(static fighter => fighter.Object.Position.X).Order().ToArray();
        Assert.All(places.Zip(places.Skip(1)), static pair => Assert.True(pair.Second - pair.First > 0.6f));
        Assert.All(places, static x => Assert.InRange(x, -1.1f, 1.1f));
    }

    [Fact]
    public void An_ultimate_is_not_wasted_on_a_buddy_that_only_walks()
    {
        Begin(EBattleMode.PVP);
        var player = BattleManager.Instance.LocalPlayerData!;
        player.DrawCards(ignoreReplenishMeter: true);
        var card = player.Hand[0];
        DeployableAreaManager.Instance.GetMatchingDeployableArea(ETeamIndex.Team1)!.SpawnBuddy(new(0, 0, -3), Own, card.BuddyData);
        Own.CheatFillUltimateMeter();
        var fighter = Battle.BattleArea.GetBattleBuddy(card.BuddyData)!;
        Game.Until(() => !fighter.CanCast);
        Assert.False(Own.PlayerPlayCard(player.PlayerID, card, ultimate: true));
        Assert.True(Own.CanUseUltimate && player.Hand.Contains(card));

        Deploy(Other, EBuddy.Zuririr, 0);
        Game.Until(() => fighter.CanCast, 20);
        Assert.True(Own.PlayerPlayCard(player.PlayerID, card, ultimate: true));
        Assert.Equal((0f, 1), (Own.UltimateMeter, Own.TotalUltimateUsed));
    }

    [Fact]
    public void Who_reaches_the_goal_costs_a_heart_once_cheers_and_can_be_sent_out_again()
    {
        Begin(EBattleMode.PVP);
        var runner = Deploy(Own, EBuddy.Vuzizo, 0);
        var fighter = (BattleBuddyData)runner.BattleCharacterData!;
        Game.Until(() => Other.HP < 3, 20);
        Game.Seconds(0.5);
        // It falls while it cheers, and its card is played again before the cheering would have ended.
        runner.BattleCharacterData!.TakeDamage(10000);
        Game.Until(() => !Battle.BattleArea.Contain(fighter.Buddy));
        DeployableAreaManager.Instance.GetMatchingDeployableArea(ETeamIndex.Team1)!.SpawnBuddy(new(0, 0, 7), Own, fighter.Buddy);
        Game.Seconds(3);
        Assert.True(Battle.BattleArea.Contain(fighter.Buddy));
        Assert.Equal((3f, 2f), (Own.HP, Other.HP));
    }

    [Fact]
    public void The_computer_answers_the_next_foe_also_after_one_that_it_let_through()
    {
        Begin(EBattleMode.PVP);
        var computer = new BattleActorAI();
        computer.Initialize();
        computer.SetupPlayerData(Other.Players.Values.Single(), isLocalPlayer: false);
        computer.SetOpposingDeployableArea(DeployableAreaManager.Instance.GetMatchingDeployableArea(Own.TeamIndex));
        computer.StartBattle();
        var runner = Deploy(Own, EBuddy.Vuzizo, 0);
        Game.Until(() => runner == null, 30);
        Deploy(Own, EBuddy.Vuzizo, 0);
        for (int i = 0; i < 10; i++)
        {
            Game.Frames();
            computer.Update();
        }
        computer.Shutdown();
        Assert.Single(Battle.BattleArea.DeployedBuddies.Values, static fighter => fighter.Team == Other);
    }

    [Fact]
    public void The_boss_goes_through_its_order_and_enough_damage_breaks_its_ultimate()
    {
        Begin(EBattleMode.Raid);
        var boss = World.Scenes.Get<BattleRaidBoss>()!;
        var (seen, flinched) = (new List<string>(), false);
        Game.Until(() =>
        {
            string state = boss.Animator!.StateName();
            if (state != "Idle" && seen.LastOrDefault() != state) seen.Add(state);
            if (state == "ChargingUltimate" && !flinched)
            {
                boss.BattleCharacterData!.TakeDamage(60);
                boss.BattleCharacterData.TakeDamage(40);
            }
            return flinched |= state == "Flinch";
        }, 60);
        Assert.Equal("EntryAttack", seen[0]);
        Assert.Equal(["ChargingUltimate", "Flinch"], seen.TakeLast(2));
        Assert.Contains("SpecialAttack", seen);
        Assert.DoesNotContain("Ultimate", seen);
    }

    [Fact]
    public void A_stun_holds_once_and_wakes_nobody_after_the_battle()
    {
        Begin(EBattleMode.PVP);
        var buddy = Deploy(Own, EBuddy.Vuzizo, 0);
        Game.Until(() => buddy.GetCurrentState() == ECharacterBattleState.Move);
        var stun = StatusRSD.GetStatus("ShortStun")!;
        new BaseStatusData(stun).Apply(buddy.BattleCharacterData!);
        Game.Seconds(stun.Duration - 0.2);
        new BaseStatusData(stun).Apply(buddy.BattleCharacterData!);
        Assert.Equal(ECharacterBattleState.Stun, buddy.GetCurrentState());
        Game.Seconds(0.4);
        Assert.Equal(ECharacterBattleState.Move, buddy.GetCurrentState());
        Other.TakeDamage(3);
        new BaseStatusData(stun).Apply(buddy.BattleCharacterData!);
        Game.Seconds(2);
        Assert.Equal((ECharacterBattleState.End, Own), (buddy.GetCurrentState(), Battle.Winner));
    }

    [Theory]
    [InlineData(EBattleMode.Raid, 0, 1)]
    [InlineData(EBattleMode.PVP, 0, 0)] // both have all their hearts
    [InlineData(EBattleMode.PVP, 1, 1)]
    public void When_time_is_up_the_boss_wins_or_who_has_more_hearts(EBattleMode mode, float lost, int winner)
    {
        Begin(mode);
        Own.TakeDamage(lost);
        Battle.CheatTimer(TimeSpan.FromSeconds(1));
        Battle.CheatTimer(TimeSpan.FromSeconds(1));
        Battle.CheckTimerEnd();
        Assert.Null(Battle.Winner);
        Game.Seconds(1.1);
        Battle.CheckTimerEnd();
        Assert.Equal(Battle.Teams[winner], Battle.Winner);
    }

    [Fact]
    public void Nobody_goes_into_battle_with_an_empty_team()
    {
        DataManager.InitFakeDatabase();
        var empty = new TeamData { ID = "Empty", OwnerID = DataManager.MyPlayerID, TeamOrder = 4 };
        DataManager.SetData(empty);
        FSMState.WriteValue(BattleManager.c_TeamID, empty.ID);
        Begin(EBattleMode.PVP);
        Assert.Equal(DataManager.GetTeamBuddies(DataManager.MyPlayerTeams[0].ID), BattleManager.Instance.LocalPlayerData!.Deck.Buddies);
    }

    void Begin(EBattleMode mode)
    {
        var loaded = SparringMatch.LoadPackages(EBundle.Battle, EBundle.Bosses, EBundle.Skills, EBundle.Status);
        Game.Until(() => loaded.IsCompleted);
        FSMState.WriteValue(EStateExchange.BattleMode, mode);
        AssetLoader.LoadAsset<SceneObject>(EBundle.Battle, "Rules")!.Copy();
        Game.Frames();
        Battle.StartGame();
    }

    BuddyBattleController Deploy(TeamBattleData team, EBuddy species, float x)
    {
        var area = DeployableAreaManager.Instance.GetMatchingDeployableArea(team.TeamIndex)!;
        BuddyBattleController? deployed = null;
        area.OnBuddyDeployed += buddy => deployed = buddy;
        area.SpawnBuddy(new Vector3(x, 0, area.Object.Position.Z), team, DataManager.CreateRandomBuddy(species, "somebody", 0));
        return deployed!;
    }
}
