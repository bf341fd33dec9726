using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Arena;
using PawBrawl.Match.Hud.Displays;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Skills;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Game.Tests.Match;

public sealed class HidingTests : IDisposable
{
    readonly ArenaGame m_Arena = new(headless: false);
    readonly VoduzNetworker m_Player, m_Enemy;

    public HidingTests()
    {
        m_Arena.OpenScreen();
        m_Player = m_Arena.AddPlayer(Vector3.Zero);
        m_Enemy = m_Arena.AddEnemy(new(2, 0, 0));
        m_Arena.Seconds(0.3);
        m_Arena.Until(() => new[] { m_Player, m_Enemy }.All(static avatar => avatar.Object.GetAll<MeshRenderer>().All(static r => r.Enabled))); // they are dressed
    }

    public void Dispose() => m_Arena.Dispose();

    static void Hide(UnitNetworker unit, float seconds, int nearby = 1) =>
        new SSEffect { Invisibility = new() { SetInvisible = true, Duration = seconds, NearbyDistance = nearby } }
            .ApplyEffect(unit, unit, unit.Object, unit.Object.Position, EDamageSource.None, null);

    /// <summary>Whether something that he takes is seen on its way to him.</summary>
    static bool IsCollecting(UnitNetworker unit)
    {
        VFXManager.MoveToEffect(EPickup.Crystal, ENetworkVFX.ItemCollected, Vector3.Zero, unit);
        return World.Scenes.Roots().Any(o => o.Get<PickupEffect>() != null);
    }

    static bool IsSeenHealing(UnitNetworker unit)
    {
        new SSEffect { Effect = new() { Type = EEffectProperty.Heal, Value = "1" }, VFX = [new() { FX = ENetworkVFX.HealReceived }] }
            .ApplyEffect(unit, unit, unit.Object, unit.Object.Position, EDamageSource.None, null);
        return World.Scenes.Roots().Any(static o => o.Name.StartsWith("HealReceived"));
    }

    static bool IsDrawn(UnitNetworker unit) => unit.Object.GetAll<MeshRenderer>(includeInactive: true).Any(r => r.Enabled);

    [Fact]
    public void Who_is_hidden_is_neither_seen_nor_a_target_until_it_fights_or_the_time_is_over()
    {
        Assert.Equal(m_Enemy, m_Player.AutoAttackTarget);
        Hide(m_Enemy, 3);
        m_Arena.Seconds(0.7);
        Assert.Equal((null, false), (m_Player.AutoAttackTarget, IsDrawn(m_Enemy)));
        Assert.False(IsCollecting(m_Enemy) || IsSeenHealing(m_Enemy));
        Assert.True(IsCollecting(m_Player) && IsSeenHealing(m_Player));
        m_Enemy.ApplyDamage(5, m_Player, EDamageSource.VoduzMelee);
        m_Arena.Seconds(0.3);
        Assert.Equal((m_Enemy, true), (m_Player.AutoAttackTarget, IsDrawn(m_Enemy)));
        m_Arena.Seconds(1.4);
        Assert.Equal((null, false), (m_Player.AutoAttackTarget, IsDrawn(m_Enemy)));
        m_Arena.Seconds(0.9);
        Assert.Equal((m_Enemy, true), (m_Player.AutoAttackTarget, IsDrawn(m_Enemy)));
    }

    [Fact]
    public void Who_comes_into_sight_again_shows_the_life_that_he_has()
    {
        m_Arena.Until(() => m_Enemy.ArenaStats != null);
        var plate = m_Enemy.ArenaStats!.Object;
        Hide(m_Enemy, 1);
        m_Arena.Until(() => !plate.Active);
        m_Enemy.Life /= 2;
        m_Arena.Until(() => plate.Active);
        m_Arena.Frames(2);
        Assert.Equal(0.5f, plate.Find("AboveLifeFillImage")!.Get<Image>()!.FillAmount, 2);
    }

    [Fact]
    public void Its_own_team_sees_it_faintly_and_a_near_enemy_ends_it()
    {
        Hide(m_Player, 5);
        m_Arena.Frames(2);
        Assert.Equal((true, false), (m_Player.PlayerVisibility.IsVisible(m_Enemy), m_Enemy.PlayerVisibility.IsVisible(m_Player)));
        Assert.All(m_Player.Object.GetAll<MeshRenderer>(), r => Assert.Equal((true, 0.4f), (r.Enabled, r.Look.Alpha)));
        m_Enemy.RPC_Teleport(new(0.5f, 0, 0));
        m_Arena.Frames(3);
        m_Enemy.RPC_Teleport(new(4, 0, 0));
        m_Arena.Frames(3);
        Assert.False(m_Player.IsInvisible);
        Assert.All(m_Player.Object.GetAll<MeshRenderer>(), r => Assert.Equal(1, r.Look.Alpha));
    }

    [Fact]
    public void A_bush_hides_from_all_but_those_who_stand_in_the_same_one()
    {
        var bush = World.Assets.Load<SceneObject>("PawBrawl/HidingPlaces/Thicket")!;
        var (here, there) = (bush.Copy(new Vector3(0, 0, 3), Quaternion.Identity), bush.Copy(new Vector3(12, 0, 0), Quaternion.Identity));
        m_Arena.Frames(2);
        Assert.Equal(1, here.Get<InvisibilityHider>()!.HiderId);

        Go(m_Enemy, 0.5f, 3);
        Assert.Equal((null, false, true), (m_Player.AutoAttackTarget, IsDrawn(m_Enemy), m_Enemy.AutoAttackTarget == m_Player));
        Assert.Equal(1, LeavesOf(here));
        Go(m_Player, -0.5f, 3);
        Assert.Equal((m_Enemy, true), (m_Player.AutoAttackTarget, IsDrawn(m_Enemy)));
        Assert.Equal(0.5f, LeavesOf(here));

        Go(m_Player, 12, 0.5f);
        Assert.False(IsDrawn(m_Enemy)); // another bush does not help
        Assert.All(m_Player.Object.Find("Body")!.GetAll<MeshRenderer>(), r => Assert.Equal(0.8f, r.Look.Alpha));
        Assert.NotNull(m_Player.Object.Find("HiddenInBush"));

        m_Enemy.ForceKill();
        m_Arena.Seconds(0.5);
        Assert.Equal((0, true), (m_Enemy.InvisibilityID, IsDrawn(m_Enemy)));
        Go(m_Player, 0, 0);
        Assert.Equal((0, null), (m_Player.InvisibilityID, m_Player.Object.Find("HiddenInBush")));

        void Go(VoduzNetworker avatar, float x, float z)
        {
            avatar.RPC_Teleport(new(x, 0, z));
            m_Arena.Seconds(0.5);
        }

        static float LeavesOf(SceneObject place) => place.GetBelow<MeshRenderer>()!.Look.Alpha;
    }
}
