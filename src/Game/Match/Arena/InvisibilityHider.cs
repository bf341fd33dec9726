using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Physics;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Arena;

/// <summary>
/// A place that hides whoever stands in it: a trigger, and the leaves below it. They thin out around everybody whom the
/// player at this program can see there.
/// </summary>
public sealed class InvisibilityHider : TQBehaviour
{
    const float c_ThinLeaves = 0.5f, c_ThinsFor = 0.2f, c_Margin = 0.6f;

    const int c_MostInAnArena = 31;

    static readonly List<InvisibilityHider> s_Instances = [];
    static int s_Made;

    readonly Dictionary<UnitNetworker, int> m_Inside = [];
    Renderer? m_Leaves;
    float m_Alpha = 1, m_Radius;

    /// <summary>All of the loaded scenes.</summary>
    public static IReadOnlyList<InvisibilityHider> Instances => s_Instances;

    /// <summary>One bit for each, the same as in <see cref="UnitNetworker.InvisibilityID"/>.</summary>
    public int HiderId { get; private set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        HiderId = 1 << s_Made++ % c_MostInAnArena;
        s_Instances.Add(this);
        m_Leaves = Object.GetBelow<MeshRenderer>();
        m_Radius = (Get<SphereCollider>()?.Radius ?? 0) + c_Margin;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        s_Instances.Remove(this);
        foreach (var unit in m_Inside.Keys) unit.Live()?.UnitHider.LeaveHidingPlace(HiderId);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_Leaves == null || World.Options.Headless) return;
        float alpha = Math.Clamp(m_Alpha + (ShowsSomebody() ? -1 : 1) * World.Clock.Delta / c_ThinsFor, c_ThinLeaves, 1);
        if (alpha == m_Alpha) return;
        m_Alpha = alpha;
        m_Leaves.Material.SetFloat("_Alpha", alpha);
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Get<AWCollider>()?.Networker is not UnitNetworker { HasStateAuthority: true } unit) return;
        m_Inside[unit] = m_Inside.GetValueOrDefault(unit) + 1;
        if (m_Inside[unit] == 1) unit.UnitHider.EnterHidingPlace(HiderId);
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (other.Get<AWCollider>()?.Networker is not UnitNetworker unit || !m_Inside.TryGetValue(unit, out int colliders)) return;
        m_Inside[unit] = colliders - 1;
        if (colliders > 1) return;
        m_Inside.Remove(unit);
        unit.UnitHider.LeaveHidingPlace(HiderId);
    }

    bool ShowsSomebody()
    {
        for (int i = 0; i < UnitNetworker.Units.Count; i++)
            if (UnitNetworker.Units[i] is var unit && !unit.UnitHider.IsFullyHidden && !unit.Killed && Vector2.DistanceSquared(unit.Object.Position.XZ(), Object.Position.XZ()) < m_Radius * m_Radius) return true;
        return false;
    }
}
