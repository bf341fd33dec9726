using System.Numerics;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.DataStructures;
using Jitter2.LinearMath;

namespace PawBrawl.Engine.Physics;

/// <summary>
/// Questions. They see every move, layer and switch of the same step, allocate nothing, and belong to the main thread. A
/// mask has one bit a layer; an empty mask, a direction or length of zero hits nothing, a size of zero is a point.
/// </summary>
public sealed partial class PhysicsWorld
{
    const float c_Farthest = 100_000, c_Point = 0.0001f;

    /// <summary>A ray exactly along the edge between two triangles would pass between them.</summary>
    static readonly Vector3 s_Hair = new(0.000137f, 0.000071f, 0.000113f);

    readonly List<Collider> m_Found = [];
    DynamicTree.RayCastFilterPre m_RayPre = null!;
    DynamicTree.RayCastFilterPost m_RayPost = null!;
    DynamicTree.SweepCastFilterPre m_SweepPre = null!;
    uint m_Mask;
    bool m_Triggers;
    Collider? m_Except;
    CharacterBody? m_Prober;
    Collider m_One = null!;

    /// <summary>Only what has no body and was made before this one; 0 for all.</summary>
    int m_FixedBefore;

    /// <summary>The first collider in the way of a ray, but none that it starts in.</summary>
    /// <param name="direction">Of any length.</param>
    public bool Ray(Vector3 from, Vector3 direction, float length, uint mask, out PhysicsHit hit, bool triggers = true, Collider? except = null)
    {
        hit = default;
        if (!Begin(from, ref direction, ref length, mask, triggers, except)) return false;
        if (!Jitter.DynamicTree.RayCast((from + s_Hair).ToJitter(), direction.ToJitter(), length, m_RayPre, m_RayPost, out var proxy, out var normal, out float distance)) return false;
        hit = new PhysicsHit(PairRules.Of(proxy!)!, from + direction * distance, normal.ToVector(), distance);
        return true;
    }

    /// <summary>Whether anything lies between two points.</summary>
    public bool Line(Vector3 from, Vector3 to, uint mask, bool triggers = true, Collider? except = null) =>
        Ray(from, to - from, Vector3.Distance(from, to), mask, out _, triggers, except);

    /// <summary>
    /// The first collider that a ball meets on its way. One that it touches at the start counts, at distance 0 and with a
    /// normal against the way; so a shot leaves out whoever fired it.
    /// </summary>
    public bool Sweep(Vector3 from, float radius, Vector3 direction, float length, uint mask, out PhysicsHit hit, bool triggers = false, Collider? except = null)
    {
        hit = default;
        if (!Begin(from, ref direction, ref length, mask, triggers, except)) return false;
        if (!Jitter.DynamicTree.SweepCastSphere(Solid(radius), from.ToJitter(), direction.ToJitter(), length, m_SweepPre, null, out var proxy, out _, out var point, out var normal, out float distance)) return false;
        bool touched = normal == JVector.Zero;
        hit = new PhysicsHit(PairRules.Of(proxy!)!, touched ? from : point.ToVector(), touched ? -direction : -normal.ToVector(), touched ? 0 : distance);
        return true;
    }

    /// <summary>Fills a buffer with the colliders that reach into a ball, oldest first, and returns how many there are in it.</summary>
    public int OverlapSphere(Vector3 center, float radius, uint mask, Span<Collider> found, bool triggers = true) =>
        Overlap(SupportPrimitives.CreateSphere(Solid(radius)), center, Quaternion.Identity, mask, found, triggers);

    /// <param name="size">Whole edges.</param>
    public int OverlapBox(Vector3 center, Vector3 size, Quaternion rotation, uint mask, Span<Collider> found, bool triggers = true) =>
        Overlap(SupportPrimitives.CreateBox(new(Solid(size.X / 2), Solid(size.Y / 2), Solid(size.Z / 2))), center, rotation, mask, found, triggers);

    /// <param name="from">Middle of one round end.</param>
    /// <param name="to">Middle of the other.</param>
    public int OverlapCapsule(Vector3 from, Vector3 to, float radius, uint mask, Span<Collider> found, bool triggers = true)
    {
        var along = to - from;
        float length = along.Length();
        var rotation = length > 0 ? JQuaternion.CreateFromToRotation(JVector.UnitY, (along / length).ToJitter()).ToQuaternion() : Quaternion.Identity;
        return Overlap(SupportPrimitives.CreateCapsule(Solid(radius), length / 2), (from + to) / 2, rotation, mask, found, triggers);
    }

