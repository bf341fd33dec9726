using System.Numerics;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace PawBrawl.Engine.Physics;

/// <summary>Who meets whom, and how the contacts of characters are bent so that they slide along everything steep.</summary>
sealed class PairRules : IBroadPhaseFilter, INarrowPhaseFilter
{
    const float c_Steep = 0.95f;

    readonly LayerTable m_Layers = World.Layers;
    readonly TriangleEdgeCollisionFilter m_Edges = new();
    readonly HashSet<(int, int)> m_Ignored = [];

    /// <summary>
    /// For pairs that can never bump into each other. The library remembers the answer, so it may only rest on what a form
    /// is for as long as it exists.
    /// </summary>
    public static bool CanBump(IDynamicTreeProxy a, IDynamicTreeProxy b) =>
        a is not WholeForm && b is not WholeForm && Of(a) is not { IsTrigger: true } && Of(b) is not { IsTrigger: true } && Jitter2.World.DefaultDynamicTreeFilter(a, b);

    public static Collider? Of(IDynamicTreeProxy proxy) => ((RigidBodyShape)proxy).RigidBody.Tag as Collider;

    /// <summary>Whether triggers and questions meet this form; a character has another one for them.</summary>
    public static bool IsSeen(IDynamicTreeProxy proxy, Collider collider) => proxy is WholeForm || collider.Body is not { IsUpright: true } || !collider.IsCarried;

    public bool Meet(Collider a, Collider b) =>
        m_Layers.Touch(a.Object.Layer, b.Object.Layer) && !(a.Body is { } body && ReferenceEquals(body, b.Body)) && !IsIgnored(a, b);

    public bool IsIgnored(Collider a, Collider b) => m_Ignored.Count > 0 && m_Ignored.Contains(Key(a, b));

    /// <summary>Whether anything changed.</summary>
    public bool Ignore(Collider a, Collider b, bool ignore) => ignore ? m_Ignored.Add(Key(a, b)) : m_Ignored.Remove(Key(a, b));

    public void Forget(Collider gone) => m_Ignored.RemoveWhere(p => p.Item1 == gone.Id || p.Item2 == gone.Id);

    bool IBroadPhaseFilter.Filter(IDynamicTreeProxy a, IDynamicTreeProxy b) =>
        Of(a) is { } first && Of(b) is { } second && Meet(first, second);

    bool INarrowPhaseFilter.Filter(RigidBodyShape a, RigidBodyShape b, ref JVector pointA, ref JVector pointB, ref JVector normal, ref float depth)
    {
        if (!m_Edges.Filter(a, b, ref pointA, ref pointB, ref normal, ref depth)) return false;
        if (Math.Abs(normal.Y) is > 0 and < c_Steep && (Of(a)!.Body is { IsUpright: true } || Of(b)!.Body is { IsUpright: true }))
            normal = Vector3.Normalize(new Vector3(normal.X, 0, normal.Z)).ToJitter();
        return true;
    }

    static (int, int) Key(Collider a, Collider b) => a.Id < b.Id ? (a.Id, b.Id) : (b.Id, a.Id);
}
