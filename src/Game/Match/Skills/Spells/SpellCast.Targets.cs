using System.Numerics;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Fighters.Zones;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Skills.Spells;

/// <summary>Whom the spell reaches, in which order, and where the caster looks for them.</summary>
sealed partial class SpellCast
{
    const float c_TauntReach = 8, c_SamePlace = 0.01f;
    const int c_Last = 1000;

    /// <summary>Nearest first; then in the order of the action at hand.</summary>
    readonly List<(EntityNetworker Entity, float Key)> m_Around = [], m_Ordered = [];
    readonly List<EntityNetworker> m_Found = [];

    /// <summary>The only one that it looks at.</summary>
    EntityNetworker? m_Target;
    bool m_HasTarget;

    public void SetTarget(EntityNetworker? target) => (m_Target, m_HasTarget) = (target, target != null);

    /// <returns>How many it did something to.</returns>
    int ApplyToTargets()
    {
        FindTargets(data.Object.Position, isAquisition: false);
        var (total, sum) = (0, Vector3.Zero);
        foreach (var action in data.OnTargetsActions)
        {
            Order(action);
            int count = 0;
            foreach (var (entity, _) in m_Ordered)
            {
                if (!IsTarget(entity, action)) continue;
                sum += entity.Object.Position;
                total++;
                if (owner.HasStateAuthority) Apply(action, entity);
                if (++count == Limit(action)) break;
            }
            if (data.TotalMaxTargets > 0 && total >= data.TotalMaxTargets) break;
        }
        if (total > 0 && m_ForwardTargetAtCast) LookAt(sum / total);
        return total;
    }

    /// <summary>The host has decided it.</summary>
    public static void ShowHit(ESpell spell, int action, UnitNetworker? owner, EntityNetworker? entity, Vector3 from)
    {
        if (owner == null || entity == null) return;
        var data = spell == ESpell.None ? owner.Get<SSSpell>() : SkillSystemManager.GetSSSpell(spell.ToString());
        if (data != null && action < data.OnTargetsActions.Count) data.OnTargetsActions[action].InstantEffect.ApplyEffect(entity, owner, null, from, EDamageSource.None, null);
    }

    void Apply(SSSpellOnTargetsAction action, EntityNetworker entity)
    {
        var (from, to) = (data.Object.Position, entity.Object.Position);
        if (action.InstantEffect.IsPerceived)
            SSSkillNetworkManager.Instance.Live()?.RPC_SpellHit(data.Kind, data.OnTargetsActions.IndexOf(action), owner.UID, entity.UID, from);
        action.InstantEffect.ApplyEffect(entity, owner, data.Object, from, source, Vector3.Distance(from, to) > c_SamePlace ? Vector3.Normalize(to - from) : null);
    }

    static int Limit(SSSpellOnTargetsAction action) => action.MaxTargets == 0 ? int.MaxValue : Math.Max(1, action.MaxTargets);

    bool IsTarget(EntityNetworker entity, SSSpellOnTargetsAction action)
    {
        if (!owner.InNetworkPipeline || !entity.InNetworkPipeline || !action.InstantEffect.IsTargeted(entity)) return false;
        if (!data.TargetInvisible && owner.VoduzMaster is { } master && !master.PlayerVisibility.IsVisible(entity)) return false;
        if (entity == owner) return action.OnSelf;
        if (action.OnMaster && entity == owner.VoduzMaster) return true;
        return entity.Team == owner.Team ? action.OnAllies : action.OnEnnemies;
    }

    /// <param name="isAquisition">Also those just outside, for turning towards them.</param>
    void FindTargets(Vector3 center, bool isAquisition)
    {
        m_Around.Clear();
        if (m_HasTarget)
        {
            if (m_Target != null) m_Around.Add((m_Target, 0));
            if (m_Target != owner) m_Around.Add((owner, 0)); // what a blow gives to who strikes it
            return;
        }
        ZoneDetector.Detect(center, data.AOE.GetcircleBoxRadius(), m_Found);
        foreach (var entity in m_Found)
        {
            if (!entity.EnabledInHierarchy || !entity.InNetworkPipeline || !entity.IsActiveForGameplay || IsAround(entity)) continue;
            var position = entity.Object.Position;
            if (!(isAquisition ? data.AOE.IsInsideAquisition(center, position) : data.AOE.IsInside(center, data.Object.Forward, position))) continue;
            float distance = Vector3.Distance(center, position);
            Insert(m_Around, entity, entity.IsTaunting && distance < c_TauntReach ? 0 : distance);
        }
    }

    /// <summary>One with two colliders is found twice.</summary>
    bool IsAround(EntityNetworker entity)
    {
        foreach (var (other, _) in m_Around)
            if (other == entity) return true;
        return false;
    }

    void Order(SSSpellOnTargetsAction action)
    {
        m_Ordered.Clear();
        var targets = action.InstantEffect.Targets;
        foreach (var (entity, _) in m_Around)
        {
            float distance = Vector3.Distance(data.Object.Position, entity.Object.Position);
            Insert(m_Ordered, entity, targets.Length == 0 ? 0 : action.TargetingOrderBy switch
            {
                ETargetingOrder.CloseTargets => distance,
                ETargetingOrder.FarTargets => -distance,
                _ => Array.IndexOf(targets, entity.PBType) is >= 0 and var at ? at : c_Last,
            });
        }
    }

    /// <summary>After those with the same key.</summary>
    static void Insert(List<(EntityNetworker, float Key)> list, EntityNetworker entity, float key)
    {
        int at = list.Count;
        while (at > 0 && list[at - 1].Key > key) at--;
        list.Insert(at, (entity, key));
    }

    void TurnToTargets()
    {
        FindTargets(owner.Object.Position, isAquisition: true);
        if (data.OnTargetsActions.Count > 0)
        {
            var (total, sum) = (0, Vector3.Zero);
            foreach (var action in data.OnTargetsActions)
            {
                int count = 0;
                foreach (var (entity, _) in m_Around)
                {
                    if (count == Limit(action)) break;
                    if (!IsTarget(entity, action)) continue;
                    sum += entity.Object.Position;
                    (count, total) = (count + 1, total + 1);
                }
            }
            if (total > 0) LookAt(sum / total);
            else m_Forward = owner.Object.Forward;
        }
        RotateOwner();
        if (m_Forward is { } forward) data.Object.Rotation = Angles.Facing(forward);
    }

    void LookAt(Vector3 place)
    {
        if (place != owner.Object.Position) m_Forward = Vector3.Normalize(place - owner.Object.Position);
    }

    void RotateOwner()
    {
        if (m_Forward is not { } forward || owner == null) return;
        if (owner.Navigator is not { } navigator)
        {
            owner.Object.Rotation = Angles.Facing(forward);
            return;
        }
        bool controls = navigator.ControlAngle;
        navigator.ControlAngle = false;
        navigator.RigidBody.Face(forward);
        navigator.ControlAngle = controls;
    }
}
