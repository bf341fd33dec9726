/*
 * Gives a thing made by a skill its owner, its target and its end. SpawnedCommon finds both by
 * their UIDs and ties the detector collider to the unit; SpawnedReady needs that target to set up
 * the spell, if there is one. The spell's end and the unit's death both lead to KillUnit, and so
 * to the despawn, where DespawnedCommon plays the last effects.
 */
using PawBrawl.Data.Creatures;
using PawBrawl.Engine.Sound;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Skills.Spells;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Skills;

/// <summary>A thing with a life, put into the arena: a punching ball, a totem.</summary>
public sealed partial class UnitSpecialNetworker : UnitNetworker
{
    /// <summary>
    /// Kept so that DespawnedCommon can fade them out, also when they would not end by themselves.
    /// </summary>
    readonly List<SoundInstance> m_SpawnSounds = [];
    AWCollider? m_DetectorCollider;
    UnitNetworker? m_Owner;
    EntityNetworker? m_Target;

    [Setting] float m_StartLife = 100;

    /// <summary>The first are ended when it goes.</summary>
    [Setting] SoundEvent[] m_SpawnSFX = [], m_DespawnSFX = [];
    [Setting] SSFX[] m_DespawnVFX = [];

    /// <summary>Set with the spawn and never changed.</summary>
    [Networked(Cap = 16)] public partial string OwnerUID { get; set; }
    /// <summary>
    /// UnitSpecialManager writes the UIDs before the spawn is complete, so SpawnedCommon can look
    /// them up.
    /// </summary>
    [Networked(Cap = 16)] public partial string TargetUID { get; set; }
    [Networked] public partial ESpecialUnit SpecialUnit { get; set; }

    /// <summary>Who put it there, and whom it is meant for.</summary>
    public UnitNetworker? Owner => m_Owner.Live();
    public EntityNetworker? Target => m_Target.Live();

    /// <summary>
    /// Goes through the owner, so it is null as soon as the owner is gone.
    /// </summary>
    public override VoduzNetworker? VoduzMaster => m_Owner.Live()?.VoduzMaster;
    public override EPBType PBType => EPBType.UnitSpecial;
    public override EUnitType Unit => EUnitType.UnitSpecial;
    public override ECharacter Character => ECharacter.Special;
    public override AWCollider? DetectorCollider => m_DetectorCollider;

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        (m_Owner, m_Target) = (GetInstance<UnitNetworker>(OwnerUID), GetInstance<EntityNetworker>(TargetUID));
        m_DetectorCollider = Object.GetBelow<AWCollider>(includeInactive: true);
        // Whoever hits the collider finds the unit through Networker, as Swing does when it looks
        // for a barrier in the way of a blow.
        if (m_DetectorCollider != null) (m_DetectorCollider.Networker, m_DetectorCollider.ActionWorldObject) = (this, ActionWorldObject);
        foreach (var sound in m_SpawnSFX)
            if (SFXManager.CreateSFX(sound, Object.Position, hero: Hero) is { } started) m_SpawnSounds.Add(started);
    }

    protected override void DespawnedCommon()
    {
        base.DespawnedCommon();
        SFXManager.CreateSFX(Object.Position, m_DespawnSFX, Hero);
        VFXManager.CreateVFX(Object.Position, m_DespawnVFX, null);
        foreach (var sound in m_SpawnSounds) sound.Stop(fade: true);
        m_SpawnSounds.Clear();
    }

    /// <summary>What it does to those around it. When that is over, so is the unit.</summary>
    protected override void SpawnedReady()
    {
        base.SpawnedReady();
        SkillLook.ShowSide(Object, Team);
        // A unit without a spell simply stands there until it is killed or its maker despawns it.
        if (Get<SSSpell>() is not { } spell) return;
        // What the spell does counts as done by this unit, with UnitSpecial as source, and not by
        // the owner who put it there.
        spell.SetOwner(this, EDamageSource.UnitSpecial);
        spell.SetTarget(Target);
        spell.OnSpellEnd += KillUnit;
    }

    protected override void FireKilled()
    {
        base.FireKilled();
        KillUnit();
    }

    void KillUnit()
    {
        // Death and the spell's end can both come here; once the unit has left the network there
        // is nothing more to despawn.
        if (InNetworkPipeline) Despawn();
    }

    protected override void SpawnedRemote()
    {
        base.SpawnedRemote();
        // Starts with full life. A maker can set other values, as SkillStateRidazovBarrier does
        // for its barrier.
        Life = LifeMax = m_StartLife;
    }
}
