using System.Numerics;
using PawBrawl.Match.Control;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Sparring;
using PawBrawl.Match.Units;

namespace PawBrawl.Game.Tests.Match.Skills;

public sealed class WeaponTests : IDisposable
{
    readonly ArenaGame m_Arena = new();

    public void Dispose() => m_Arena.Dispose();

    [Theory]
    [InlineData("Hammer", 2, 16)]
    [InlineData("TennisBall", 6, 14)]
    [InlineData("BasketBall", 5, 18)]
    [InlineData("Boomrang", 5, 24)]
    [InlineData("RubberArrows", 7, 22)]
    public void Every_weapon_hurts_whom_it_reaches(string weapon, float distance, int damage)
    {
        var player = m_Arena.AddPlayer(Vector3.Zero);
        player.Weapon = weapon;
        var enemy = m_Arena.AddEnemy(new(distance, 0, 0));
        m_Arena.Seconds(2.5);
        PlayerControls.Attack();
        m_Arena.Until(() => enemy.Life < 100, 2);
        m_Arena.Seconds(1.2);
        Assert.Equal(100 - damage, enemy.Life);
    }

    [Theory]
    [InlineData("CounterStrike", 46)]
    [InlineData("MeateorCreator", 34)]
    [InlineData("Aegis", 0)]
    [InlineData("TotemOfBlessing", 0)]
    [InlineData("SecondWind", 0)]
    public void An_ultimate_is_let_go_once_it_is_paid_for(string ultimate, int damage)
    {
        var player = m_Arena.AddPlayer(Vector3.Zero);
        player.Ultimate = ultimate;
        player.Life = 40;
        var enemy = m_Arena.AddEnemy(new(2.7f, 0, 0)); // just where CounterStrike hits twice
        var mate = m_Arena.Match.AddPartner(player.Team, new(2.5f, 0, 0.5f));
        mate.Get<SparringPartner>()!.IsPeaceful = true;
        player.VoduzController!.VoduzAction(EButtonInput.Ultimate, EVoduzActionInput.Ultimate);
        m_Arena.Seconds(0.3);
        Assert.True(player.UltimateCharge > 0);
        player.FillUtimate();
        player.RPC_InputUltimateDrop(enemy.Object.Position);
        m_Arena.Until(() => player.UltimateCharge < 1, 1);
        m_Arena.Seconds(1.5);
        Assert.Equal((100 - damage, 100), (enemy.Life, mate.Life));
        if (ultimate == "Aegis") Assert.True(Vector3.Distance(player.Object.Position, enemy.Object.Position) > 3.5f);
        if (ultimate is "TotemOfBlessing" or "SecondWind") Assert.True(player.Life > 45, $"{player.Life}");
        Assert.Empty(m_Arena.TakeErrors());
    }

    [Theory]
    [InlineData(15, 0, 9)]      // as near as it can
    [InlineData(4, -40, 4)]     // from under the ground nobody would see it come
    public void An_ultimate_falls_in_reach_and_on_the_ground_wherever_it_was_aimed(float x, float y, float enemyAt)
    {
        var player = m_Arena.AddPlayer(Vector3.Zero);
        player.Ultimate = "MeateorCreator";
        var enemy = m_Arena.AddEnemy(new(enemyAt, 0, 0));
        player.FillUtimate();
        player.RPC_InputUltimateDrop(new(x, y, 0));
        m_Arena.Until(() => enemy.Life < 100, 3);
    }

    [Fact]
    public void A_passive_effect_casts_its_spell_again_and_again()
    {
        var player = m_Arena.AddPlayer(Vector3.Zero);
        player.RPC_SetBuddyPassiveEffect(EPassiveEffect.PassiveDuzod);
        for (int i = 0; i < 2; i++)
        {
            player.Shield = 0;
            m_Arena.Until(() => player.Shield > 0, 11);
        }
    }
}
