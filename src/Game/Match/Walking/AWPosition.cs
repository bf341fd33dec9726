using System.Numerics;
using PawBrawl.Data.Sheets.Exploration;

namespace PawBrawl.Match.Walking;

/// <summary>
/// Places around somebody for those who follow him. They move along, are looked at again on the way, and each follower
/// takes the free one that suits him best.
/// </summary>
public sealed class AWPosition : TQBehaviour
{
    /// <summary>Units, and units a second.</summary>
    const float c_ElevationLimit = 3, c_MovesFrom = 0.5f;

    readonly List<RPosition> m_ReachablePositionTab = [];
    bool m_IsMoving;
    Vector3 m_OldPosition, m_LastRefreshedPosition;

    /// <summary>One of the places; taken until they are looked at again.</summary>
    sealed class RPosition(SceneObject transform)
    {
        public readonly SceneObject Transform = transform;
        public readonly AWPosInfo Info = new();
        public bool Free;
    }

    /// <summary>The places were looked at again; whoever had one must choose anew.</summary>
    public event Action? OnPositionsChange;

    /// <summary>Places made in a ring, beside those that hang below this object.</summary>
    public int AroundPositionCount { get; set; } = 3;
    public float AroundDistance { get; set; } = 1;

    /// <summary>They are looked at again after every so many units.</summary>
    public float RefreshDistance { get; set; } = 1;

    /// <summary>Followers keep up at <see cref="CloseFollowSpeed"/>.</summary>
    [Setting] public bool CloseFollow { get; private set; }
    public float CloseFollowSpeed { get; set; } = 10;

    /// <summary>The best free place for a character, which takes it; none where nothing suits him.</summary>
    public SceneObject? GetFreePosition(NavConfRSD navConf)
    {
        RPosition? best = null;
        foreach (var position in m_ReachablePositionTab)
            if (position.Free && position.Info.GetAffinityScore(navConf) is > 0 and var affinity && (best == null || affinity > best.Info.Affinity)) best = position;
        if (best == null) return null;
        best.Free = false;
        return best.Transform;
    }

    /// <summary>Too high or too low to belong to this group.</summary>
    public bool ElevationIsWrong(float positionY) => Math.Abs(positionY - Object.Position.Y) > c_ElevationLimit;

    public void DetectReachablePositions()
    {
        foreach (var position in m_ReachablePositionTab)
        {
            position.Info.DetectEnvironnement(position.Transform.Position);
            position.Free = (position.Info.IsGround || position.Info.IsWater || position.Info.IsAerial) && !ElevationIsWrong(position.Info.SurfaceY);
        }
        m_LastRefreshedPosition = Object.Position;
        OnPositionsChange?.Invoke();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        var centre = m_OldPosition = m_LastRefreshedPosition = Object.Position;
        foreach (var placed in Object.Descendants())
            if (placed.ActiveInHierarchy) m_ReachablePositionTab.Add(new RPosition(placed));
        for (int i = 0; i < AroundPositionCount; i++)
        {
            float angle = i * MathF.Tau / AroundPositionCount;
            var point = new SceneObject($"PositionGenerated_{i}", Object);
            point.Position = new Vector3(centre.X + AroundDistance * MathF.Cos(angle), 0, centre.Z + AroundDistance * MathF.Sin(angle));
            m_ReachablePositionTab.Add(new RPosition(point));
        }
        DetectReachablePositions();
    }

    protected override void OnFixedUpdate()
    {
        base.OnFixedUpdate();
        var position = Object.Position;
        bool moves = Vector3.Distance(position, m_OldPosition) > c_MovesFrom * World.Clock.Delta;
        m_OldPosition = position;
        if (moves != m_IsMoving || moves && Vector3.Distance(position, m_LastRefreshedPosition) > RefreshDistance) DetectReachablePositions();
        m_IsMoving = moves;
    }
}
