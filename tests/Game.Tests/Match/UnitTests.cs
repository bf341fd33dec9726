using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Match.Control;
using PawBrawl.Match.Fighters.Abilities;
using PawBrawl.Match.Fighters.States;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Units;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Game.Tests.Match;

/// <summary>What becomes of units in a match beside their blows.</summary>
public sealed class UnitTests : IDisposable
{
    readonly ArenaGame m_Arena = new();
    readonly VoduzNetworker m_Avatar, m_Enemy;

    public UnitTests()
    {
        m_Enemy = m_Arena.AddEnemy(new Vector3(0, 0, -2));
        m_Avatar = m_Arena.AddPlayer(Vector3.Zero);
    }

    public void Dispose() => m_Arena.Dispose();

    [Fact]
    public void A_buddys_kill_is_told_to_it_and_counts_for_its_avatar()
    {
        var buddy = m_Arena.Match.AddBuddy(EBuddy.Ridev, m_Avatar, new Vector3(1, 0, 0));
        m_Arena.Until(() => buddy.IsReady);
        (VoduzNetworker?, EUnitType, EDamageSource) told = default;
        buddy.OnKill += (killed, unit, source) => told = (killed, unit, source);
        m_Enemy.ApplyDamage(500, buddy, EDamageSource.Buddy1AutoAttack);
        m_Arena.Frames(2);
        Assert.Equal((m_Enemy, EUnitType.Avatar, EDamageSource.Buddy1AutoAttack), told);
        Assert.Equal((1, m_Avatar.GetPlayerRef()), (m_Avatar.Kill, m_Enemy.AttackerPlayerRef.PlayerId));
        Assert.True(m_Enemy.EngagedInCombat && buddy.EngagedInCombat);
        m_Arena.Seconds(3.1);
        Assert.False(buddy.EngagedInCombat);
    }

    [Fact]
    public void Who_knocks_an_avatar_out_is_paid_for_it_and_reaches_farther()
    {
        GameRules.SelectGameRule(EPawBrawlMap.LD02, EArenaGameMode.FreeForAll, playerCount: 2);
        (GameRules.Current!.Gameplay.KnockOutBounty, GameRules.Current.Gameplay.KnockOutSpillFactor) = (20, 0.5f);
        m_Enemy.AddCrystal(100, harvested: false, ignoreStats: true);
        int told = 0;
        m_Avatar.OnKill += (_, _, _) => told = m_Avatar.Bounty;
        m_Enemy.ApplyDamage(500, m_Avatar, EDamageSource.VoduzMelee);
        m_Arena.Frames(3);
        Assert.Equal((20, 20, 85), (told, m_Avatar.CrystalCount, m_Enemy.CrystalCount));
        Assert.True(m_Avatar.UnitProperties.GetProperty(EUnitProperty.PickingRadius, 1f) > 1);

        // Friends who fall again and again for one of them would make him rich.
        m_Avatar.ReceiveBounty(m_Enemy);
        m_Avatar.ReceiveBounty(m_Enemy);
        Assert.Equal((35, 5), (m_Avatar.CrystalCount, m_Avatar.Bounty));
    }

    [Fact]
    public void A_match_that_stands_still_hurts_and_moves_nobody()
    {
        PlayerControls.Move = new Vector2(1, 0);
        m_Arena.Seconds(0.3);
        UnitNetworker.StopAll();
        m_Arena.Frames(1);
        var stood = m_Avatar.Object.Position;
        m_Enemy.ApplyDamage(10, m_Avatar, EDamageSource.VoduzMelee);
        PlayerControls.Attack();
        m_Arena.Seconds(1);
        Assert.Equal((stood, m_Enemy.LifeMax), (m_Avatar.Object.Position, m_Enemy.Life));
        UnitNetworker.ResumeAll();
        m_Arena.Seconds(0.3);
        Assert.True(m_Avatar.Object.Position.X > stood.X + 1);
    }

