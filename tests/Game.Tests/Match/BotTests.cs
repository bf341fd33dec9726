using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Loadouts;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Arena;
using PawBrawl.Match.Bots;
using PawBrawl.Match.Bots.Debuggers;
using PawBrawl.Match.Bots.Maps;
using PawBrawl.Match.Bots.States;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Skills.Pickups;
using PawBrawl.Match.Sparring;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Summoning;
using PawBrawl.Match.Units;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Game.Tests.Match;

public sealed class BotTests
{
    /// <summary>Seconds: it may fetch something or hide first.</summary>
    const double c_TakesItsTime = 40;

    [Fact]
    public void A_bot_strikes_who_is_near_runs_when_hurt_and_comes_back_after_a_knock_out()
    {
        using var arena = new ArenaGame("LD02");
        // Nothing to mine and nowhere to hide.
        Deposits().ForEach(static deposit => deposit.Despawn());
        InvisibilityHider.Instances.ToList().ForEach(static bush => bush.Object.Destroy());
        var player = arena.AddPlayer(new Vector3(4, 0, 4));
        var bot = AddBot(arena, new Vector3(11, 0, 4));
        SeePlayer(arena, bot);
        arena.Until(() => player.Life < player.LifeMax, c_TakesItsTime);

        var avatar = bot.BotBlackboard.VoduzNetworker;
        (avatar.Life, player.Life) = (10, player.LifeMax);
        arena.Until(() => Vector3.Distance(avatar.Object.Position, player.Object.Position) > 10, c_TakesItsTime);

        avatar.ForceKill();
        arena.Until(() => bot.BotBlackboard.BotState == EVoduzBotState.StandBy, c_TakesItsTime);
        avatar.Respawn(new Vector3(9, 0, 5));
        player.Life = player.LifeMax;
        SeePlayer(arena, bot);
        arena.Until(() => player.Life < player.LifeMax, c_TakesItsTime);
    }

    [Fact]
    public void A_bot_does_not_mine_beside_a_rival_for_ever()
    {
        using var arena = new ArenaGame("LD02");
        var deposit = Deposits().First(static deposit => !deposit.IsCrystalDespawned);
        Deposits().ForEach(other => { if (other != deposit) other.Despawn(); });
        var inwards = -deposit.Object.Position.NoY().NormalizedSafe();
        var player = arena.AddPlayer(deposit.Object.Position + inwards * 14);
        AddBot(arena, deposit.Object.Position + inwards * 3);
        arena.Until(() =>
        {
            // It never empties.
            deposit.CollectCrystal(deposit.Capacity - deposit.FullCapacity);
            return player.Life < player.LifeMax;
        }, c_TakesItsTime);
    }

    [Fact]
    public void The_rivals_of_a_first_match_take_their_time_but_do_not_stand_still()
    {
        using var arena = new ArenaGame("LD02");
        Lehmer.Seed = 1; // many are too gentle to begin a fight
        var rival = AddBot(arena, new Vector3(0, 0, 14));
        var bot = rival.BotBlackboard;
        var avatar = bot.VoduzNetworker;
        bot.BotDifficulty = BotBalancingHelper.c_FirstMatchDifficulty;
        arena.Until(() => bot.BotAction == "WaitCooldownActionState", c_TakesItsTime);
        var emptied = bot.GoToTarget;
        var deposit = Deposits().MinBy(deposit => Vector3.Distance(deposit.Object.Position, avatar.Object.Position))!;
        deposit.CollectCrystal(deposit.Capacity);
        arena.Until(() => bot.GoToTarget != emptied, 1);

        Deposits().ForEach(static other => other.Despawn());
        InvisibilityHider.Instances.ToList().ForEach(static bush => bush.Object.Destroy());
        arena.AddPlayer(avatar.Object.Position + 4 * Vector3.UnitX);
        SeePlayer(arena, rival);
        arena.Until(() => bot.BotAction == "ChaseRangeActionState", c_TakesItsTime);
        arena.Seconds(0.5);
        var struckAt = avatar.Object.Position;
        arena.Until(() => Vector3.Distance(avatar.Object.Position, struckAt) > 0.5f, 3);
    }

