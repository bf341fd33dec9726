using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Match.Control;
using PawBrawl.Match.Fighters.Passives;
using PawBrawl.Match.Fighters.Skins;
using PawBrawl.Match.Looks;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Skills;
using PawBrawl.Match.Skills.Charges;
using PawBrawl.Match.Skills.Pickups;
using PawBrawl.Match.Sparring;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Game.Tests.Match.Skills;

public sealed class SkillTests : IDisposable
{
    readonly ArenaGame m_Arena = new();
    readonly VoduzNetworker m_Player;

    public SkillTests() => m_Player = m_Arena.AddPlayer(Vector3.Zero);

    public void Dispose() => m_Arena.Dispose();

    BuddyNetworker AddBuddy(EBuddy species, Vector3 position)
    {
        var buddy = m_Arena.Match.AddBuddy(species, m_Player, position);
        m_Arena.Until(() => buddy.FighterStateMachine != null);
        m_Arena.Frames(3);
        return buddy;
    }

    static UnitSpecialNetworker? Barrier => UnitNetworker.Units.OfType<UnitSpecialNetworker>().FirstOrDefault();

    [Fact]
    public void A_barrier_takes_the_blows_until_it_breaks()
    {
        var buddy = AddBuddy(EBuddy.Ridazov, new(8, 0, 0));
        var enemy = m_Arena.AddEnemy(new(14, 0, 0));
        for (int round = 0; round < 2; round++)
        {
            buddy.FighterStateMachine!.SkillStateMachine.StartSkill(EFighterSkillState.RidazovBarrier);
            m_Arena.Until(() => Barrier != null, 1);
            buddy.ApplyDamage(30, enemy, EDamageSource.VoduzMelee);
            Barrier!.ApplyDamage(60, enemy, EDamageSource.VoduzMelee);
            m_Arena.Frames(3);
            Assert.Equal((buddy.LifeMax, 40, true), (buddy.Life, buddy.Shield, buddy.FighterStateMachine.IsUnderSkillControl));
            Barrier!.ApplyDamage(50, enemy, EDamageSource.VoduzMelee);
            m_Arena.Seconds(0.3);
            Assert.Equal((null, 0, false, false), (Barrier, buddy.Shield, buddy.InsensibleForDamage, buddy.FighterStateMachine.IsUnderSkillControl));
        }
        Assert.Empty(m_Arena.TakeErrors());
    }

    [Fact]
    public void A_barrier_takes_no_blow_of_its_own_team()
    {
        var buddy = AddBuddy(EBuddy.Ridazov, new(8, 0, 0));
        buddy.FighterStateMachine!.SkillStateMachine.StartSkill(EFighterSkillState.RidazovBarrier);
        m_Arena.Until(() => Barrier != null, 1);
        var center = Barrier!.Object.Position;
        var enemy = m_Arena.AddEnemy(center + new Vector3(-3.3f, 0, 1.6f));
        m_Player.RPC_Teleport(center + new Vector3(-2.9f, 0, -1.7f));
        m_Arena.Until(() => m_Player.AutoAttackTarget == enemy, 2);
        PlayerControls.Attack();
        m_Arena.Seconds(0.6);
        Assert.Equal((100, true), (Barrier.Life, enemy.Life < enemy.LifeMax));
    }

    [Fact]
    public void A_barrier_stops_enemies_only_and_goes_by_itself()
    {
        var buddy = AddBuddy(EBuddy.Ridazov, new(8, 0, 0));
        var enemy = m_Arena.AddEnemy(new(8, 0, 6));
        buddy.FighterStateMachine!.SkillStateMachine.StartSkill(EFighterSkillState.RidazovBarrier);
        m_Arena.Until(() => Barrier != null, 1);
        PlayerControls.Move = new Vector2(1, 0);
        enemy.Get<SparringPartner>()!.Enabled = false;
        enemy.VoduzController!.MoveInput = new Vector2(0, -1);
        var late = m_Arena.Match.AddPartner(m_Player.Team, new(8, 0, -6));
        late.Get<SparringPartner>()!.Enabled = false;
        m_Arena.Until(() => late.IsLateSpawned);
        late.VoduzController!.MoveInput = new Vector2(0, 1);
        m_Arena.Seconds(1.2);
        Assert.True(m_Player.Object.Position.X > 6, $"{m_Player.Object.Position}");
        Assert.True(late.Object.Position.Z > -1, $"{late.Object.Position}");
        Assert.InRange(enemy.Object.Position.Z, 3, 4);
        PlayerControls.Move = Vector2.Zero;
        m_Arena.Seconds(5);
        Assert.NotNull(Barrier);
        m_Arena.Seconds(1.4);
        Assert.Null(Barrier);
        Assert.False(buddy.FighterStateMachine.IsUnderSkillControl);
        buddy.FighterStateMachine.SkillStateMachine.StartSkill(EFighterSkillState.RidazovBarrier);
        m_Arena.Until(() => Barrier != null, 1);
        buddy.Recall();
        m_Arena.Frames(3);
        Assert.Null(Barrier);
        Assert.Empty(m_Arena.TakeErrors());
    }