    [Fact]
    public void Who_falls_or_gets_up_while_the_match_stands_still_has_done_so_when_it_goes_on()
    {
        m_Enemy.ApplyDamage(500, m_Avatar, EDamageSource.VoduzMelee);
        UnitNetworker.StopAll(); // in the same moment
        m_Arena.Frames(3);
        UnitNetworker.ResumeAll();
        m_Arena.Frames(3);
        Assert.True(m_Enemy.Killed && !m_Enemy.IsActiveForGameplay);
        UnitNetworker.StopAll();
        m_Enemy.Respawn(Vector3.UnitX);
        m_Arena.Frames(3);
        UnitNetworker.ResumeAll();
        m_Arena.Frames(3);
        Assert.True(!m_Enemy.Killed && m_Enemy.IsActiveForGameplay);
    }

    [Fact]
    public void An_attack_that_was_interrupted_does_not_hold_the_target()
    {
        m_Arena.Seconds(0.3);
        PlayerControls.Attack();
        m_Arena.Frames(3);
        m_Avatar.FighterStateMachine!.ApplyControl(new SSControl { Type = EFighterSpecialState.Stun, Value = 0.5f }, Vector3.Zero, m_Enemy, null);
        m_Arena.Seconds(0.8);
        Assert.Equal((m_Enemy, 100), (m_Avatar.AutoAttackTarget, m_Enemy.Life));
        m_Enemy.Object.Position = new(0, 0, -20);
        m_Arena.Seconds(0.3);
        Assert.Null(m_Avatar.AutoAttackTarget);
    }

    [Fact]
    public void A_push_that_is_over_in_less_than_a_step_holds_nobody()
    {
        m_Avatar.FighterStateMachine!.ApplyControl(new SSControl { Type = EFighterSpecialState.KnockBack, Value = 0.25f }, m_Enemy.Object.Position, m_Enemy, null);
        m_Arena.Seconds(0.2);
        Assert.False(m_Avatar.IsUnderSkillControl || m_Avatar.IsImmobile);
    }

    [Fact]
    public void Who_is_knocked_out_while_stunned_comes_back_free()
    {
        m_Enemy.FighterStateMachine!.ApplyControl(new SSControl { Type = EFighterSpecialState.Stun, Value = 60 }, Vector3.Zero, m_Avatar, null);
        m_Arena.Seconds(0.2);
        m_Enemy.ApplyDamage(500, m_Avatar, EDamageSource.VoduzMelee);
        m_Arena.Seconds(0.2);
        Assert.False(m_Enemy.FighterStateMachine.SpecialStateMachine.IsUnderControl);
        m_Enemy.Respawn(Vector3.UnitX);
        m_Arena.Seconds(0.2);
        Assert.False(m_Enemy.IsUnderSkillControl || m_Enemy.IsImmobile);
    }

    [Fact]
    public void Whoever_is_pushed_out_of_the_world_is_knocked_out()
    {
        m_Enemy.RPC_Teleport(new(0, -30, 0));
        m_Arena.Until(() => m_Enemy.Killed);
    }

    [Fact]
    public void Who_falls_as_he_reaches_for_his_ultimate_does_not_begin_with_it_when_he_comes_back()
    {
        m_Avatar.Ultimate = "Aegis";
        m_Arena.Seconds(0.2);
        m_Avatar.FillUtimate();
        m_Avatar.ForceKill();
        m_Avatar.VoduzController!.VoduzAction(EButtonInput.Ultimate, EVoduzActionInput.Ultimate);
        m_Arena.Seconds(2);
        m_Avatar.Respawn(Vector3.Zero);
        m_Arena.Seconds(1.5);
        Assert.True(m_Avatar.UltimateCharge >= m_Avatar.UltimateChargeCost);
    }

    [Fact]
    public void An_ultimate_without_an_aim_does_not_go_where_a_refused_one_was_to_go()
    {
        m_Avatar.Ultimate = "MeateorCreator";
        m_Enemy.RPC_Teleport(new(7, 0, 0));
        m_Arena.Seconds(0.2);
        m_Avatar.RPC_InputUltimateDrop(m_Enemy.Object.Position); // not charged yet
        m_Avatar.FillUtimate();
        m_Arena.Frames(3);
        m_Avatar.RPC_VoduzActionInput(EButtonInput.Ultimate, EVoduzActionInput.Ultimate);
        m_Arena.Until(() => m_Avatar.UltimateCharge < m_Avatar.UltimateChargeCost);
        m_Arena.Seconds(4);
        Assert.Equal(m_Enemy.LifeMax, m_Enemy.Life);
    }

