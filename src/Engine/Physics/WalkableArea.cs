using System.Numerics;

namespace PawBrawl.Engine.Physics;

/// <summary>
/// The part of a scene in which characters find their way: a box around its object. What stands in it when the scene
/// starts is looked at once, from above; what has a body is left out. That takes some 20 frames, or less when somebody asks before.
/// </summary>
[UpdateOrder(-100)]
public sealed class WalkableArea : Component
{
    /// <summary>A search costs about as much as a step of physics, now and then twenty times that.</summary>
    const int c_SearchesAStep = 2;

    /// <summary>A millisecond's work.</summary>
    const int c_CellsAFrame = 1000;

    readonly Queue<GroundPath> m_Waiting = new();
    GroundBaker? m_Baker;
    Task<WalkableGround>? m_Finished;
    WalkableGround? m_Ground;
    PathSearch? m_Search;

    public Vector3 Size { get; set; } = new(64, 40, 64);

    /// <summary>Edge of a cell. Twice as large is three times as quick, but closes gaps under 2 wide.</summary>
    public float Cell { get; set; } = 0.5f;

    /// <summary>Names of the layers one can walk on.</summary>
    public string[] Ground { get; set; } = ["Default"];

    /// <summary>Names of the layers that are in the way.</summary>
    public string[] Obstacles { get; set; } = [];

    /// <summary>Names of the layers whose surface is swum on.</summary>
    public string[] Water { get; set; } = [];

    /// <summary>How deep a swimmer's feet are below the surface.</summary>
    public float Draught { get; set; } = 0.6f;

    public float WalkerRadius { get; set; } = 0.5f;
    public float StepHeight { get; set; } = 0.3f;

    /// <summary>Degrees.</summary>
    public float SteepestSlope { get; set; } = 50;

    /// <summary>The one of the loaded scenes; none in a scene without.</summary>
    public static WalkableArea? Current => PhysicsWorld.Current.Walkable;

    /// <summary>The nearest place where one can stand.</summary>
    public bool Nearest(Vector3 point, float radius, out Vector3 place)
    {
        Prepare();
        return m_Ground!.Nearest(point, radius, out place) != WalkableGround.c_None;
    }

    /// <summary>Whether one can go straight from one place to another on foot.</summary>
    public bool IsClear(Vector3 from, Vector3 to)
    {
        Prepare();
        int start = m_Ground!.Nearest(from, Cell, out from), goal = m_Ground.Nearest(to, Cell, out to);
        return start != WalkableGround.c_None && goal != WalkableGround.c_None && m_Ground.IsClear(start, from, goal, to);
    }

    /// <summary>Whether there is a way at all between two places. Both may lie a little beside the ground.</summary>
    public bool AreJoined(Vector3 a, Vector3 b, float radius)
    {
        Prepare();
        int start = m_Ground!.Nearest(a, radius, out _), goal = m_Ground.Nearest(b, radius, out _);
        return start != WalkableGround.c_None && goal != WalkableGround.c_None && m_Ground.AreJoined(start, goal);
    }

    /// <summary>Searches when its turn comes, usually in the next step. Both ends may lie up to 3 beside the ground.</summary>
    public void Search(GroundPath path, Vector3 from, Vector3 to)
    {
        (path.From, path.To) = (from, to);
        if (path.State == EPathState.Searching) return;
        path.State = EPathState.Searching;
        m_Waiting.Enqueue(path);
    }

    /// <summary>Searches within this call. For the few who cannot wait.</summary>
    public bool SearchNow(GroundPath path, Vector3 from, Vector3 to)
    {
        Prepare();
        (path.From, path.To) = (from, to);
        m_Search!.Run(path);
        return path.State == EPathState.Found;
    }

    /// <summary>Looks at the ground again, after it was changed.</summary>
    public void Bake()
    {
        m_Baker = new(this, PhysicsWorld.Current);
        (m_Ground, m_Finished) = (null, null);
        Prepare();
    }

    protected override void OnEnabled() => PhysicsWorld.Current.Walkable = this;

    protected override void OnStart() => m_Baker ??= new(this, PhysicsWorld.Current);

    protected override void OnUpdate()
    {
        if (m_Ground != null || m_Baker == null) return;
        if (m_Finished is { IsCompleted: true }) Prepare();
        else if (!m_Baker.IsDone) m_Baker.Look(c_CellsAFrame);
        else m_Finished ??= Task.Run(m_Baker.Finish);
    }

    protected override void OnDisabled()
    {
        if (ReferenceEquals(Current, this)) PhysicsWorld.Current.Walkable = null;
        // Nobody works on them here any more; once they have failed, another area may be asked for them.
        while (m_Waiting.TryDequeue(out var path))
            if (path.State == EPathState.Searching) path.State = EPathState.Failed;
    }

    protected override void OnFixedUpdate()
    {
        for (int i = 0; i < c_SearchesAStep && m_Waiting.TryDequeue(out var path); i++)
        {
            Prepare();
            if (path.State == EPathState.Searching) m_Search!.Run(path);
        }
    }

    /// <summary>Whoever asks cannot wait.</summary>
    void Prepare()
    {
        if (m_Ground != null) return;
        m_Baker ??= new(this, PhysicsWorld.Current);
        m_Baker.Look(int.MaxValue);
        m_Ground = m_Finished?.Result ?? m_Baker.Finish();
        m_Search = new PathSearch(m_Ground);
        (m_Baker, m_Finished) = (null, null);
    }
}
