using System.Numerics;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Creatures;
using PawBrawl.Engine.Physics;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Walking;
using PawBrawl.UI.Helpers;

namespace PawBrawl.Modes.ActionWorld.Wild;

/// <summary>Puts a wild creature on the ground below or above its place: one that likes to live there.</summary>
public sealed class WildBuddySpawner : TQBehaviour
{
    const float c_Above = 100, c_HighGround = 20, c_Aside = 3, c_Seam = 0.1f, c_Before = 2.5f;
    const int c_Tries = 8;

    /// <summary>Seconds for which a place stays empty, and units from which the player cannot see who comes there.</summary>
    const float c_StaysEmpty = 40, c_OutOfSight = 18;

    RandomPool? m_PoolGround, m_PoolWater, m_PoolHigh;
    AWPosInfo? m_Environnement;
    BuddyData m_BuddyData;
    float m_EmptyFor;

    public bool SpawnAtStart { get; set; }

    /// <summary>How often its creatures are met: that decides how many slips one may make when catching them.</summary>
    public float SpawnRate { get; set; }

    /// <summary>The creature that it made last.</summary>
    public BuddyManager? Spawned { get; private set; }

    public void SetBuddyPools(RandomBuddy[] ground, RandomBuddy[] water, RandomBuddy[] high) =>
        (m_PoolGround, m_PoolWater, m_PoolHigh) = (GetRandomPoolFromRandomBuddies(ground), GetRandomPoolFromRandomBuddies(water), GetRandomPoolFromRandomBuddies(high));

    /// <summary>For developers: one in reach of the player. Around doors and where the ship lands nobody lives, so he goes on until there is room.</summary>
    public static BuddyManager? SpawnBefore(VoduzManager player, EBuddy? species = null, int? age = null)
    {
        var spawner = World.Scenes.Roots().SelectMany(static root => root.GetAll<WildBuddySpawner>()).FirstOrDefault().Live() ?? new SceneObject(nameof(WildBuddySpawner)).Add<WildBuddySpawner>();
        var way = player.Navigator.GetBody().Forward.NoY() * c_Before;
        for (int i = 0; i < c_Tries; i++, player.Object.Position += way)
        {
            spawner.Object.Position = player.Object.Position + way;
            if (spawner.SpawnBuddy(species, age) is { } buddy) return buddy;
        }
        return null;
    }

    /// <summary>None where nobody can live.</summary>
    /// <param name="species">Drawn without one.</param>
    /// <param name="age">1 to 5; drawn without one.</param>
    public BuddyManager? SpawnBuddy(EBuddy? species = null, int? age = null)
    {
        if (!AnalyseEnvironnement()) return null;
        m_BuddyData = DataManager.CreateRandomBuddy(species ?? AutoDetectBuddyToSpawn(), "", SpawnRate);
        if (age is { } years) m_BuddyData.Age = years;
        if (BuddyResourcesHelper.GenerateBuddyStarHollow(m_BuddyData.Species, m_Environnement!.Position, Object.Rotation) is not { } buddy) return null;
        (buddy.Object.Name, buddy.Wild) = ($"{m_BuddyData.Species}_{m_BuddyData.ID}", true);
        buddy.SetBuddyData(m_BuddyData);
        buddy.BuildBuddyStats();
        buddy.Object.SetParent(Object.Parent);
        buddy.Object.Add<WildBuddy>();
        return Spawned = buddy;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (SpawnAtStart)
        {
            SpawnAtStart = false;
            SpawnBuddy();
        }
        else if (Spawned is { } last && last == null) ComeBack();
    }

    /// <summary>Where somebody was caught or got away, another one comes later: no land runs empty.</summary>
    void ComeBack()
    {
        m_EmptyFor += World.Clock.Delta;
        if (m_EmptyFor < c_StaysEmpty || VoduzManager.Player.Live() is { } player && Vector3.Distance(player.Object.Position, Object.Position) < c_OutOfSight) return;
        m_EmptyFor = 0;
        SpawnBuddy();
    }

    /// <summary>Moves it onto the surface. False where that is too steep, where there is no room, or where nobody shall be.</summary>
    bool AnalyseEnvironnement()
    {
        var above = Object.Position.Up(c_Above);
        // Between two pieces of ground there may be a seam.
        if (!Cast.Down(above, 2 * c_Above, AWMask.Invoker, out var surface) && !Cast.Down(above + new Vector3(c_Seam, 0, c_Seam), 2 * c_Above, AWMask.Invoker, out surface))
        {
            TQLog.Error("Spawner can't detect the surface !", this);
            Destroy();
            return false;
        }
        // Beside what stands there already.
        if (WalkableArea.Current is { } area)
        {
            if (!area.Nearest(surface.Point, c_Aside, out var free)) return false;
            above = free.Up(c_Above);
            if (!Cast.Down(above, 2 * c_Above, AWMask.Invoker, out surface)) return false;
        }
        if (Cast.Down(above, 2 * c_Above, AWMask.NoBuddies)) return false;
        Object.Position = surface.Point;
        m_Environnement = AWPosInfo.Detect(Object.Position);
        return !m_Environnement.IsUnreachable;
    }

    EBuddy AutoDetectBuddyToSpawn()
    {
        var (pool, usual) = m_Environnement!.IsWater ? (m_PoolWater, EBuddy.Vuzizo) : m_Environnement.SurfaceY > c_HighGround ? (m_PoolHigh, EBuddy.Viveruz) : (m_PoolGround, EBuddy.Reduruza);
        return pool.Live()?.GetRandomReference(false) is EBuddy drawn ? drawn : usual;
    }

    RandomPool? GetRandomPoolFromRandomBuddies(RandomBuddy[] buddies)
    {
        if (buddies.Length == 0) return null;
        var pool = Object.Add<RandomPool>();
        foreach (var (buddy, count) in buddies) pool.AddObject(buddy, count);
        return pool;
    }
}
