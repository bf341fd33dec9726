using System.Numerics;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Skills;
using PawBrawl.Match.Skills.Pickups;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Game.Tests.Match;

public sealed class PickupTests : IDisposable
{
    readonly ArenaGame m_Arena = new();
    readonly VoduzNetworker m_Player, m_Enemy;

    public PickupTests()
    {
        m_Player = m_Arena.AddPlayer(Vector3.Zero);
        m_Enemy = m_Arena.AddEnemy(new(12, 0, 0));
    }

    public void Dispose() => m_Arena.Dispose();

    static ItemNetworker[] Items => TQNetworker.GetInstances<ItemNetworker>();

    [Fact]
    public void Who_is_knocked_out_spills_crystals_for_others_to_collect_until_they_vanish()
    {
        m_Enemy.CrystalCount = 100;
        m_Enemy.ForceKill();
        m_Arena.Frames(2);
        Assert.Equal((70, 11 + 9, 1), (m_Enemy.CrystalCount, Items.Count(i => i.Item == EPickup.Crystal), Items.Count(i => i.Item == EPickup.Crystal10)));
        m_Arena.Seconds(1.5);
        m_Player.RPC_Teleport(new(12, 0, 0));
        m_Arena.Seconds(0.3);
        Assert.Equal(0, m_Player.CrystalCount);
        m_Arena.Seconds(0.7);
        Assert.All(Items, i => Assert.Equal(i.Landing, i.Object.Position));
        int left = Items.Sum(i => PickupManager.GetCrystalPickupQuantity(i.Item));
        Assert.InRange(left, 0, 29);
        Assert.Equal(30, m_Player.CrystalCount + left);
        m_Player.RPC_Teleport(Vector3.Zero);
        m_Arena.Seconds(14);
        Assert.Empty(Items);
        Assert.Empty(m_Arena.TakeErrors());
    }

    [Theory]
    [InlineData(10, 7)]
    [InlineData(1, 0)]      // always one at least
    [InlineData(0, 0)]
    public void A_knock_out_costs_a_share_of_the_crystals(int crystals, int left)
    {
        m_Enemy.CrystalCount = crystals;
        m_Enemy.ForceKill();
        Assert.Equal(left, m_Enemy.CrystalCount);
    }

    [Theory]
    [InlineData(11, 11, 0, 0)]
    [InlineData(12, 12, 0, 0)]
    [InlineData(75, 15, 1, 1)]
    public void Spilled_crystals_are_as_many_as_were_lost_in_few_pieces(int crystals, int ones, int tens, int fifties)
    {
        PickupManager.CreateCrystalDrop(Vector3.Zero, crystals);
        Assert.Equal([ones, tens, fifties], new[] { EPickup.Crystal, EPickup.Crystal10, EPickup.Crystal50 }.Select(static kind => Items.Count(i => i.Item == kind)));
    }

    [Fact]
    public void Skills_drop_pickups_and_kick_crystals_loose()
    {
        m_Enemy.CrystalCount = 3;
        var effect = new SSEffect { DropPickups = [EPickup.Life], Effect = new() { Type = EEffectProperty.ReduceCrystal, Value = "5" } };
        effect.Effect.Steal = new() { Steal = true, StealFactor = 0.5f, StealAsPickup = true, Pickup = EPickup.Crystal };
        effect.ApplyEffect(m_Enemy, m_Player, null, m_Player.Object.Position, EDamageSource.VoduzMelee, null);
        Assert.Equal(0, m_Enemy.CrystalCount);
        Assert.Equal([EPickup.Crystal, EPickup.Crystal, EPickup.Life], Items.Select(i => i.Item).Order());
        Assert.All(Items, i => Assert.InRange(Vector3.Distance(i.Landing, m_Enemy.Object.Position), 1.4f, 3.5f));
    }
}
