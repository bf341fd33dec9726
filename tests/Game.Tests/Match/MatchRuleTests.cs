using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Loadouts;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Announcements;
using PawBrawl.Match.Arena;
using PawBrawl.Match.Control;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Fighters.Passives;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Skills.Pickups;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Summoning;
using PawBrawl.Match.Units;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Game.Tests.Match;

/// <summary>What the rules of a match promise to its players, in seconds, units and points.</summary>
public sealed class MatchRuleTests : IDisposable
{
    /// <summary>Seconds: what is decided in one frame is done in one of the next.</summary>
    const double c_Frames = 0.07;

    sealed class Fight : IMatchCourse
    {
        public bool IsGameStarted { get; set; } = true;
        public bool IsGameOver => false;
        public bool IsDecided => false;
        public int PlayerCount => 2;
    }

    readonly ArenaGame m_Arena = new("LD02");
    readonly VoduzNetworker m_Avatar, m_Enemy;

    public MatchRuleTests()
    {
        GameRules.SelectGameRule(EPawBrawlMap.LD02, EArenaGameMode.FreeForAll, playerCount: 2);
        new SceneObject("Scores").Add<GlobalScoreManager>();
        NetworkPlayerStatus.SpawnPlayerStatus(m_Arena.Match.Runner, m_Arena.Match.Runner.LocalPlayer, static seat => seat.Team = EPawBrawlTeam.Red);
        m_Avatar = m_Arena.AddPlayer(new(0, 0, -20));
        m_Enemy = m_Arena.AddEnemy(new(0, 0, 20));
    }

    public void Dispose() => m_Arena.Dispose();

    [Theory]
    [InlineData(1)]
    [InlineData(0.5f)]
    public void A_knock_out_lasts_as_long_as_the_rules_say_charges_nothing_and_ends_in_safety(float factor)
    {
        var rules = GameRules.Current!.Gameplay;
        rules.RespawnTimeFactor = rules.BuddyLifeFactor = factor;
        bool isBack = false;
        m_Avatar.OnRespawn += () => isBack = true;
        float charge = m_Avatar.UltimateCharge;
        for (int i = 0; i < 2 * 144; i++) World.Loop.Frame(1 / 144.0); // a fast screen charges as much as a slow one
        Assert.Equal(charge + 2 * PBGameplayRSD.Instance.Ultimate_ChargePerSecond, m_Avatar.UltimateCharge, 0.05f);
        PBGameplayRSD.Instance.Ultimate_ChargeWhenFighterEngaged = 2;
        m_Avatar.ApplyDamage(1, m_Enemy, EDamageSource.World);
        charge = m_Avatar.UltimateCharge;
        m_Arena.Seconds(1);
        Assert.Equal(charge + PBGameplayRSD.Instance.Ultimate_ChargePerSecond + 2, m_Avatar.UltimateCharge, 0.05f);

        Call(EBuddy.Vuzizo);
        Assert.Equal(BuddyNetworker.Buddies[0].BuddyStats!.HP * factor, BuddyNetworker.Buddies[0].LifeMax);
        PassiveEffectManager.ApplyPassiveEffect(m_Avatar, EPassiveEffect.SpeedBoost, 60);
        m_Avatar.ForceKill();
        charge = m_Avatar.UltimateCharge;
        Assert.Equal(PBGameplayRSD.Instance.VoduzRespawnTime * factor, Wait(() => isBack), c_Frames);
        Assert.Empty(BuddyNetworker.Buddies);
        Assert.False(m_Avatar.UnitProperties.HasEffect(EPassiveEffect.SpeedBoost));
        Assert.Equal(charge + PBGameplayRSD.Instance.Ultimate_ChargeOnRespawn, m_Avatar.UltimateCharge, 0.2f);

        double safeFor = Wait(() =>
        {
            m_Avatar.ApplyDamage(1, m_Enemy, EDamageSource.World);
            return m_Avatar.Life < m_Avatar.LifeMax;
        });
        Assert.InRange(safeFor, rules.RespawnInvincibilityDuration - c_Frames, rules.RespawnInvincibilityDuration + 0.6); // effects end every half second
    }

