using System.Numerics;
using PawBrawl.App.Timing;
using PawBrawl.Data.Creatures;
using PawBrawl.Engine.Physics;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Match.Walking;

namespace PawBrawl.Match.Fighters.Zones;

/// <summary>
/// Knows which entities stand in a circle, and tells who comes and goes. The static side answers once, for any point.
/// </summary>
public class ZoneDetector : TQBehaviour
{
    const float c_RefreshTime = 0.1f, c_Height = 10, c_HighestDifference = 30;
    const int c_MostHits = 256;

    static readonly List<EntityNetworker> s_Found = new(c_MostHits);

    static Collider[] s_PhysicResult = [];

    readonly List<EntityNetworker> m_InsideTargets = [];
    readonly List<ZoneFilter> m_Filters = [];
    EPBType[]? m_typeOrder;
    UnitNetworker? m_ToFollow;

    public event Action<EntityNetworker[]>? OnDetectionChange;
    public event Action<EntityNetworker>? OnDetectionEnter, OnDetectionExit;

    /// <summary>Units on the ground; heights count only when they differ by more than 30.</summary>
    [Setting("Range")] public float Range { get; set; }

    /// <summary>In the order in which they came.</summary>
    public IReadOnlyList<EntityNetworker> InsideTargets => m_InsideTargets;

    /// <summary>The entities around a point, in no order that means anything; one with two colliders comes twice.</summary>
    public static List<EntityNetworker> Detect(Vector3 origin, float range)
    {
        var found = new List<EntityNetworker>();
        Detect(origin, range, found);
        return found;
    }

    /// <summary>The same into a list that is used again.</summary>
    public static void Detect(Vector3 origin, float range, List<EntityNetworker> found) => DetectAlong(origin.Up(-c_Height), origin.Up(c_Height), range, found);

    /// <summary>Those that a ball meets on a straight way.</summary>
    public static void DetectAlong(Vector3 from, Vector3 to, float radius, List<EntityNetworker> found)
    {
        found.Clear();
        if (s_PhysicResult.Length == 0) s_PhysicResult = new Collider[c_MostHits];
        int count = PhysicsWorld.Current.OverlapCapsule(from, to, radius, AWMask.Detector, s_PhysicResult);
        for (int i = 0; i < count; i++)
            if (s_PhysicResult[i].Get<AWCollider>()?.Networker is { InNetworkPipeline: true } entity && entity != null) found.Add(entity);
    }

    /// <summary>What is done to one may ask for others in turn.</summary>
    public static void DetectAndApply(Action<EntityNetworker> action, Vector3 origin, float range)
    {
        foreach (var entity in Detect(origin, range)) action(entity);
    }

    public void AddFilter(ZoneFilter filter) => m_Filters.Add(filter);

    /// <summary>Kinds that come first when entities are handed out.</summary>
    public void SetOrder(EPBType[] order) => m_typeOrder = order;

    /// <summary>Moves along while that unit is alive.</summary>
    public void SetFollow(UnitNetworker? toFollow) => m_ToFollow = toFollow;

    public void RefreshDetection() => OnDetectionChange?.Invoke(GetOrderedArray());

    /// <summary>By kind, then in the order in which they came.</summary>
    public EntityNetworker[] GetOrderedArray() => [.. m_InsideTargets.OrderBy(OrderOf)];

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_ToFollow is { Killed: false } followed && followed != null) Object.Position = followed.LastAlivePosition;
        if (TimeLimiter.IsNotLimited(c_RefreshTime, this)) Refresh();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        TimeLimiter.Clear(this);
    }

    /// <summary>Everything that might stand in the circle.</summary>
    protected virtual void Look(List<EntityNetworker> found) => Detect(Object.Position, Range, found);

    /// <summary>Looks around now; it does so by itself ten times a second.</summary>
    public void Refresh()
    {
        for (int i = m_InsideTargets.Count - 1; i >= 0; i--)
        {
            if (i >= m_InsideTargets.Count || m_InsideTargets[i] is var gone && Counts(gone)) continue;
            m_InsideTargets.RemoveAt(i);
            OnDetectionExit?.Invoke(gone);
            RefreshDetection();
        }
        Look(s_Found);
        for (int i = 0; i < s_Found.Count; i++)
        {
            var entity = s_Found[i];
            if (m_InsideTargets.Contains(entity) || !Counts(entity)) continue;
            m_InsideTargets.Add(entity);
            OnDetectionEnter?.Invoke(entity);
            RefreshDetection();
        }
    }

    bool Counts(EntityNetworker entity)
    {
        if (entity == null || !entity.Object.ActiveInHierarchy || !entity.InNetworkPipeline) return false;
        var way = entity.Object.Position - Object.Position;
        return Math.Abs(way.Y) <= c_HighestDifference && way.XZ().Length() <= Range && IsAccepted(entity);
    }

    bool IsAccepted(EntityNetworker entity)
    {
        foreach (var filter in m_Filters)
            if (!filter.IsAccepted(entity)) return false;
        return true;
    }

    int OrderOf(EntityNetworker entity) => m_typeOrder == null ? 0 : Array.IndexOf(m_typeOrder, entity.PBType) is >= 0 and var at ? at : m_typeOrder.Length;
}