    [Fact]
    public void A_bot_that_is_hit_in_its_bush_no_longer_hides()
    {
        using var arena = new ArenaGame("LD02");
        Deposits().ForEach(static deposit => deposit.Despawn());
        var blackboard = AddBot(arena, InvisibilityHider.Instances[0].Object.Position + 3 * Vector3.UnitX).BotBlackboard;
        // It likes to lie in wait with buddies to call.
        blackboard.VoduzNetworker.SetBuddyTeams(new() { [EUnitType.Buddy1] = new BuddySlot("Duzod"), [EUnitType.Buddy2] = new BuddySlot("Vuzizo"), [EUnitType.Buddy3] = new BuddySlot("Reduruza") });
        arena.Until(() => blackboard.BotAction == "WaitEventActionState", c_TakesItsTime);
        blackboard.VoduzNetworker.ApplyDamage(5, null, EDamageSource.World);
        arena.Until(() => blackboard.BotMission != EBotMissionState.HideInBush, 0.5);
    }

    [Fact]
    public void A_bot_helps_a_hurt_friend_but_none_who_lies_on_the_ground()
    {
        using var arena = new ArenaGame("LD02");
        GameRules.SelectGameRule(EPawBrawlMap.LD04, EArenaGameMode.TeamVersus, playerCount: 4);
        var friend = arena.AddEnemy(new Vector3(4, 0, 4));
        var help = AddBot(arena, new Vector3(4, 0, 19)).BotBlackboard.Missions.Single(static mission => mission.MissionStateEnum == EBotMissionState.HelpFriend);
        friend.Life = 10;
        Assert.True(help.CanMissionBeSelected());
        friend.ForceKill();
        Assert.False(help.CanMissionBeSelected());
    }

    [Fact]
    public void A_hurt_bot_fetches_the_heart_that_it_sees()
    {
        using var arena = new ArenaGame("LD02");
        var bot = AddBot(arena, new Vector3(4, 0, 4)).BotBlackboard;
        var heart = PickupManager.DropItem(EPickup.Life, new Vector3(12, 0, 6), bouncePower: 0, dispatcherItem: true)!;
        arena.Until(() => bot.Count(EPickup.Life) == 1);
        (bot.VoduzNetworker.Life, bot.BotDifficulty) = (10, 1);
        arena.Until(() => heart == null, c_TakesItsTime);
    }

    [Fact]
    public void A_bot_goes_round_a_low_wall()
    {
        using var arena = new ArenaGame("LD04");
        var bot = AddBot(arena, new Vector3(13.2f, 0, 8.6f)).BotBlackboard;
        var heart = PickupManager.DropItem(EPickup.Life, new Vector3(9.5f, 0, 10.7f), bouncePower: 0, dispatcherItem: true)!;
        arena.Until(() => bot.Count(EPickup.Life) == 1);
        (bot.VoduzNetworker.Life, bot.BotDifficulty) = (10, 1);
        // It would mine first, if it likes that better.
        Deposits().ForEach(static deposit => deposit.Despawn());
        bot.OnBeingDamage!();
        arena.Until(() => heart == null, 4);
    }

    [Fact]
    public void A_tutorial_bot_does_what_the_lesson_allows_and_nothing_else()
    {
        using var arena = new ArenaGame("LD02");
        var player = arena.AddPlayer(new Vector3(4, 0, 4));
        var bot = AddBot<VoduzBotFTUEApp>(arena, new Vector3(6, 0, 4));
        var avatar = bot.BotBlackboard.VoduzNetworker;
        avatar.SetBuddyTeams(new() { [EUnitType.Buddy1] = new BuddySlot("Duzod"), [EUnitType.Buddy2] = new BuddySlot("Vuzizo"), [EUnitType.Buddy3] = new BuddySlot("Reduruza") });
        var start = avatar.Object.Position;
        arena.Seconds(2);
        Assert.Equal(player.LifeMax, player.Life);

        Allow(EBotMissionState.FTUEImmobileAttackMelee, EBotMissionState.FTUEWaitOnce);
        arena.Until(() => !bot.AvailableMission.Contains(EBotMissionState.FTUEWaitOnce), c_TakesItsTime);
        Assert.Equal(player.LifeMax, player.Life);
        arena.Until(() => player.Life < player.LifeMax, c_TakesItsTime);
        Assert.True(Vector3.Distance(start, avatar.Object.Position) < 0.5f);

        Allow(EBotMissionState.FTUESummonRidevOnce);
        arena.Until(() => bot.AvailableMission.Count == 0, c_TakesItsTime);
        arena.Until(() => UnitNetworker.Units.OfType<BuddyNetworker>().Any(buddy => buddy.Team == avatar.Team));

        bot.CrystalForcedTarget = arena.Match.Runner.Spawn(World.Assets.Load<SceneObject>("PawBrawl/Crystals/SmallCrystal")!, new Vector3(-18, 0, 4)).Get<CrystalBaseNetworker>();
        player.Despawn();
        Allow(EBotMissionState.FTUEHarvest);
        arena.Until(() => Vector3.Distance(avatar.Object.Position, bot.CrystalForcedTarget!.Object.Position) < 4, c_TakesItsTime);

        void Allow(params List<EBotMissionState> missions)
        {
            bot.SetAvailableMission(missions);
            bot.ChangeState(EVoduzBotState.PrepareMission);
        }
    }

