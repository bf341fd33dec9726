using PawBrawl.Match.Fighters;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Networked;

/// <summary>A thing with a life, put into the arena: a punching ball, a totem.</summary>
public sealed class UnitSpecialNetworker : UnitNetworker
{
    AWCollider? m_DetectorCollider;

    [Setting] float m_StartLife = 100;

    public override EPBType PBType => EPBType.UnitSpecial;
    public override EUnitType Unit => EUnitType.UnitSpecial;
    public override ECharacter Character => ECharacter.Special;
    public override AWCollider? DetectorCollider => m_DetectorCollider;

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        m_DetectorCollider = Object.GetBelow<AWCollider>(includeInactive: true);
        if (m_DetectorCollider != null) (m_DetectorCollider.Networker, m_DetectorCollider.ActionWorldObject) = (this, ActionWorldObject);
    }

    protected override void SpawnedRemote()
    {
        base.SpawnedRemote();
        Life = LifeMax = m_StartLife;
    }
}
