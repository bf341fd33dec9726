using System.Numerics;
using PawBrawl.Match.Arena;
using PawBrawl.Match.Control;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Skills.Pickups;
using PawBrawl.Match.Stage;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Game.Tests.Match;

public sealed class DepositTests : IDisposable
{
    readonly ArenaGame m_Arena = new();

    public DepositTests()
    {
        GameRules.SelectGameRule(EPawBrawlMap.LD02, EArenaGameMode.FreeForAll, 2);
        new SceneObject("Events").Add<GameplayEventsManager>();
    }

    public void Dispose() => m_Arena.Dispose();

    CrystalBaseNetworker Place(string kind, float x)
    {
        var deposit = m_Arena.Match.Runner.Spawn(World.Assets.Load<SceneObject>($"PawBrawl/Crystals/{kind}")!, new Vector3(x, 0, 2)).Get<CrystalBaseNetworker>()!;
        m_Arena.Frames(3);
        return deposit;
    }

    static int Loose => TQNetworker.GetInstances<ItemNetworker>().Sum(i => PickupManager.GetCrystalPickupQuantity(i.Item));

    [Fact]
    public void Blows_turn_a_deposit_into_crystals_until_it_bursts_and_comes_back()
    {
        var player = m_Arena.AddPlayer(Vector3.Zero);
        var deposit = Place("SmallCrystal", 0);
        int full = deposit.Capacity;
        Assert.Equal((true, 10), (deposit.IsCrystalFull, deposit.Threshold));

        m_Arena.Until(() => player.AutoAttackTarget == deposit);
        PlayerControls.Attack();
        m_Arena.Until(() => player.CrystalCount > 0);
        Assert.Equal(full - player.CrystalCount, deposit.Capacity);
        m_Arena.Frames(2);
        Assert.InRange(deposit.Object.LocalScale.X, 0.85f, 0.95f);

        deposit.CollectCrystal(deposit.Capacity - 11);
        m_Arena.Frames(2);
        Assert.Equal((false, 0), (deposit.IsCrystalDespawned, Loose));
        deposit.CollectCrystal(3);
        m_Arena.Frames(2);
        Assert.Equal((true, 8, 0), (deposit.IsCrystalDespawned, Loose, deposit.Capacity));
        m_Arena.Until(() => player.AutoAttackTarget == null);

        m_Arena.Seconds(21);
        Assert.True(deposit.IsCrystalDespawned);
        m_Arena.Seconds(1.5);
        Assert.Equal((false, full, 2f), (deposit.IsCrystalDespawned, deposit.Capacity, deposit.Object.Position.Z));
        Assert.Empty(m_Arena.TakeErrors());
    }

    [Fact]
    public void Blows_go_to_who_taunts_then_to_the_nearest_rival_and_only_then_to_a_deposit()
    {
        var player = m_Arena.AddPlayer(Vector3.Zero);
        var deposit = Place("SmallCrystal", 0);
        m_Arena.Until(() => player.AutoAttackTarget == deposit);
        var near = m_Arena.AddEnemy(new(-2.1f, 0, 0));
        m_Arena.Until(() => player.AutoAttackTarget == near);
        var taunting = m_Arena.AddEnemy(new(2.3f, 0, 0));
        m_Arena.Seconds(0.3);
        Assert.Equal(near, player.AutoAttackTarget);
        taunting.IsTaunting = true;
        m_Arena.Until(() => player.AutoAttackTarget == taunting);
    }

    [Fact]
    public void The_tutorials_deposit_comes_when_it_is_called_and_never_by_itself()
    {
        var deposit = Assert.IsType<FTUECrystalNetworker>(Place("FTUECrystal", 0));
        int full = deposit.Capacity;
        deposit.OneCrystalCapacity();
        m_Arena.Frames(2);
        Assert.False(deposit.IsCrystalDespawned);
        deposit.CollectCrystal(1);
        m_Arena.Seconds(23);
        Assert.True(deposit.IsCrystalDespawned);
        deposit.SpawnMine();
        m_Arena.Frames(2);
        Assert.Equal((false, full, 2f), (deposit.IsCrystalDespawned, deposit.Capacity, deposit.Object.Position.Z));
    }

    [Fact]
    public void The_big_deposit_appears_once_two_others_are_broken()
    {
        var (big, another) = (Place("BigCrystal", 0), Place("BigCrystal", 5));
        var small = Place("SmallCrystal", 10);
        Assert.Equal((true, true, false), (big.IsCrystalDespawned, another.IsCrystalDespawned, small.IsCrystalDespawned));
        small.DestroyMine();
        Assert.True(big.IsCrystalDespawned);
        small.RespawnMine();
        small.DestroyMine();
        m_Arena.Frames(2);
        Assert.Equal((false, true), (big.IsCrystalDespawned, big.IsCrystalFull));
    }
}