    [Fact]
    public void After_a_buddy_has_come_a_bot_waits_before_it_calls_another()
    {
        using var arena = new ArenaGame("LD02");
        var bot = AddBot(arena, new Vector3(6, 0, 4));
        var avatar = bot.BotBlackboard.VoduzNetworker;
        avatar.SetBuddyTeams(new() { [EUnitType.Buddy1] = new BuddySlot("Duzod"), [EUnitType.Buddy2] = new BuddySlot("Vuzizo"), [EUnitType.Buddy3] = new BuddySlot("Reduruza") });
        bot.Buddies.Ask(EUnitType.Buddy1, EBuddyInvokerInput.Invocation, new Vector3(500, 0, 500));
        Assert.False(bot.Buddies.HasToWait);
        bot.Buddies.Ask(EUnitType.Buddy1, EBuddyInvokerInput.Invocation, avatar.Object.Position);
        Assert.True(bot.Buddies.HasToWait);
    }

    [Fact]
    public void The_panel_for_developers_says_what_a_bot_has_chosen_and_why()
    {
        using var arena = new ArenaGame("LD02");
        var panel = PawBrawlRessourcesHelper.LoadMissionEvaluationScreen()!.Copy();
        var blackboard = AddBot(arena, new Vector3(4, 0, 4)).BotBlackboard;
        MissionDebugger.Instance!.DisplayParameters();
        arena.Until(() => panel.GetAll<Text>().Any(static text => text.Value.StartsWith("DistCrystal: 0.9", StringComparison.Ordinal)));
        Assert.Equal(EBotMissionState.Harvest, blackboard.BotMission);
        var names = panel.GetAll<Text>().Where(static text => text.Name == "MissionName").ToList();
        Assert.Equal(blackboard.Missions.Count, names.Count);
        Assert.Equal("Harvest", Assert.Single(names, name => name.Color != names[^1].Color).Value);
        Assert.Equal([blackboard], BlackboardDebbuger.Instance!.Blackboards);
    }

    [Fact]
    public void A_bot_stands_still_while_the_match_does()
    {
        using var arena = new ArenaGame("LD02");
        // Far from all that it could stop at.
        var avatar = AddBot(arena, new Vector3(4, 0, 4)).BotBlackboard.VoduzNetworker;
        var start = avatar.Object.Position;
        arena.Until(() => Vector3.Distance(avatar.Object.Position, start) > 1);
        UnitNetworker.StopAll();
        arena.Seconds(0.3);
        var stopped = avatar.Object.Position;
        arena.Seconds(1);
        Assert.Equal(0, Vector3.Distance(avatar.Object.Position, stopped), 0.01f);
        UnitNetworker.ResumeAll();
        arena.Until(() => Vector3.Distance(avatar.Object.Position, stopped) > 1);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]              // its player leaves only then
    public void Nobody_fights_on_after_the_end(bool comesLate)
    {
        using var arena = new ArenaGame("LD02");
        var player = arena.AddPlayer(new Vector3(4, 0, 4));
        var avatar = AddBot(arena, new Vector3(6, 0, 4)).BotBlackboard.VoduzNetworker;
        avatar.SetBuddyTeams(new() { [EUnitType.Buddy1] = new BuddySlot("Duzod"), [EUnitType.Buddy2] = new BuddySlot("Vuzizo"), [EUnitType.Buddy3] = new BuddySlot("Reduruza") });
        int struck = 0;
        avatar.OnActionInput += _ => struck++;
        arena.Until(() => struck > 0, c_TakesItsTime);
        UnitNetworker.StopAll();
        if (comesLate) player.VoduzManager.ComponentContainer.AddTQComponent<VoduzBotApp>().SetupVoduzBotApp(player);
        arena.Frames(3);
        player.OnActionInput += _ => struck++;
        struck = 0;
        int units = UnitNetworker.Units.Count;
        arena.Seconds(8);
        Assert.Equal((0, units), (struck, UnitNetworker.Units.Count));
    }