    [Fact]
    public void A_gesture_holds_the_avatar_until_it_ends_or_he_strikes()
    {
        var emotes = m_Avatar.NetworkAnimator!.Animator!;
        string Gesture() => emotes.StateName(emotes.FindLayer("Emotes"));
        m_Avatar.VoduzManager.StatePawBrawl!.StartEmote("DanceGesture");
        m_Arena.Frames(5);
        Assert.Equal("Dance", Gesture());
        PlayerControls.Move = new Vector2(1, 0);
        m_Arena.Seconds(0.3);
        Assert.Equal(0, m_Avatar.Object.Position.X, 2);
        PlayerControls.Attack();
        m_Arena.Seconds(1);
        Assert.Equal("None", Gesture());
        Assert.True(m_Enemy.Life < m_Enemy.LifeMax);
        Assert.True(m_Avatar.Object.Position.X > 0.5f);
        m_Avatar.VoduzManager.StatePawBrawl.StartEmote("VictoryGesture");
        m_Arena.Until(() => Gesture() == "Victory");
        m_Arena.Until(() => Gesture() == "None");
        float x = m_Avatar.Object.Position.X;
        m_Arena.Seconds(0.3);
        Assert.True(m_Avatar.Object.Position.X > x + 0.5f);
        // In the moment in which somebody holds him there is none, and he strikes afterwards.
        m_Avatar.VoduzManager.StatePawBrawl.FighterStateMachine!.StartSkillControl(this, 0.5f);
        m_Avatar.VoduzManager.StatePawBrawl.StartEmote("DanceGesture");
        m_Arena.Seconds(1);
        Assert.Equal(EFighterState.Fighting, m_Avatar.VoduzManager.StatePawBrawl.FighterStateMachine.TopStateReference);
        m_Avatar.ForceKill();
        m_Arena.Frames(3);
        m_Avatar.VoduzManager.StatePawBrawl.StartEmote("DanceGesture");
        m_Arena.Frames(5);
        Assert.Equal("None", Gesture());
    }

    [Fact]
    public void Who_is_left_alone_heals_until_he_strikes()
    {
        m_Avatar.HealWhenNotHit(noHitDuration: 2, healPerSecond: 10);
        float full = m_Avatar.LifeMax;
        m_Avatar.ApplyDamage(45, m_Enemy, EDamageSource.VoduzMelee);
        m_Arena.Seconds(1.5);
        Assert.Equal(full - 45, m_Avatar.Life);
        m_Arena.Seconds(1);
        Assert.Equal(full - 35, m_Avatar.Life);
        m_Arena.Seconds(1);
        Assert.Equal(full - 25, m_Avatar.Life);
        PlayerControls.Attack();
        m_Arena.Seconds(1.5);
        Assert.Equal(full - 25, m_Avatar.Life);
        m_Arena.Seconds(4);
        Assert.Equal(full, m_Avatar.Life);
    }

    [Fact]
    public void An_ultimate_comes_only_with_its_charge()
    {
        int ultimates = 0;
        m_Avatar.OnActionInput += input => ultimates += input == EVoduzActionInput.Ultimate ? 1 : 0;
        m_Avatar.Ultimate = nameof(EUltimate.Aegis);
        m_Arena.Frames(2);
        m_Avatar.RPC_VoduzActionInput(EButtonInput.Ultimate, EVoduzActionInput.Ultimate);
        Assert.Equal(0, ultimates);
        m_Avatar.FillUtimate();
        m_Avatar.RPC_VoduzActionInput(EButtonInput.Ultimate, EVoduzActionInput.Ultimate);
        Assert.Equal(1, ultimates);
    }
}