    /// <summary>He could say that he still loads, and strike those who do.</summary>
    [Fact]
    public void Nobody_moves_or_is_hurt_before_the_fight_has_begun_for_all()
    {
        var (fight, place) = (new Fight { IsGameStarted = false }, m_Avatar.Object.Position);
        MatchCourse.Current = fight;
        PlayerControls.Move = Vector2.UnitX;
        for (int i = 0; i < 2; i++, fight.IsGameStarted = true)
        {
            m_Arena.Seconds(1);
            m_Enemy.ApplyDamage(10, m_Avatar, EDamageSource.VoduzMelee);
            Assert.Equal(fight.IsGameStarted, Vector3.Distance(place, m_Avatar.Object.Position) > 1);
            Assert.Equal(fight.IsGameStarted, m_Enemy.Life < m_Enemy.LifeMax);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_buddy_rests_longer_when_it_was_knocked_out_than_when_it_was_called_home(bool isKnockedOut)
    {
        Call(EBuddy.Vuzizo);
        if (isKnockedOut) BuddyNetworker.Buddies[0].ForceKill();
        else m_Avatar.BuddyInvokers[EUnitType.Buddy1].InstantRecall();
        float rest = m_Avatar.BuddyInvokers[EUnitType.Buddy1].BuddyData.BuddyStats!.KnockoutTime * (isKnockedOut ? PBGameplayRSD.Instance.BuddyKOCooldownFactor : 1);
        m_Arena.Frames(3);
        Assert.Equal(rest, Wait(() => m_Avatar.InvokerView1 == EBuddyInvokerUIState.Invocation), 2 * c_Frames);
    }

    [Theory]
    [InlineData(2.3f, true, false, 0.5)]
    [InlineData(2.3f, false, false, 2)]
    [InlineData(2.6f, true, false, double.PositiveInfinity)]
    [InlineData(4.4f, true, false, 0.5, EPassiveEffect.Excited)]        // whoever has knocked somebody out reaches farther
    [InlineData(4.6f, true, false, double.PositiveInfinity, EPassiveEffect.Excited)]
    [InlineData(0.5f, true, true, double.PositiveInfinity)]
    public void What_lies_within_reach_is_taken_after_a_moment(float distance, bool isDispatched, bool isKnockedOut, double seconds, EPassiveEffect effect = EPassiveEffect.None)
    {
        if (effect != EPassiveEffect.None) PassiveEffectManager.ApplyPassiveEffect(m_Avatar, effect, 10);
        if (isKnockedOut) m_Avatar.ForceKill();
        var item = PickupManager.DropItem(EPickup.Life, m_Avatar.Object.Position + new Vector3(distance, 0, 0), bouncePower: 0, isDispatched)!;
        double waited = 0;
        for (; waited < (isKnockedOut ? 1.5 : 2.5) && !item.IsCollected; waited += TestGame.c_Frame) m_Arena.Frames();
        Assert.Equal(seconds, item.IsCollected ? waited : double.PositiveInfinity, c_Frames);
    }

    [Fact]
    public void What_two_can_reach_goes_to_who_is_nearer()
    {
        m_Enemy.RPC_Teleport(m_Avatar.Object.Position + new Vector3(3, 0, 0));
        m_Arena.Frames(2);
        PickupManager.DropItem(EPickup.Crystal, m_Avatar.Object.Position + new Vector3(2, 0, 0), bouncePower: 0, true);
        m_Arena.Until(() => m_Avatar.CrystalCount + m_Enemy.CrystalCount > 0);
        Assert.Equal((0, 1), (m_Avatar.CrystalCount, m_Enemy.CrystalCount));
    }

    [Fact]
    public void Who_comes_back_does_so_away_from_all_who_fight_and_they_see_whether_it_is_a_friend()
    {
        int id = -1;
        for (int i = 0; i < 20; i++)
        {
            var place = ArenaSpawner.GetBestRespawn(out id);
            Assert.All([m_Avatar, m_Enemy], fighter => Assert.True(Vector3.Distance(place, fighter.Object.Position) > 20));
        }
        foreach (var (fighter, circle) in new[] { (m_Avatar, "Player"), (m_Enemy, "Ennemy") })
        {
            fighter.RPC_CreateFloorIndicator(id);
            m_Arena.Frames(2);
            Assert.StartsWith($"{circle}Respawn", ArenaSpawner.GetSpawner(id)!.Object.Children.Last().Name);
        }
    }

    [Fact]
    public void A_deposit_holds_more_the_more_there_are_who_mine_it()
    {
        MatchCourse.Current = new Fight();
        var deposit = m_Arena.Match.Runner.Spawn(World.Assets.Load<SceneObject>("PawBrawl/Crystals/SmallCrystal")!, new Vector3(0, 0, -10)).Get<CrystalBaseNetworker>()!;
        Assert.Equal(MatchSettingsRSD.Instance.SmallCrystalDeposit + 2 * MatchSettingsRSD.Instance.CrystalDepositMultiplier, deposit.Capacity);
    }

    [Fact]
    public void The_clock_brings_crunch_time_sends_the_buddies_home_and_ends_the_match()
    {
        var told = StartFight();
        Call(EBuddy.Vuzizo);
        NetworkTimer.JumpTimeForward(NetworkTimer.Instance!.Time - 62);
        m_Arena.Seconds(0.5);
        Assert.Empty(told);
        m_Arena.Until(() => told.Count > 0, 2);
        // Nobody has a crystal yet, so no rival is in the lead.
        Assert.Equal("TeamCloseFight", GameplayEventsManager.Instance!.LaunchLeadingAnnouncement());
        Assert.Equal(("crunch", 60, true), (told[0], NetworkTimer.Instance.Time, m_Avatar.UnitProperties.HasEffect(EPassiveEffect.CrunchTime)));
        NetworkTimer.JumpTimeForward(57);
        m_Arena.Until(static () => BuddyNetworker.Buddies.Count == 0, 4);
        Assert.Equal(1, NetworkTimer.Instance.Time);
        m_Arena.Until(() => told.Count > 1, 2);
        Assert.Equal((0, "crunch end"), (NetworkTimer.Instance.Time, string.Join(' ', told)));
        m_Arena.TakeErrors(); // no match host
    }

    [Fact]
    public void The_leaders_crystals_bring_crunch_time_and_win_and_who_has_nearly_as_many_is_close()
    {
        var told = StartFight();
        foreach (var (avatar, crystals, expected, isClose) in new[]
        {
            (m_Avatar, 299, "", false), (m_Enemy, 279, "", true), (m_Avatar, 1, "crunch", false), (m_Avatar, 99, "crunch", false), (m_Avatar, 1, "crunch near", false),
            (m_Avatar, 99, "crunch near", false), (m_Avatar, 1, "crunch near end", false),
        })
        {
            avatar.AddCrystal(crystals, harvested: false, ignoreStats: true);
            m_Arena.Frames(2);
            Assert.Equal((expected, isClose), (string.Join(' ', told), GlobalScoreManager.Instance!.IsCloseFight(m_Enemy.Team)));
        }
        m_Arena.TakeErrors(); // no match host
    }

    [Fact]
    public void In_crunch_time_whoever_is_behind_is_helped()
    {
        GameRules.Current!.CrunchTime.BonusWhenBehind = [EPassiveEffect.SpeedBoost];
        StartFight();
        m_Avatar.AddCrystal(300, harvested: false, ignoreStats: true);
        m_Arena.Until(() => m_Enemy.UnitProperties.HasEffect(EPassiveEffect.SpeedBoost));
        Assert.False(m_Avatar.UnitProperties.HasEffect(EPassiveEffect.SpeedBoost));
        m_Arena.TakeErrors(); // no match host
    }

    [Fact]
    public void At_a_tie_leads_who_was_there_first_and_the_end_counts_what_each_has_then()
    {
        var scores = GlobalScoreManager.Instance!;
        foreach (var (avatar, crystals, leader) in new[] { (m_Enemy, 5, m_Enemy), (m_Avatar, 8, m_Avatar), (m_Enemy, 3, m_Avatar), (m_Avatar, -1, m_Avatar) })
        {
            avatar.CrystalCount += crystals;
            m_Arena.Frames(2);
            Assert.Equal(leader.Team, scores.CurrentLeadingTeam);
        }
        scores.FinishScoring();
        Assert.Equal(m_Enemy.Team, scores.CurrentLeadingTeam);
    }

    /// <summary>With clock and goal.</summary>
    /// <returns>The great moments, as they come.</returns>
    List<string> StartFight()
    {
        MatchCourse.Current = new Fight();
        PawBrawlNetworkerHelper.SpawnTimerNetworker(m_Arena.Match.Runner);
        var events = new SceneObject("Events").Add<GameplayEventsManager>();
        GameRules.SetupRules();
        NetworkTimer.Instance!.StartTimer();
        List<string> told = [];
        events.OnCrunchTime += () => told.Add("crunch");
        events.OnNearGoal += () => told.Add("near");
        events.OnEndGame += () => told.Add("end");
        m_Arena.Frames(2);
        return told;
    }

    void Call(EBuddy species)
    {
        m_Avatar.SetBuddyTeams(new() { [EUnitType.Buddy1] = new BuddySlot(species.ToString()) });
        PlayerControls.AskBuddy(EUnitType.Buddy1, EBuddyInvokerInput.Invocation, m_Avatar.Object.Position);
        m_Arena.Until(static () => BuddyNetworker.Buddies is [{ IsEntrySkillState: false }]);
    }

    /// <summary>Game seconds until it is so.</summary>
    double Wait(Func<bool> holds)
    {
        double since = World.Clock.Time;
        m_Arena.Until(holds, 20);
        return World.Clock.Time - since;
    }
}
