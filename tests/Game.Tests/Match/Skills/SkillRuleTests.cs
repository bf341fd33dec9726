using System.Numerics;
using PawBrawl.Match.Control;
using PawBrawl.Match.Fighters.Passives;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Units;

namespace PawBrawl.Game.Tests.Match.Skills;

public sealed class SkillRuleTests
{
    [Theory]
    [InlineData(0, 3, 0, 0, 0, 2.9f, 1.2f, true)]
    [InlineData(0, 3, 0, 0, 0, 3.1f, 1.2f, false)]
    [InlineData(90, 3, 0, 0, 0, 2, 44, true)]
    [InlineData(90, 3, 0, 0, 0, 2, 46, false)]
    [InlineData(0, 3, 1, 0, 0, 0.9f, 0, false)]
    [InlineData(0, 1, 0, 2, 0, 2.9f, 0, true)]
    [InlineData(0, 1, 0, 2, 0, 0.9f, 0, false)]
    [InlineData(60, 3, 0, 0, 90, 2, 90, true)]
    public void A_shape_reaches(float angle, float radius, float hollow, float forward, float rotate, float distance, float heading, bool isInside)
    {
        var shape = new SSShape { Angle = angle, Radius = radius, RadiusExcluder = hollow, Forward = forward, Rotate = rotate };
        var (sin, cos) = MathF.SinCos(heading * MathF.PI / 180);
        Assert.Equal(isInside, shape.IsInside(Vector3.Zero, Vector3.UnitZ, new Vector3(sin, 0, cos) * distance));
        Assert.False(shape.IsInside(new Vector3(0, 25, 0), Vector3.UnitZ, new Vector3(sin, 0, cos) * distance));
    }

    [Theory]
    [InlineData(EUnitProperty.MoveSpeed, EUnitPropertyOperator.Add, 1, 7)]
    [InlineData(EUnitProperty.MoveSpeed, EUnitPropertyOperator.Substract, 2, 4)]
    [InlineData(EUnitProperty.RespawnTime, EUnitPropertyOperator.Substract, 1, 3)]
    [InlineData(EUnitProperty.RespawnTime, EUnitPropertyOperator.Add, 2, 6)]
    [InlineData(EUnitProperty.BuffReceived, EUnitPropertyOperator.Add, 1, 6)]
    public void Good_changes_count_double_and_bad_ones_half(EUnitProperty property, EUnitPropertyOperator operation, float operand, float expected)
    {
        var modifier = new SSPassiveEffectPropertyModifier { Property = property, Operator = operation, Operande = operand };
        Assert.Equal(expected, modifier.ApplyModification(5, null, buffFactor: 2, debuffFactor: 0.5f));
    }

    [Fact]
    public void A_passive_effect_lasts_its_time_and_does_not_pile_up()
    {
        using var arena = new ArenaGame();
        var avatar = arena.AddPlayer(Vector3.Zero);
        avatar.LifeMax = 150; // some modes give more than others
        PassiveEffectManager.ApplyPassiveEffect(avatar, EPassiveEffect.PassiveFluffkin, 1);
        PassiveEffectManager.ApplyPassiveEffect(avatar, EPassiveEffect.SpeedBoost, 1);
        PassiveEffectManager.ApplyPassiveEffect(avatar, EPassiveEffect.SpeedBoost, 1);
        arena.Frames(2);
        Assert.Equal((165, 6 * 1.28f), (avatar.LifeMax, avatar.Navigator!.MaxSpeed));
        PassiveEffectManager.ApplyPassiveEffect(avatar, EPassiveEffect.CharmSpeed, 5);
        arena.Frames(2);
        Assert.Equal(3 * 1.28f, avatar.Navigator.MaxSpeed, 3);
        arena.Seconds(1.2);
        Assert.Equal((150, 3), (avatar.LifeMax, avatar.Navigator.MaxSpeed));
    }

    [Fact]
    public void A_shield_takes_the_blow_first()
    {
        using var arena = new ArenaGame();
        var avatar = arena.AddPlayer(Vector3.Zero);
        avatar.Shield = 10;
        avatar.ApplyDamage(16, null, EDamageSource.World);
        Assert.Equal((94, 0), (avatar.Life, avatar.Shield));
        avatar.Shield = 10;
        avatar.ApplyDamage(16, null, EDamageSource.World, EDamageType.IgnoreShield);
        Assert.Equal((78, 10), (avatar.Life, avatar.Shield));
    }

    [Fact]
    public void What_a_player_sends_reaches_no_further_than_a_stick()
    {
        Assert.InRange(PawBrawlInputs.Unpack(new PawBrawlInputs(new(1, 1)).Pack()).Direction.Length(), 0.99f, 1.0001f);
        Assert.InRange(PawBrawlInputs.Unpack(uint.MaxValue / 3).Direction.Length(), 0, 1.0001f);
        using var arena = new ArenaGame();
        var avatar = arena.AddPlayer(Vector3.Zero);
        List<Vector2> aims = [];
        avatar.OnActionTargeting += aims.Add;
        avatar.RPC_VoduzActionInputTargeting(new(30, 0));
        avatar.RPC_VoduzActionInputTargeting(new(float.NaN, 0));
        arena.Frames(3);
        Assert.Equal([new Vector2(1, 0)], aims);
    }
}