    /// <summary>The big deposit stands where all coordinates are 0.</summary>
    [Fact]
    public void Six_bots_play_a_match()
    {
        using var match = new RoadProgram();
        match.Start((int)Netplay.EGameMode.Single, team: 1, players: 0, []);
        match.Until(() => match.Stage() == "Battlefield");
        VoduzNetworker.MainPlayer.ReplaceAsBot();
        Assert.Equal(6, VoduzBotBaseApp.Instances.Count);
        var starts = VoduzNetworker.Players.Select(avatar => avatar.Object.Position).ToList();
        int second = match.TimeLeft() - 25;
        match.Until(() => match.TimeLeft() < second);
        Assert.All(VoduzNetworker.Players, avatar => Assert.NotEqual(starts[avatar.PlayerNumber - 1], avatar.Object.Position));
        Assert.True(VoduzNetworker.Players.Sum(avatar => avatar.CrystalCount) > 30, match.Scores());
    }

    [Theory]
    [InlineData(0, 0, 0.2f)]        // where it stands: the most, less the momentum
    [InlineData(6, 0, 0.06f)]       // three cells beside it
    [InlineData(20, 0, 0)]
    public void A_unit_holds_the_land_around_it(float x, float z, float influence)
    {
        using var arena = new ArenaGame();
        var (own, other) = (Map(EPawBrawlTeam.Red), Map(EPawBrawlTeam.Blue));
        arena.AddPlayer(new Vector3(1, 0, 1));
        for (int i = 0; i < 20; i++)
        {
            own.UpdateInfluenceMapTeam(UnitNetworker.Units);
            other.UpdateInfluenceMapTeam(UnitNetworker.Units);
        }
        Assert.True(own.GetCell(new Vector3(1 + x, 0, 1 + z), out var mine) & other.GetCell(new Vector3(1 + x, 0, 1 + z), out var theirs));
        Assert.Equal(influence, mine.GetValue(), 0.005f);
        Assert.Equal(-influence, theirs.GetValue(), 0.005f);
        Assert.False(own.GetCell(new Vector3(75, 0, 0), out _));

        static InfluenceMap Map(EPawBrawlTeam team)
        {
            var map = new InfluenceMap();
            map.SetupInfluenceMap(InfluenceMapManager.LoadMapData(team));
            map.CreateMap(74, 74);
            return map;
        }
    }

    [Theory]
    [InlineData("0,75", false, false, 0.75f)]
    [InlineData("-2", true, false, 2)]
    [InlineData("/1", false, true, 1)]
    [InlineData("/-0.25", true, true, 0.25f)]
    [InlineData("", false, false, 0)]
    public void A_weight_says_how_a_reading_counts(string cell, bool against, bool reversed, float weight) =>
        Assert.Equal(new MissionSubParameter(against, reversed, weight), MissionSubParameter.ConvertStringToSubParameter(cell));

    static List<CrystalBaseNetworker> Deposits() => [.. CrystalBaseNetworker.Instances];

    /// <summary>In the very first moment it sees nobody, and may set out to look elsewhere.</summary>
    static void SeePlayer(ArenaGame arena, VoduzBotApp bot)
    {
        arena.Until(() => bot.BotBlackboard.OpponentPlayersInSight.Count > 0);
        bot.ChangeState(EVoduzBotState.PrepareMission);
    }

    static VoduzBotApp AddBot(ArenaGame arena, Vector3 position) => AddBot<VoduzBotApp>(arena, position);

    static T AddBot<T>(ArenaGame arena, Vector3 position) where T : VoduzBotBaseApp, new()
    {
        var avatar = arena.AddEnemy(position);
        avatar.Get<SparringPartner>()!.DestroyNow();
        var bot = avatar.VoduzManager.ComponentContainer.AddTQComponent<T>();
        bot.SetupVoduzBotApp(avatar);
        return bot;
    }
}