    [Fact]
    public void An_attack_puts_units_into_the_arena_ahead_of_the_fighter()
    {
        var attack = PawBrawlRessourcesHelper.LoadSSAttack(ESSAttack.VoduzWeapons__HammerAttack)!.Copy();
        attack.ExtraActions = [new() { ForwardDistance = 3, Rotation = 90, SpawnUnit = [ESpecialUnit.Totem] }, new() { SpawnUnit = [ESpecialUnit.PunchingBall], OnlyWhenNoTargetsFound = true }];
        var enemy = m_Arena.AddEnemy(new(0, 0, 2));
        attack.Copy().LaunchAttack(attack, m_Player, enemy, EDamageSource.VoduzWeapon1, null);
        m_Arena.Until(() => enemy.Life < 100, 1);
        var totem = Assert.Single(UnitNetworker.Units.OfType<UnitSpecialNetworker>());
        Assert.Equal((ESpecialUnit.Totem, m_Player.Team, m_Player), (totem.SpecialUnit, totem.Team, totem.VoduzMaster));
        Assert.True(Vector3.Distance(new(3, 0.3f, 0), totem.Object.Position) < 0.1f, $"{totem.Object.Position}");
    }

    [Fact]
    public void A_swing_spends_at_once_what_its_weapon_spends()
    {
        foreach (var (id, source) in new[] { ("Shots", EDamageSource.VoduzWeapon1), ("Spells", EDamageSource.VoduzUltimate) })
            SuperCharge.InitSuperCharge(m_Player, new() { SuperChargeID = id, Duration = 0.1, ResetSources = new() { Sources = [source] } });
        m_Arena.Seconds(0.2);
        PlayerControls.Attack();
        m_Arena.Frames(3);
        Assert.InRange(SuperCharge.GetSuperChargeFactor(m_Player, "Shots"), 0, 0.6f);
        Assert.Equal(1, SuperCharge.GetSuperChargeFactor(m_Player, "Spells"));
    }

    [Fact]
    public void What_shows_a_passive_effect_starts_at_its_anchor_and_stands_on_the_body()
    {
        var buddy = AddBuddy(EBuddy.Ridazov, new(8, 0, 0));
        foreach (var (unit, body) in new (UnitNetworker, SceneObject)[] { (buddy, buddy.Geometrie), (m_Player, m_Player.Anchors!.GetAnchor(ECharacterAnchor.Feet)!) })
        {
            var anchor = unit.Anchors!.GetAnchor(ECharacterAnchor.Head)!;
            anchor.Rotation = Angles.ToRotation(50, 0, 0);
            var shown = new PassiveEffectFeedbacksManager(new() { Anchor = ECharacterAnchor.Head }, unit).LaunchFXOnPlayer(ENetworkVFX.ShieldBoost)!;
            Assert.Equal((body, Quaternion.Identity), (shown.Parent, shown.LocalRotation));
            Assert.True(Vector3.Distance(anchor.Position, shown.Position) < 0.001f, $"{anchor.Position} {shown.Position}");
        }
    }

    [Fact]
    public void A_pickup_helps_its_collector_and_flies_to_him()
    {
        m_Player.Life = 50;
        PawBrawlRessourcesHelper.LoadPickup(EPickup.Life)!.Collect(m_Player);
        Assert.Equal(85, m_Player.Life);
        var model = PawBrawlRessourcesHelper.LoadItemModel(EPickup.Life)!.Copy();
        model.Position = new(5, 0, 0);
        bool hasArrived = false;
        model.Get<PickupEffect>()!.MoveTo(m_Player.Object, () => hasArrived = true);
        m_Arena.Frames(2);
        Assert.False(hasArrived);
        m_Arena.Until(() => hasArrived, 1);
        Assert.Equal(m_Player.Object.Position, model.Position);
    }

    [Fact]
    public void What_helps_an_avatar_helps_its_buddies_too()
    {
        var early = AddBuddy(EBuddy.Ridazov, new(8, 0, 0));
        var (rest, rate) = (early.BuddyStats!.KnockoutTime, early.BuddyStats.FireRate);
        PassiveEffectManager.ApplyPassiveEffect(m_Player, EPassiveEffect.CrunchTime, 2);
        PassiveEffectManager.ApplyPassiveEffect(early, EPassiveEffect.TotemAllySpeedUp, 2);
        var late = AddBuddy(EBuddy.Ridazov, new(-8, 0, 0));
        Assert.Equal((0.7f * rest, 0.7f * rest, rate), (early.BuddyStats.KnockoutTime, late.BuddyStats!.KnockoutTime, late.BuddyStats.FireRate));
        Assert.Equal(rate / 1.12f, early.BuddyStats.FireRate, 4);
        m_Arena.Seconds(2.7);
        Assert.Equal((rest, rest), (early.BuddyStats.KnockoutTime, late.BuddyStats.KnockoutTime));
        Assert.Equal(rate, early.BuddyStats.FireRate, 4);
    }

    [Fact]
    public void A_models_height_is_that_of_its_skin_or_its_capsule()
    {
        var model = new SceneObject("Model");
        Assert.Equal(0, PawBrawlRessourcesHelper.CalculateHeight(model));
        model.Add<Engine.Physics.CapsuleCollider>(c => c.Height = 1.7f);
        Assert.Equal(1.7f, PawBrawlRessourcesHelper.CalculateHeight(model));
        new SceneObject("Avatar", model).Add<AvatarSkin>(s => s.HeightModel = 1.4f);
        Assert.Equal(1.4f, PawBrawlRessourcesHelper.CalculateHeight(model));
    }
}
