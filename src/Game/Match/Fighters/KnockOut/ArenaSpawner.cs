using System.Numerics;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Fighters;

/// <summary>A place of the arena where avatars begin or come back.</summary>
public sealed class ArenaSpawner : TQBehaviour
{
    const float c_EnnemyRespawnDistance = 20, c_FarthestVoduz = 10_000;
    const int c_OfTeam = 100, c_OfPlayer = 10_000, c_OfPlace = 1_000_000;

    static readonly List<ArenaSpawner> s_AllSpawn = [];

    [Setting] EArenaSpawnType m_SpawnType = EArenaSpawnType.None;
    [Setting] EPawBrawlTeam m_Team = EPawBrawlTeam.All;

    /// <summary>0 for any.</summary>
    [Setting] int m_PlayerNumber;

    int m_Id = -1;

    /// <summary>Somebody is on his way back to it.</summary>
    bool m_Locked;

    /// <param name="playerNumber">Counted from 1 among all, or in the team; 0 for any.</param>
    public static List<ArenaSpawner> GetSpawns(EArenaSpawnType type, EPawBrawlTeam team, int playerNumber) => s_AllSpawn.FindAll(s => !s.m_Locked && HasGameMode(s, type, team, playerNumber));

    /// <summary>Whether avatars of that team begin or come back there, in matches of that type.</summary>
    public static bool HasGameMode(ArenaSpawner spawner, EArenaSpawnType type, EPawBrawlTeam team, int playerNumber) =>
        (spawner.m_SpawnType == type || spawner.m_SpawnType == EArenaSpawnType.All)
        && (type == EArenaSpawnType.FreeForAll || spawner.m_Team == team || spawner.m_Team == EPawBrawlTeam.All)
        && (playerNumber < 1 || spawner.m_PlayerNumber < 1 || spawner.m_PlayerNumber == playerNumber);

    public static Vector3 GetRandomSpawn(EArenaSpawnType type, EPawBrawlTeam team, int playerNumber) => Any(GetSpawns(type, team, playerNumber)).Live()?.Object.Position ?? Vector3.Zero;

    /// <summary>Away from everybody who fights, where there is such a place.</summary>
    /// <param name="spawnerId">-1 when none is free; then it is the middle.</param>
    /// <param name="lockSpawn">Nobody else gets it until it is released.</param>
    public static Vector3 GetBestRespawn(out int spawnerId, bool lockSpawn = false)
    {
        var all = GetSpawns(EArenaSpawnType.Respawn, EPawBrawlTeam.All, 0);
        var safe = GetSpawnAwayFromEnnemies(all);
        var best = Any(safe.Count > 0 ? safe : all);
        spawnerId = best != null ? best.m_Id : -1;
        if (best == null) return Vector3.Zero;
        if (lockSpawn) LockSpawner(best.m_Id);
        return best.Object.Position;
    }

    /// <summary>Of those who fight.</summary>
    public static VoduzNetworker? GetNearestVoduz(Vector3 point)
    {
        var (nearest, least) = ((VoduzNetworker?)null, c_FarthestVoduz);
        foreach (var player in VoduzNetworker.Players)
            if (player.Life > 0 && Vector3.Distance(player.Object.Position, point) is var distance && distance < least) (nearest, least) = (player, distance);
        return nearest;
    }

    public static List<ArenaSpawner> GetSpawnAwayFromEnnemies(List<ArenaSpawner> points) =>
        points.FindAll(static s => GetNearestVoduz(s.Object.Position) is not { } player || Vector3.Distance(player.Object.Position, s.Object.Position) > c_EnnemyRespawnDistance);

    /// <summary>Nobody else comes back there until it is released.</summary>
    public static void LockSpawner(int id)
    {
        if (GetSpawner(id) is { } spawner) spawner.m_Locked = true;
    }

    public static void ReleaseSpawner(int id)
    {
        if (GetSpawner(id) is { } spawner) spawner.m_Locked = false;
    }

    /// <summary>The same number names the same place on every peer.</summary>
    public static ArenaSpawner? GetSpawner(int id) => s_AllSpawn.Find(s => s.m_Id == id);

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Id = (int)m_SpawnType + (int)m_Team * c_OfTeam + m_PlayerNumber * c_OfPlayer + Object.SiblingIndex * c_OfPlace;
        s_AllSpawn.Add(this);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        s_AllSpawn.Remove(this);
    }

    static ArenaSpawner? Any(List<ArenaSpawner> places)
    {
        if (places.GetRandomElement() is { } place) return place;
        TQLog.Error("No spawn found for this gameMode ! Please add them into your scene");
        return null;
    }
}