    /// <summary>The library refuses forms without size, and skills may well have a reach of 0.</summary>
    static float Solid(float size) => size > c_Point ? Math.Min(size, c_Farthest) : c_Point;

    int Overlap<T>(T form, Vector3 center, Quaternion rotation, uint mask, Span<Collider> found, bool triggers) where T : struct, ISupportMappable
    {
        if (mask == 0 || !center.IsReal()) return 0;
        Settle();
        (m_Mask, m_Triggers, m_Except) = (mask, triggers, null);
        m_Found.Clear();
        Collect(in form, rotation.ToJitter(), center.ToJitter(), m_Found);
        int count = Math.Min(found.Length, m_Found.Count);
        for (int i = 0; i < count; i++) found[i] = m_Found[i];
        return count;
    }

    /// <summary>All that notices a trigger and reaches into it. Of two triggers, only the older one finds the other.</summary>
    internal void FindInside(Collider trigger, List<Collider> found)
    {
        uint mask = World.Layers.TouchedBy(trigger.Object.Layer);
        if (mask == 0) return;
        foreach (var shape in trigger.Jitter!.Shapes)
        {
            var sink = new TriggerSink(this, trigger, shape, mask, found);
            Jitter.DynamicTree.Query(ref sink, shape.WorldBoundingBox);
        }
    }

    /// <summary>What a character would stand on: a ball goes straight down, or a ray. What it is inside of does not count.</summary>
    internal bool Probe(CharacterBody who, Vector3 from, float radius, float length, uint mask, out PhysicsHit hit)
    {
        (m_Mask, m_Triggers, m_Except, m_Prober) = (mask, false, who.Carried, who);
        bool found;
        if (radius > 0)
        {
            var sink = new ProbeSink(this, from.ToJitter(), radius, length);
            var reach = new Vector3(radius, radius, radius);
            Jitter.DynamicTree.Query(ref sink, new JBoundingBox((from - reach - Vector3.UnitY * length).ToJitter(), (from + reach).ToJitter()));
            (found, hit) = (sink.Found, sink.Hit);
        }
        else
        {
            found = Jitter.DynamicTree.RayCast((from + s_Hair).ToJitter(), -JVector.UnitY, length, m_RayPre, m_RayPost, out var proxy, out var normal, out float distance);
            hit = found ? new PhysicsHit(PairRules.Of(proxy!)!, from - Vector3.UnitY * distance, normal.ToVector(), distance) : default;
        }
        m_Prober = null;
        return found;
    }

    /// <summary>The highest thing without a body below a point.</summary>
    /// <param name="newest">Colliders with this number and higher ones do not count.</param>
    internal bool LookDown(Vector3 from, float length, uint mask, bool triggers, int newest, out PhysicsHit hit)
    {
        m_FixedBefore = newest;
        bool found = Ray(from, -Vector3.UnitY, length, mask, out hit, triggers);
        m_FixedBefore = 0;
        return found;
    }

    /// <summary>Whether something solid without a body reaches into a ball.</summary>
    internal bool IsBlocked(Vector3 center, float radius, uint mask, int newest)
    {
        m_FixedBefore = newest;
        bool found = Overlap(SupportPrimitives.CreateSphere(radius), center, Quaternion.Identity, mask, new Span<Collider>(ref m_One), triggers: false) > 0;
        m_FixedBefore = 0;
        return found;
    }

    /// <summary>Made once: a lambda at each call would allocate.</summary>
    void MakeFilters()
    {
        m_RayPre = Fits;
        m_RayPost = static result => result.Normal != JVector.Zero;
        m_SweepPre = Fits;
    }

    bool Begin(Vector3 from, ref Vector3 direction, ref float length, uint mask, bool triggers, Collider? except)
    {
        float size = direction.Length();
        if (!(size > 0) || !float.IsFinite(size) || !(length > 0) || mask == 0 || !from.IsReal()) return false;
        Settle();
        direction /= size;
        length = Math.Min(length, c_Farthest);
        (m_Mask, m_Triggers, m_Except) = (mask, triggers, except);
        return true;
    }

    bool Fits(IDynamicTreeProxy proxy) =>
        PairRules.Of(proxy) is { } c && (c.LayerBit & m_Mask) != 0 && (m_Triggers || !c.IsTrigger) && !ReferenceEquals(c, m_Except)
        && PairRules.IsSeen(proxy, c)
        && (m_FixedBefore == 0 || c.Body == null && c.Id < m_FixedBefore)
        && (m_Prober == null || c.Body is not { IsUpright: true } && !Rules.IsIgnored(c, m_Except!));

