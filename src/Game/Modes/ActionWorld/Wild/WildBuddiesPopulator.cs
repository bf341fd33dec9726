using System.Numerics;

namespace PawBrawl.Modes.ActionWorld.Wild;

/// <summary>Fills a land with wild creatures, around its place.</summary>
public sealed class WildBuddiesPopulator : TQBehaviour
{
    [Setting] RandomBuddy[] m_GroundPool = [], m_WaterPool = [], m_HighPool = [];
    WildBuddySpawner[] m_Spawners = [];

    public float Radius { get; set; } = 100;
    public int Population { get; set; } = 10;

    /// <summary>How common its creatures are, up to 1; common ones forgive more slips.</summary>
    public float SpawnRate { get; set; }

    public IReadOnlyList<WildBuddySpawner> Spawners => m_Spawners;

    protected override void OnCreate()
    {
        base.OnCreate();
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
