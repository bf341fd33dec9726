/*
 * Lets a fighter hold out behind a barrier unit for a limited time. Enter gives it a shield, makes
 * it insensible to damage and plants the barrier, whose OnDamaged event feeds
 * RedirectDamageToRidazovShield. Update compares the damage blocked and the time with their limits
 * and calls StopSkill once. That undoes what Enter did and, after a short delay, changes the state
 * to None.
 */
using PawBrawl.Data.Creatures;
using PawBrawl.Engine.Physics;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Fighters.States.Skill;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Skills.States;

/// <summary>Plants a barrier and stands still behind it. Blows on the barrier take the fighter's shield, until it breaks or its time is over.</summary>
public sealed class SkillStateRidazovBarrier(SkillStateMachine stateMachine) : BaseSkillState(EFighterSkillState.RidazovBarrier, stateMachine)
{
    const int c_DamageBlockedMax = 100;
    /// <summary>
    /// Seconds. The barrier's time is the sum of the first two, 6 + 1 = 7 counted from Enter, as
    /// the start animation is not to shorten it.
    /// </summary>
    const float c_Duration = 6, c_AnimationStartDuration = 1, c_AnimationStopDuration = 0.2f;
    const string c_SkillControlKey = "RidazovBarrier";

    int m_DamageBlocked;
    double m_StartTime;
    FxKey m_RidazovBarrierKey;
    bool m_Stoped;
    UnitSpecialNetworker? m_RidazovBarrier;

    /// <summary>Lets the fighter and its allies pass. For every peer.</summary>
    public static void InitRidazovBarrierCollisions(UnitNetworker barrier, UnitNetworker fighter)
    {
        // Gathered once, then paired with each collider of the barrier, inactive ones included, so
        // that parts switched on later let the team through too.
        var toIgnore = GetCollidersToIgnore(fighter);
        foreach (var collider in barrier.Object.GetAll<Collider>(includeInactive: true))
            foreach (var other in toIgnore) PhysicsWorld.Current.Ignore(collider, other);
    }

    public static List<Collider> GetCollidersToIgnore(UnitNetworker fighter)
    {
        List<Collider> colliders = [];
        if (fighter.Object.Get<Collider>() is { } own) colliders.Add(own);
        else TQLog.Error("fighterCollider not found");
        foreach (var unit in UnitNetworker.Units)
        {
            // The fighter's own collider is in the list already. Special units, such as other
            // barriers, are left out even when they are of the same team.
            if (unit == fighter || unit.PBType == EPBType.UnitSpecial || unit.Team != fighter.Team) continue;
            if (unit.Object.Get<Collider>() is { } ally) colliders.Add(ally);
            else TQLog.Warning(unit == fighter.VoduzMaster ? "Ridazov barrier VoduzMaster collider not found" : "Ridazov barrier Unit collider not found");
        }
        return colliders;
    }

    public override void Enter()
    {
        base.Enter();
        (m_Stoped, m_DamageBlocked, m_StartTime) = (false, 0, World.Clock.SinceSceneLoad);
        Fighter.Animation.SetBool("IsSkillLoop", true);
        Fighter.Animation.SetBool("IsSimpleSkill", false);
        Fighter.Animation.SetBool("StopSkillLoop", false);
        Fighter.Animation.SetTrigger("Ultimate");
        m_RidazovBarrierKey = FxKey.New(Fighter.UID);
        FighterMachine.StartSkillControl(c_SkillControlKey);
        // If the fighter goes in the middle of the skill, StopSkill is not reached; this still
        // removes the barrier and the loop effect.
        Fighter.OnDespawn += ClearSkill;
        // The same limit as for m_DamageBlocked, so the shield is empty when the barrier breaks.
        Fighter.ShieldMax = Fighter.Shield = c_DamageBlockedMax;
        Fighter.InsensibleForDamage = true;
        PlantBarrier();
    }