    void Collect<T>(in T form, JQuaternion rotation, JVector position, List<Collider> found) where T : ISupportMappable
    {
        ShapeHelper.CalculateBoundingBox(form, rotation, position, out var box);
        var sink = new OverlapSink<T>(this, form, rotation, position, found);
        Jitter.DynamicTree.Query(ref sink, box);
        found.Sort(static (a, b) => a.Id.CompareTo(b.Id));
        for (int i = found.Count - 1; i > 0; i--)
            if (ReferenceEquals(found[i], found[i - 1])) found.RemoveAt(i); // two triangles of one mesh
    }

    readonly struct TriggerSink(PhysicsWorld physics, Collider trigger, RigidBodyShape form, uint mask, List<Collider> found) : ISink<IDynamicTreeProxy>
    {
        public void Add(in IDynamicTreeProxy proxy)
        {
            var shape = (RigidBodyShape)proxy;
            if (shape.RigidBody.Tag is not Collider other || (other.LayerBit & mask) == 0 || !PairRules.IsSeen(shape, other)) return;
            if (other.IsTrigger && other.Id <= trigger.Id || trigger.Body == null && other.Body == null || !physics.Rules.Meet(trigger, other)) return;
            if (Reaches(shape)) found.Add(other);
        }

        bool Reaches(RigidBodyShape other)
        {
            var (a, b) = (form.RigidBody, other.RigidBody);
            // Most are balls that look for balls and characters, and for them the general test costs thirty times as much.
            if (form is SphereShape ball)
            {
                if (other is SphereShape second) return (a.Position - b.Position).LengthSquared() <= (ball.Radius + second.Radius) * (ball.Radius + second.Radius);
                if (other is WholeForm character) return character.Reaches(a.Position, ball.Radius);
            }
            return NarrowPhase.Overlap(form, other, a.Orientation, b.Orientation, a.Position, b.Position);
        }
    }

    /// <summary>
    /// Keeps the first thing on the way down. Nearly always that is the level top of a box, for which the general sweep
    /// would cost ten times as much; and this is asked for every character in every step.
    /// </summary>
    struct ProbeSink(PhysicsWorld physics, JVector from, float radius, float length) : ISink<IDynamicTreeProxy>
    {
        public PhysicsHit Hit { get; private set; }
        public bool Found { get; private set; }

        public void Add(in IDynamicTreeProxy proxy)
        {
            if (!physics.Fits(proxy)) return;
            var shape = (RigidBodyShape)proxy;
            var collider = (Collider)shape.RigidBody.Tag!;
            if (shape is BoxShape box && shape.RigidBody.Orientation == JQuaternion.Identity)
            {
                var (away, half) = (from - shape.RigidBody.Position, box.Size * 0.5f);
                if (Math.Abs(away.X) <= half.X - radius && Math.Abs(away.Z) <= half.Z - radius)
                {
                    float gap = away.Y - half.Y - radius;
                    if (gap >= 0) Take(new PhysicsHit(collider, new(from.X, from.Y - radius - gap, from.Z), Vector3.UnitY, gap));
                    return;
                }
            }
            if (shape.Sweep(SupportPrimitives.CreateSphere(radius), JQuaternion.Identity, from, -JVector.UnitY, out _, out var point, out var normal, out float distance)
                && normal != JVector.Zero)
                Take(new PhysicsHit(collider, point.ToVector(), -normal.ToVector(), distance));
        }

        void Take(PhysicsHit hit)
        {
            if (hit.Distance > length || Found && (hit.Distance > Hit.Distance || hit.Distance == Hit.Distance && hit.Collider.Id > Hit.Collider.Id)) return;
            (Hit, Found) = (hit, true);
        }
    }

    readonly struct OverlapSink<T>(PhysicsWorld physics, T form, JQuaternion rotation, JVector position, List<Collider> found) : ISink<IDynamicTreeProxy>
        where T : ISupportMappable
    {
        public void Add(in IDynamicTreeProxy proxy)
        {
            if (!physics.Fits(proxy)) return;
            var shape = (RigidBodyShape)proxy;
            var body = shape.RigidBody;
            if (NarrowPhase.Overlap(form, shape, rotation, body.Orientation, position, body.Position)) found.Add((Collider)body.Tag!);
        }
    }
}
