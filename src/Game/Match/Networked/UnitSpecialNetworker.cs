using PawBrawl.Engine.Sound;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Fighters.SkillSystem;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Networked;

/// <summary>A thing with a life, put into the arena: a punching ball, a totem.</summary>
public sealed class UnitSpecialNetworker : UnitNetworker
{
    readonly List<SoundInstance> m_SpawnSounds = [];
    AWCollider? m_DetectorCollider;

    [Setting] float m_StartLife = 100;

    /// <summary>The first are ended when it goes.</summary>
    [Setting] SoundEvent[] m_SpawnSFX = [], m_DespawnSFX = [];
    [Setting] SSFX[] m_DespawnVFX = [];

    public override EPBType PBType => EPBType.UnitSpecial;
    public override EUnitType Unit => EUnitType.UnitSpecial;
    public override ECharacter Character => ECharacter.Special;
    public override AWCollider? DetectorCollider => m_DetectorCollider;

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        m_DetectorCollider = Object.GetBelow<AWCollider>(includeInactive: true);
        if (m_DetectorCollider != null) (m_DetectorCollider.Networker, m_DetectorCollider.ActionWorldObject) = (this, ActionWorldObject);
        foreach (var sound in m_SpawnSFX)
            if (SFXManager.CreateSFX(sound, Object.Position) is { } started) m_SpawnSounds.Add(started);
    }

    protected override void DespawnedCommon()
    {
        base.DespawnedCommon();
        SFXManager.CreateSFX(Object.Position, m_DespawnSFX);
        VFXManager.CreateVFX(Object.Position, m_DespawnVFX, null);
        foreach (var sound in m_SpawnSounds) sound.Stop(fade: true);
        m_SpawnSounds.Clear();
    }

    protected override void SpawnedRemote()
    {
        base.SpawnedRemote();
        Life = LifeMax = m_StartLife;
    }
}