    public override void Update()
    {
        base.Update();
        // StopSkill leaves the state only after 0.2 seconds, and updates go on until then. Without
        // this the skill would end again in each of them.
        if (m_Stoped) return;
        // Looked at before the time: a barrier that breaks in the last moment casts no knock-back.
        if (m_DamageBlocked >= c_DamageBlockedMax)
        {
            FXNetworkManager.Instance.Live()?.RPC_CreateFX(ENetworkVFX.RidazovShieldBreakNoKB, Fighter.Object.Position, 1);
            StopSkill();
        }
        else if (World.Clock.SinceSceneLoad - m_StartTime > c_Duration + c_AnimationStartDuration)
        {
            FireKnockBackSpell();
            StopSkill();
        }
    }

    public override void Exit()
    {
        base.Exit();
        // Given back here and not in StopSkill, so the control lasts through the stop animation.
        FighterMachine.StopSkillControl(c_SkillControlKey);
    }

    void PlantBarrier()
    {
        var master = Fighter.VoduzMaster;
        m_RidazovBarrier = UnitSpecialManager.SpawnUnit(master, ESpecialUnit.RidazovBarrier, Fighter.Object.Position, null);
        // The skill goes on without a barrier; no damage is counted then, and it ends by time.
        if (m_RidazovBarrier == null) return;
        m_RidazovBarrier.OnDamaged += RedirectDamageToRidazovShield;
        m_RidazovBarrier.Life = m_RidazovBarrier.LifeMax = c_DamageBlockedMax;
        InitRidazovBarrierCollisions(m_RidazovBarrier, Fighter);
        // The line above covers this peer; the call passes both UIDs on through the master.
        master.Live()?.RPC_FlommphBarrierCollision(m_RidazovBarrier.UID, Fighter.UID);
    }

    /// <summary>The barrier is still being hurt: the next update breaks it.</summary>
    void RedirectDamageToRidazovShield(int damage, UnitNetworker? attacker, EDamageSource source)
    {
        Fighter.Shield = Math.Max(0, Fighter.Shield - damage);
        // The sum is not capped, unlike the shield. Blows of 60 and 70 take the shield from 100 to
        // 40 to 0, while the sum reaches 130 and the next Update breaks the barrier.
        m_DamageBlocked += damage;
        Fighter.TriggerAttackMalus(attacker);
    }

    /// <summary>It held to the end: whoever stands around it flies.</summary>
    void FireKnockBackSpell() => SkillSystemManager.ActionSpell(GetDamageSource(), ESpell.KnockBack5Meters, Fighter.Object.Position, Fighter, null, 0);

    EDamageSource GetDamageSource() => Fighter.Unit switch
    {
        EUnitType.Buddy1 => EDamageSource.Buddy1EntrySkill,
        EUnitType.Buddy2 => EDamageSource.Buddy2EntrySkill,
        EUnitType.Buddy3 => EDamageSource.Buddy3EntrySkill,
        _ => EDamageSource.None,
    };

    void StopSkill()
    {
        // First of all, so that nothing below can lead Update into a second end.
        m_Stoped = true;
        ClearSkill();
        Fighter.ShieldMax = Fighter.Shield = 0;
        Fighter.InsensibleForDamage = false;
        Fighter.Animation.SetTrigger("StopSkillLoop");
        Fighter.OnDespawn -= ClearSkill;
        CoroutineManager.Delay(c_AnimationStopDuration, () => m_StateMachine.ChangeState(EFighterSkillState.None), Fighter.ActionWorldObject);
    }

    /// <summary>
    /// Called by StopSkill and by the fighter's despawn, so it copes with a barrier that is gone
    /// already and forgets it afterwards.
    /// </summary>
    void ClearSkill()
    {
        FXNetworkManager.Instance.Live()?.RPC_DeleteLoopFX(m_RidazovBarrierKey.FamilyID, m_RidazovBarrierKey.FXId);
        m_RidazovBarrier.Live()?.Despawn();
        m_RidazovBarrier = null;
    }
}
