using System.Numerics;
using PawBrawl.Match.Networked;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Flow;

/// <summary>A place of the arena where avatars begin or come back.</summary>
public sealed class ArenaSpawner : TQBehaviour
{
    const float c_EnnemyRespawnDistance = 20;

    static readonly List<ArenaSpawner> s_AllSpawn = [];

    [Setting] EArenaSpawnType m_SpawnType = EArenaSpawnType.None;
    [Setting] EPawBrawlTeam m_Team = EPawBrawlTeam.All;

    /// <summary>0 for any.</summary>
    [Setting] int m_PlayerNumber;

    /// <param name="playerNumber">Counted from 1 among all, or in the team; 0 for any.</param>
    public static List<ArenaSpawner> GetSpawns(EArenaSpawnType type, EPawBrawlTeam team, int playerNumber) => s_AllSpawn.FindAll(s =>
        (s.m_SpawnType == type || s.m_SpawnType == EArenaSpawnType.All)
        && (type == EArenaSpawnType.FreeForAll || s.m_Team == team || s.m_Team == EPawBrawlTeam.All)
        && (playerNumber < 1 || s.m_PlayerNumber < 1 || s.m_PlayerNumber == playerNumber));

    public static Vector3 GetRandomSpawn(EArenaSpawnType type, EPawBrawlTeam team, int playerNumber) => Any(GetSpawns(type, team, playerNumber));

    /// <summary>Away from everybody who fights, where there is such a place.</summary>
    public static Vector3 GetBestRespawn()
    {
        var all = GetSpawns(EArenaSpawnType.Respawn, EPawBrawlTeam.All, 0);
        var safe = all.FindAll(s => !VoduzNetworker.Players.Any(p => p.Life > 0 && Vector3.Distance(p.Object.Position, s.Object.Position) <= c_EnnemyRespawnDistance));
        return Any(safe.Count > 0 ? safe : all);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        s_AllSpawn.Add(this);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        s_AllSpawn.Remove(this);
    }

    static Vector3 Any(List<ArenaSpawner> places)
    {
        if (places.GetRandomElement() is { } place) return place.Object.Position;
        TQLog.Error("No spawn found for this gameMode ! Please add them into your scene");
        return Vector3.Zero;
    }
}
