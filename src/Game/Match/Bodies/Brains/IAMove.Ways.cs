using System.Numerics;
using PawBrawl.App.Timing;
using PawBrawl.Engine.Physics;
using PawBrawl.Match.Walking;

namespace PawBrawl.Match.Bodies.Brains;

public sealed partial class IAMove
{
    /// <summary>Searches a second.</summary>
    const float c_PathfinderRate = 0.5f;
    const float c_BeyondCorner = 10, c_AtCorner = 0.3f, c_FarFromCorner = 3, c_PastCorner = 0.2f, c_OtherPlace = 4;
    const float c_StuckDetectionDistance = 1, c_UnStuckDelay = 1, c_UnStuckDistanceForBump = 5, c_UnStuckDistanceForTeleport = 30, c_TeleportNear = 25;
    const int c_NoPath = -1;

    readonly GroundPath m_NavMeshPath = new();
    readonly TimeLimiter m_PathfinderLimiter = new(c_PathfinderRate);
    int m_PathfindingProgress = c_NoPath;
    bool m_IsSearching, m_HasFailed, m_CanTeleport = true;
    Vector3 m_OriginPath, m_WayTo, m_LastBuddyStuckPos;
    float m_CurrentStuckDuration;

    bool IsOnPath => m_PathfindingProgress >= 0;
    bool IsStuck => m_CurrentStuckDuration > c_UnStuckDelay;

    public void DisableTeleportation() => m_CanTeleport = false;

    /// <summary>Moves it onto the ground at a place.</summary>
    public void Teleport(Vector3 location)
    {
        if (m_CanTeleport && Cast.Down(location.Up(20), 50, AWMask.Invoker, out var hit)) m_RigidBody.Position = hit.Point.Up(0.2f);
    }

    /// <summary>The target itself while nothing is in between, else the next corner of the way round.</summary>
    Vector3 WayPoint(Vector3 to)
    {
        var from = m_RigidBody.Position;
        float distance = Vector3.Distance(from, to);
        if (distance < 0.5f) return to;
        if (!IsFree(from, to, distance)) return NextPathPoint(from, to);
        m_PathfindingProgress = c_NoPath;
        m_IsSearching = m_HasFailed = false;
        return to;
    }

    /// <summary>Who cannot hop, or has hopped in vain, also goes round what is low, and round edges that his shoulder would catch.</summary>
    bool IsFree(Vector3 from, Vector3 to, float distance) => (Steer != null || IsStuck) && WalkableArea.Current is { } area && area != null
        ? area.IsClear(from, to)
        : !Cast.Ray(from.Up(1), to - from, distance, AWMask.PathFinderObstacle | AWMask.NotAutoJumpable, out _);

    Vector3 NextPathPoint(Vector3 from, Vector3 to)
    {
        SearchWay(from, to);
        if (!IsOnPath) return to;
        var corners = m_NavMeshPath.Corners;
        while (m_PathfindingProgress < corners.Count && IsReached(from, corners[m_PathfindingProgress])) m_OriginPath = corners[m_PathfindingProgress++];
        if (m_PathfindingProgress >= corners.Count)
        {
            m_PathfindingProgress = c_NoPath;
            return to;
        }
        var corner = corners[m_PathfindingProgress];
        var way = (corner - from).NormalizedSafe();
        return corner + (way != Vector3.Zero ? way : m_Navigator.GetBody().Forward) * c_BeyondCorner;
    }

    /// <summary>The search takes its turn with those of others; the old way holds until then.</summary>
    void SearchWay(Vector3 from, Vector3 to)
    {
        if (WalkableArea.Current is not { } area || area == null) return;
        if (m_IsSearching)
        {
            if (m_NavMeshPath.State == EPathState.Searching) return;
            m_IsSearching = false;
            bool hadFailed = m_HasFailed;
            m_HasFailed = m_NavMeshPath.State != EPathState.Found;
            if (m_HasFailed && !hadFailed && m_NavMeshPath.IsCutOff) TQLog.Warning("Invalid path found. Did you excepted to find one ? Consider checking 'from' and 'to' variable.");
            m_PathfindingProgress = m_HasFailed ? c_NoPath : 0;
            m_OriginPath = from;
        }
        // The way to another place is of no use.
        if (Vector3.Distance(to, m_WayTo) < c_OtherPlace && !m_PathfinderLimiter.CanProcess() && (IsOnPath || m_HasFailed)) return;
        area.Search(m_NavMeshPath, from, m_WayTo = to);
        m_IsSearching = true;
    }

    /// <summary>Close to the corner, or beside or past it as seen along the way there.</summary>
    bool IsReached(Vector3 body, Vector3 corner)
    {
        var way = (corner - body).XZ();
        float distance = way.Length();
        if (distance < c_AtCorner) return true;
        return distance <= c_FarFromCorner && Vector2.Dot(way / distance, (corner - m_OriginPath).XZ().NormalizedSafe()) < c_PastCorner;
    }

    /// <summary>Somebody who comes no further hops, or is put near a target that is far away. Who has but a stick cannot.</summary>
    void HopFree(Vector3 to)
    {
        if (IsOnPath || Steer != null) return;
        var position = m_RigidBody.Position;
        if (!m_IsMoving || Vector3.Distance(position, m_LastBuddyStuckPos) > c_StuckDetectionDistance)
        {
            m_LastBuddyStuckPos = position;
            m_CurrentStuckDuration = 0;
            return;
        }
        m_CurrentStuckDuration += m_DeltaTime;
        if (!IsStuck) return;
        float distance = Vector3.Distance(position, to);
        if (distance > c_UnStuckDistanceForTeleport) Teleport(to + (position - to).NoY().NormalizedSafe() * c_TeleportNear);
        if (distance < c_UnStuckDistanceForBump) m_RigidBody.AddVelocity(Vector3.UnitY);
    }
}
