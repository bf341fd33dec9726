using System.Numerics;
using PawBrawl.Match.Control;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Fighters.Passives;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Units;

namespace PawBrawl.Game.Tests.Match;

/// <summary>What skills do to the one who is hit.</summary>
public sealed class ControlTests : IDisposable
{
    readonly ArenaGame m_Arena = new();
    readonly VoduzNetworker m_Avatar, m_Enemy;

    public ControlTests()
    {
        m_Enemy = m_Arena.AddEnemy(new Vector3(0, 0, -2));
        m_Avatar = m_Arena.AddPlayer(Vector3.Zero);
    }

    public void Dispose() => m_Arena.Dispose();

    [Fact]
    public void Who_is_stunned_does_nothing_until_it_is_over()
    {
        Apply(EFighterSpecialState.Stun, 1);
        m_Arena.Frames(2);
        PlayerControls.Move = new Vector2(1, 0);
        PlayerControls.Attack();
        m_Arena.Seconds(0.8);
        Assert.Equal(0, m_Avatar.Object.Position.X, 2);
        Assert.Equal("Stun", m_Avatar.NetworkAnimator!.Animator!.StateName());
        Assert.Equal(100, m_Enemy.Life);
        m_Arena.Seconds(0.5);
        Assert.True(m_Avatar.Object.Position.X > 0.5f);
    }

    /// <summary>Both orders may come between two steps.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_last_word_decides_whether_somebody_is_frozen(bool freezes)
    {
        if (freezes) m_Avatar.Navigator!.SetFreezMode(true);
        m_Arena.Frames(3);
        m_Avatar.Navigator!.SetFreezMode(!freezes);
        m_Avatar.Navigator.SetFreezMode(freezes);
        PlayerControls.Move = new Vector2(1, 0);
        m_Arena.Seconds(0.5);
        Assert.Equal(!freezes, m_Avatar.Object.Position.X > 0.5f);
    }

    [Fact]
    public void Who_is_stunned_in_the_middle_of_a_blow_looks_for_a_new_target_afterwards()
    {
        m_Arena.Until(() => m_Avatar.AutoAttackTarget == m_Enemy);
        PlayerControls.Attack();
        m_Arena.Frames(6);
        Assert.False(m_Avatar.Navigator!.ControlAngle);
        Apply(EFighterSpecialState.Stun, 0.3f);
        m_Arena.Frames(2);
        m_Enemy.RPC_Teleport(new Vector3(0, 0, -12));
        m_Arena.Seconds(0.8);
        Assert.Equal((100, null, true), (m_Enemy.Life, m_Avatar.AutoAttackTarget, m_Avatar.Navigator.ControlAngle));
    }

    [Fact]
    public void Who_was_knocked_out_while_he_was_stunned_strikes_again_after_the_next_stun()
    {
        Apply(EFighterSpecialState.Stun, 0.5f);
        m_Arena.Frames(2);
        m_Avatar.ForceKill();
        m_Arena.Seconds(1);
        m_Avatar.Respawn(Vector3.Zero);
        m_Arena.Seconds(1);
        Apply(EFighterSpecialState.Stun, 0.3f);
        m_Arena.Seconds(0.8);
        PlayerControls.Attack();
        m_Arena.Until(() => m_Enemy.Life < 100);
    }

    [Fact]
    public void Who_is_rooted_fights_on_until_pushed_off()
    {
        Apply(EFighterSpecialState.Root, 10);
        m_Arena.Frames(2);
        PlayerControls.Move = new Vector2(1, 0);
        m_Arena.Seconds(0.5);
        Assert.Equal(0, m_Avatar.Object.Position.X, 2);
        PlayerControls.Move = Vector2.Zero;
        PlayerControls.Attack();
        m_Arena.Seconds(0.6);
        Assert.True(m_Enemy.Life < 100);
        m_Avatar.Object.Position += new Vector3(1.6f, 0, 0);
        m_Arena.Frames(3);
        float x = m_Avatar.Object.Position.X;
        PlayerControls.Move = new Vector2(1, 0);
        m_Arena.Seconds(0.5);
        Assert.True(m_Avatar.Object.Position.X > x + 1);
    }

