using System.Numerics;
using PawBrawl.Engine.Physics;
using PawBrawl.Match.Arena;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Networked;
using PawBrawl.Match.Skills.Selectors;

namespace PawBrawl.Match.Bots.Brain;

/// <summary>Finds places to flee to and things to collect.</summary>
public sealed class BotMiscBrain(PBBotBlackboard blackboard) : TQObject
{
    const int c_ComputeFleePositionTryCount = 5;
    const float c_MaxYAxeDelta = 5, c_OntoGround = 2, c_TooFar = 700, c_TooHigh = 50;

    ItemNetworker? m_Investigated;

    Vector3 Position => blackboard.VoduzNetworker.Object.Position;

    /// <summary>Away from all enemies in sight, or to a safe place where that is barred.</summary>
    public bool FindPositionToFlee(out Vector3 position) =>
        ComputeFleeDirection(out var direction) && GetValidFleePosition(direction, out position) && Math.Abs(position.Y - Position.Y) < c_MaxYAxeDelta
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
        return nearest.Live() ?? (goInvestigate ? AnyOther(itemType) : null);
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
    ItemNetworker? AnyOther(EPickup than)
    {
        if (m_Investigated is { InNetworkPipeline: true } && m_Investigated != null) return m_Investigated;
        m_Investigated = null;
        int count = 0;
        foreach (var entity in EntityNetworker.Instances)
            if (entity is ItemNetworker { InNetworkPipeline: true } item && item.Item != than && Lehmer.Range(0, ++count) == 0) m_Investigated = item;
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

    bool GetValidFleePosition(Vector3 direction, out Vector3 position)
    {
        position = Vector3.Zero;
        if (WalkableArea.Current is not { } area || area == null) return false;
        for (int i = 1; i <= c_ComputeFleePositionTryCount; i++)
            if (area.Nearest(Position + direction * i, c_OntoGround, out position)) return true;
        return false;
    }
}
