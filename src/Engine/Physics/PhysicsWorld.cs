using System.Numerics;
using Jitter2;
using JitterBody = Jitter2.Dynamics.RigidBody;
using JitterWorld = Jitter2.World;

namespace PawBrawl.Engine.Physics;

/// <summary>
/// Moves bodies in each fixed step and answers questions about space. There is one as soon as the first collider or
/// question needs it. The same scene with the same inputs goes the same way in every process, to the last bit.
/// </summary>
public sealed partial class PhysicsWorld : LoopSystem
{
    readonly List<Component> m_Moved = [];
    int m_Ids;

    public PhysicsWorld()
    {
        Rules = new PairRules();
        Touches = new Touches(this);
        // The regular mode orders its pairs by a hash that differs between processes.
        Jitter = new JitterWorld { SolveMode = SolveMode.Deterministic, BroadPhaseFilter = Rules, NarrowPhaseFilter = Rules };
        Jitter.DynamicTree.Filter = PairRules.CanBump;
        World.Layers.Changed += LetGoOfAll;
        MakeFilters();
    }

    public static PhysicsWorld Current => World.Loop.TryGet<PhysicsWorld>() ?? World.Loop.Add(new PhysicsWorld());

    public Vector3 Gravity
    {
        get => Jitter.Gravity.ToVector();
        set => Jitter.Gravity = value.ToJitter();
    }

    internal WalkableArea? Walkable { get; set; }

    internal JitterWorld Jitter { get; }
    internal PairRules Rules { get; }
    internal Touches Touches { get; }

    /// <summary>Those that are on.</summary>
    internal List<Collider> Colliders { get; } = [];
    internal List<RigidBody> Bodies { get; } = [];
    internal List<Joint> Joints { get; } = [];
    internal List<AreaCollider> Areas { get; } = [];

    /// <summary>Lets two colliders pass through each other, or meet again. Triggers no longer notice either.</summary>
    public void Ignore(Collider a, Collider b, bool ignore = true)
    {
        if (!Rules.Ignore(a, b, ignore)) return;
        if (a.Jitter != null) LetGo(a.Jitter);
    }

    protected internal override void Simulate()
    {
        float seconds = (float)World.Clock.FixedStep;
        Settle();
        // Without a body nothing moves or touches anything.
        if (Bodies.Count == 0 && !Touches.Any) return;
        foreach (var collider in Colliders)
        {
            if (collider.SeenLayer == collider.Object.Layer) continue;
            collider.SeenLayer = collider.Object.Layer;
            LetGo(collider.Jitter!);
        }
        foreach (var joint in Joints) joint.Connect(this);
        foreach (var body in Bodies) body.BeforeStep(seconds);
        Jitter.Step(seconds, multiThread: false);
        foreach (var body in Bodies) body.AfterStep();
        Settle();
        Touches.Report();
    }

    protected internal override void Stop() => Jitter.Dispose();

    internal int NextId() => ++m_Ids;

    internal void PlaceLater(Component moved) => m_Moved.Add(moved);

    /// <summary>Brings everything that was moved to its new place, before anyone asks or steps.</summary>
    internal void Settle()
    {
        for (int i = 0; i < m_Moved.Count; i++)
        {
            try
            {
                if (m_Moved[i] is RigidBody body) body.Place();
                else ((Collider)m_Moved[i]).Place();
            }
            catch (ArithmeticException e) { Log.Error(e, m_Moved[i]); }
        }
        m_Moved.Clear();
    }

    /// <summary>
    /// Ends the contacts of a body and wakes it and its neighbours. A resting contact would outlive every change of the
    /// rules, and the one above would hang in the air.
    /// </summary>
    internal static void LetGo(JitterBody body)
    {
        foreach (var contact in body.Contacts) (ReferenceEquals(contact.Body1, body) ? contact.Body2 : contact.Body1).SetActivationState(true);
        body.ClearContactCache();
        body.SetActivationState(true);
    }

    void LetGoOfAll()
    {
        foreach (var body in Bodies) LetGo(body.Jitter!);
    }
}
