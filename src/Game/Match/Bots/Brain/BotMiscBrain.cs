using System.Numerics;
using PawBrawl.Engine.Physics;
using PawBrawl.Match.Arena;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Skills.Pickups;
using PawBrawl.Match.Stage;

namespace PawBrawl.Match.Bots.Brain;

/// <summary>Finds places to flee to and things to collect.</summary>
public sealed class BotMiscBrain(PBBotBlackboard blackboard) : TQObject
{
    const int c_ComputeFleePositionTryCount = 5;
    const float c_MaxYAxeDelta = 5, c_OntoGround = 2, c_TooFar = 700, c_TooHigh = 50;

    /// <summary>A bush hides only from those who are not close to it.</summary>
    const float c_BushInReach = 14, c_BushIsFound = 7;

    /// <summary>For who stands with his back to the shore, or between enemies.</summary>
    const float c_WorthTheWay = 8;
    const int c_WaysOut = 12;

    ItemNetworker? m_Investigated;

    Vector3 Position => blackboard.VoduzNetworker.Object.Position;

    /// <summary>Into a bush that no enemy is near, or away from all enemies in sight, past them where that is barred, or else to a safe place.</summary>
    public bool FindPositionToFlee(out Vector3 position) =>
        FindBush(out position)
        || ComputeFleeDirection(out var direction) && GetValidFleePosition(direction, out position) && Math.Abs(position.Y - Position.Y) < c_MaxYAxeDelta
            && Vector3.Distance(position, Position) >= c_WorthTheWay
        || FindWayOut(out position)
        || SelectSafeSpawnner(Position, out position);

    /// <summary>One of the places where avatars come back, away from enemies.</summary>
    public static bool SelectSafeSpawnner(Vector3 from, out Vector3 position)
    {
        position = ArenaSpawner.GetBestRespawn(out _);
        if (position != Vector3.Zero && Vector3.Distance(position, from) < c_TooFar && position.Y < c_TooHigh) return true;
        position = Vector3.Zero;
        return false;
    }

    public ItemNetworker? FindBestItem(EPickup itemType, bool isOmniscient, bool goInvestigate)
    {
        if (itemType == EPickup.None) return null;
        var nearest = isOmniscient ? Nearest(EntityNetworker.Instances, itemType) : Nearest(blackboard.ItemInSight.GetValueOrDefault(itemType), itemType);
        return nearest.Live() ?? (goInvestigate ? Any() : null);
    }

    ItemNetworker? Nearest<T>(List<T>? among, EPickup itemType) where T : EntityNetworker
    {
        ItemNetworker? nearest = null;
        float least = float.MaxValue;
        for (int i = 0; i < among?.Count; i++)
        {
            if (among[i] is not ItemNetworker { InNetworkPipeline: true } item || item.Item != itemType) continue;
            float distance = Vector3.DistanceSquared(item.Object.Position, Position);
            if (distance <= least) (nearest, least) = (item, distance);
        }
        return nearest;
    }

    /// <summary>The same as long as it lies there, or the bot would run to and fro.</summary>
    ItemNetworker? Any()
    {
        if (m_Investigated is { InNetworkPipeline: true } && m_Investigated != null) return m_Investigated;
        m_Investigated = null;
        int count = 0;
        foreach (var entity in EntityNetworker.Instances)
            if (entity is ItemNetworker { InNetworkPipeline: true } item && Lehmer.Range(0, ++count) == 0) m_Investigated = item;
        return m_Investigated;
    }

    /// <summary>The nearer an enemy, the harder he pushes.</summary>
    bool ComputeFleeDirection(out Vector3 direction)
    {
        direction = Vector3.Zero;
        var opponents = blackboard.OpponentsInSight;
        for (int i = 0; i < opponents.Count; i++)
        {
            if (opponents[i] == null) continue;
            var away = Position - opponents[i].Object.Position;
            direction += away.NormalizedSafe() * (blackboard.BotViewRange - away.Length());
        }
        direction *= 2;
        return direction.LengthSquared() >= 1e-10f;
    }

    /// <summary>The nearest that it reaches before anybody else.</summary>
    bool FindBush(out Vector3 position)
    {
        position = Vector3.Zero;
        float nearest = c_BushInReach;
        for (int i = 0; i < InvisibilityHider.Instances.Count; i++)
        {
            var bush = InvisibilityHider.Instances[i].Object.Position;
            float way = Vector3.Distance(bush, Position);
            if (way >= nearest || ToNearestOpponent(bush) <= Math.Max(way, c_BushIsFound)) continue;
            // The bot stops a little before its goal, so the goal lies behind the bush.
            (position, nearest) = (bush + (bush - Position).NoY().NormalizedSafe() * Math.Min(way, BotBalancingHelper.c_MaxDistProximity), way);
        }
        return nearest < c_BushInReach;
    }

    /// <summary>Of all straight ways that are free, the one that ends farthest from the nearest enemy.</summary>
    bool FindWayOut(out Vector3 position)
    {
        position = Vector3.Zero;
        if (WalkableArea.Current is not { } area || area == null) return false;
        float best = 0;
        for (int i = 0; i < c_WaysOut; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / c_WaysOut);
            var place = Position + new Vector3(cos, 0, sin) * 1.5f * c_WorthTheWay;
            float distance = ToNearestOpponent(place);
            if (distance > best && area.IsClear(Position, place)) (position, best) = (place, distance);
        }
        return best > 0;
    }

    float ToNearestOpponent(Vector3 place)
    {
        float nearest = float.MaxValue;
        for (int i = 0; i < blackboard.OpponentsInSight.Count; i++)
            if (blackboard.OpponentsInSight[i].Live() is { } opponent) nearest = Math.Min(nearest, Vector3.Distance(opponent.Object.Position, place));
        return nearest;
    }

    bool GetValidFleePosition(Vector3 direction, out Vector3 position)
    {
        position = Vector3.Zero;
        if (WalkableArea.Current is not { } area || area == null) return false;
        for (int i = 1; i <= c_ComputeFleePositionTryCount; i++)
            if (area.Nearest(Position + direction * i, c_OntoGround, out position)) return true;
        return false;
    }
}
