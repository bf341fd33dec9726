using System.Numerics;
using PawBrawl.Data.Creatures;

namespace PawBrawl.Modes.ActionWorld.Wild;

/// <summary>Fills a land with wild creatures, around its place. Without species of its own it has those of the one above it.</summary>
public sealed class WildBuddiesPopulator : TQBehaviour
{
    [Setting] RandomBuddy[] m_GroundPool = [], m_WaterPool = [], m_HighPool = [];
    WildBuddySpawner[] m_Spawners = [];

    public float Radius { get; set; } = 100;
    public int Population { get; set; } = 10;

    /// <summary>How common its creatures are, up to 1; common ones forgive more slips.</summary>
    public float SpawnRate { get; set; }

    public IReadOnlyList<WildBuddySpawner> Spawners => m_Spawners;

    /// <summary>How often a species is drawn, compared with the others.</summary>
    public int CountOf(EBuddy species) => m_GroundPool.Concat(m_WaterPool).Concat(m_HighPool).Where(buddy => buddy.Buddy == species).Sum(static buddy => buddy.PoolCount);

    protected override void OnCreate()
    {
        base.OnCreate();
        if (m_GroundPool.Length + m_WaterPool.Length + m_HighPool.Length == 0 && Object.Parent.Live()?.GetAbove<WildBuddiesPopulator>() is { } land)
            (m_GroundPool, m_WaterPool, m_HighPool) = (land.m_GroundPool, land.m_WaterPool, land.m_HighPool);
        m_Spawners = new WildBuddySpawner[Population];
        var center = Object.Position;
        for (int i = 0; i < m_Spawners.Length; i++)
        {
            float distance = Lehmer.FloatValue * Radius;
            var (sin, cos) = MathF.SinCos(Lehmer.FloatValue * MathF.Tau);
            var place = new SceneObject("generated_spawner", Object) { Position = new Vector3(center.X + distance * cos, 0, center.Z + distance * sin) };
            m_Spawners[i] = place.Add<WildBuddySpawner>(spawner => (spawner.SpawnAtStart, spawner.SpawnRate) = (true, SpawnRate));
            m_Spawners[i].SetBuddyPools(m_GroundPool, m_WaterPool, m_HighPool);
        }
    }
}
