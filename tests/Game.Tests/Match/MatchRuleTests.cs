using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Loadouts;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Control;
using PawBrawl.Match.Networked;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Seats;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Skills.Pickups;
using PawBrawl.Match.Stage;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Game.Tests.Match;

/// <summary>What the rules of a match promise to its players, in seconds, units and points.</summary>
public sealed class MatchRuleTests : IDisposable
{
    /// <summary>Seconds: what is decided in one frame is done in one of the next.</summary>
    const double c_Frames = 0.07;

    readonly ArenaGame m_Arena = new("LD02");
    readonly VoduzNetworker m_Avatar, m_Enemy;

    public MatchRuleTests()
    {
        GameRules.SelectGameRule(EPawBrawlMap.LD02, EArenaGameMode.FreeForAll, playerCount: 2);
        NetworkPlayerStatus.SpawnPlayerStatus(m_Arena.Match.Runner, m_Arena.Match.Runner.LocalPlayer, static seat => seat.Team = EPawBrawlTeam.Red);
        m_Avatar = m_Arena.AddPlayer(new(0, 0, -20));
        m_Enemy = m_Arena.AddEnemy(new(0, 0, 20));
    }

    public void Dispose() => m_Arena.Dispose();

    [Theory]
    [InlineData(1, 7)]
    [InlineData(0.5f, 3.5)]
    public void A_knock_out_lasts_as_long_as_the_rules_say_charges_nothing_and_ends_in_safety(float factor, double seconds)
    {
        GameRules.Current!.Gameplay.RespawnTimeFactor = factor;
        bool isBack = false;
        m_Avatar.OnRespawn += () => isBack = true;
        float charge = m_Avatar.UltimateCharge;
        for (int i = 0; i < 2 * 144; i++) World.Loop.Frame(1 / 144.0); // a fast screen charges as much as a slow one
        Assert.Equal(charge + 2 * PBGameplayRSD.Instance.Ultimate_ChargePerSecond, m_Avatar.UltimateCharge, 0.05f);

        m_Avatar.ForceKill();
        charge = m_Avatar.UltimateCharge;
        Assert.Equal(seconds, Wait(() => isBack), c_Frames);
        Assert.Equal(charge + PBGameplayRSD.Instance.Ultimate_ChargeOnRespawn, m_Avatar.UltimateCharge, 0.2f);

        m_Avatar.FighterStateMachine!.ApplyControl(new SSControl { Type = EFighterSpecialState.Stun, Value = 1 }, Vector3.Zero, m_Enemy, null);
        m_Arena.Frames(3);
        Assert.False(m_Avatar.FighterStateMachine.SpecialStateMachine.IsUnderControl);
        Assert.InRange(Wait(() =>
        {
            m_Avatar.ApplyDamage(1, m_Enemy, EDamageSource.World);
            return m_Avatar.Life < m_Avatar.LifeMax;
        }), 2.9, 3.6);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_buddy_rests_longer_when_it_was_knocked_out_than_when_it_was_called_home(bool isKnockedOut)
    {
        m_Avatar.SetBuddyTeams(new() { [EUnitType.Buddy1] = new BuddySlot(nameof(EBuddy.Vuzizo)) });
        PlayerControls.AskBuddy(EUnitType.Buddy1, EBuddyInvokerInput.Invocation, m_Avatar.Object.Position);
        m_Arena.Until(static () => BuddyNetworker.Buddies is [{ IsEntrySkillState: false }]);
        if (isKnockedOut) BuddyNetworker.Buddies[0].ForceKill();
        else m_Avatar.BuddyInvokers[EUnitType.Buddy1].InstantRecall();
        float rest = m_Avatar.BuddyInvokers[EUnitType.Buddy1].BuddyData.BuddyStats!.KnockoutTime * (isKnockedOut ? PBGameplayRSD.Instance.BuddyKOCooldownFactor : 1);
        m_Arena.Frames(3);
        Assert.Equal(rest, Wait(() => m_Avatar.InvokerView1 == EBuddyInvokerUIState.Invocation), 2 * c_Frames);
    }

    [Theory]
    [InlineData(2.3f, true, 0.5)]
    [InlineData(2.3f, false, 2)]
    [InlineData(2.6f, true, double.PositiveInfinity)]
    public void What_lies_within_reach_is_taken_after_a_moment(float distance, bool isDispatched, double seconds)
    {
        var item = PickupManager.DropItem(EPickup.Life, m_Avatar.Object.Position + new Vector3(distance, 0, 0), bouncePower: 0, isDispatched)!;
        double waited = 0;
        for (; waited < 3 && !item.IsCollected; waited += TestGame.c_Frame) m_Arena.Frames();
        Assert.Equal(seconds, item.IsCollected ? waited : double.PositiveInfinity, c_Frames);
    }

    /// <param name="from">Where it comes from, this far to the left of the fighter.</param>
    /// <param name="way">How far to the right it takes him.</param>
    [Theory]
    [InlineData(EFighterSpecialState.Stun, 1.5f, 3, 1.5, 0)]
    [InlineData(EFighterSpecialState.Root, 1.5f, 3, 1.5, 0)]
    [InlineData(EFighterSpecialState.Taunt, 1.5f, 3, 1.5, 0)]
    [InlineData(EFighterSpecialState.Charm, 1, 8, 1, -3)]
    [InlineData(EFighterSpecialState.Fear, 1, 8, 1, 3)]
    [InlineData(EFighterSpecialState.KnockBack, 4, 8, 0.2, 4)]
    [InlineData(EFighterSpecialState.KnockBackOutside, 5, 2, 0.15, 3)]
    [InlineData(EFighterSpecialState.KnockBackOutside, 5, 7, 0, 0)]
    public void Crowd_control_lasts_and_leads_as_it_says(EFighterSpecialState type, float value, float from, double seconds, float way)
    {
        var start = m_Enemy.Object.Position;
        var control = m_Enemy.FighterStateMachine!.SpecialStateMachine;
        control.ApplyControl(new SSControl { Type = type, Value = value }, start - new Vector3(from, 0, 0), null, null);
        m_Arena.Frames();
        Assert.Equal(seconds, control.IsUnderControl ? Wait(() => !control.IsUnderControl) : 0, c_Frames);
        m_Arena.Frames(3);
        Assert.Equal(way, m_Enemy.Object.Position.X - start.X, 0.5f);
    }

    /// <summary>Game seconds until it is so.</summary>
    double Wait(Func<bool> holds)
    {
        double since = World.Clock.Time;
        m_Arena.Until(holds, 20);
        return World.Clock.Time - since;
    }
}