    [Theory]
    [InlineData(EFighterSpecialState.KnockBack, 5, 5)]
    [InlineData(EFighterSpecialState.KnockBackOutside, 5, 3)]       // 2 of them he stands away already
    [InlineData(EFighterSpecialState.KnockBackOutside, 1.5f, 0)]
    public void A_push_goes_exactly_as_far_as_it_says(EFighterSpecialState push, float value, float way)
    {
        Apply(push, value);
        m_Arena.Seconds(1);
        Assert.Equal(way, m_Avatar.Object.Position.Z, 1);
    }

    [Fact]
    public void A_push_of_the_stunned_goes_no_further()
    {
        Apply(EFighterSpecialState.Stun, 2);
        m_Arena.Frames(30);
        Apply(EFighterSpecialState.KnockBack, 5);
        m_Arena.Seconds(1);
        Assert.Equal(5, m_Avatar.Object.Position.Z, 1);
        Assert.True(m_Avatar.IsUnderSkillControl);
    }

    [Theory]
    [InlineData(EFighterSpecialState.Charm, -1)]
    [InlineData(EFighterSpecialState.Fear, 1)]
    public void The_charmed_come_and_the_frightened_run(EFighterSpecialState control, int way)
    {
        m_Enemy.Object.Position = new(0, 0, -8);
        PlayerControls.Move = new Vector2(1, 0);
        Apply(control, 2);
        m_Arena.Seconds(1.5);
        Assert.True(m_Avatar.Object.Position.Z * way > 1);
        Assert.InRange(m_Avatar.Object.Position.X, -0.3f, 0.3f);
        m_Arena.Seconds(1);
        Assert.True(m_Avatar.Object.Position.X > 1);
    }

    [Fact]
    public void The_invulnerable_are_not_held()
    {
        PassiveEffectManager.ApplyPassiveEffect(m_Avatar, EPassiveEffect.Invulnerable, 5);
        m_Arena.Frames(2);
        Apply(EFighterSpecialState.Stun, 1);
        Assert.False(m_Avatar.FighterStateMachine!.SpecialStateMachine.IsUnderControl);
    }

    [Fact]
    public void Who_is_knocked_out_lies_there_and_comes_back_whole()
    {
        m_Enemy.ApplyDamage(500, m_Avatar, EDamageSource.VoduzMelee);
        m_Arena.Seconds(1);
        Assert.True(m_Enemy.Killed);
        Assert.Equal("Faint", m_Enemy.NetworkAnimator!.Animator!.StateName());
        Assert.Null(m_Avatar.AutoAttackTarget);
        Assert.False(m_Enemy.IsActiveForGameplay);
        // His last blow steals life, but lands only now.
        Assert.Equal(0, SSPropertyModificator.Apply(EEffectProperty.Heal, m_Avatar, m_Enemy, 20, EDamageSource.VoduzWeapon1, []));
        m_Arena.Frames(2);
        Assert.True(m_Enemy is { Killed: true, Life: 0 });
        m_Enemy.Respawn(new Vector3(2, 0, 0));
        m_Arena.Seconds(0.5);
        Assert.Equal(m_Enemy.LifeMax, m_Enemy.Life);
        Assert.Equal(m_Enemy, m_Avatar.AutoAttackTarget);
    }

    /// <summary>Stun and last blow come in the same step, in either order.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_is_knocked_out_by_a_stunning_blow_flies_like_others(bool stunsFirst)
    {
        if (stunsFirst) Apply(EFighterSpecialState.Stun, 1);
        m_Avatar.ApplyDamage(500, m_Enemy, EDamageSource.VoduzMelee);
        if (!stunsFirst) Apply(EFighterSpecialState.Stun, 1);
        m_Arena.Seconds(0.5);
        Assert.InRange(m_Avatar.Object.Position.Z, 2, 4.5f);
    }

    void Apply(EFighterSpecialState control, float value) =>
        m_Avatar.FighterStateMachine!.ApplyControl(new SSControl { Type = control, Value = value }, m_Enemy.Object.Position, m_Enemy, null);
}
