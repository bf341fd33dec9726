using System.Numerics;
using PawBrawl.App.Timing;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Bots.Maps;

/// <summary>Holds a map for each team that has bots and brings them up to date in turn, at most one in a frame.</summary>
public sealed class InfluenceMapManager : TQBehaviour
{
    /// <summary>Times a second for each map.</summary>
    const int c_IMUpdateRate = 20;
    const float c_Momentum = 0.8f, c_InfluenceAutoDecrease = 0.01f;

    readonly Dictionary<EPawBrawlTeam, InfluenceMap> m_InfluenceMaps = [];
    readonly Queue<InfluenceMap> m_UpdaterIMap = [];
    readonly TimeLimiter m_IMUpdateTimeLimiter;
    int m_Width = -1, m_Height = -1;

    public InfluenceMapManager() => m_IMUpdateTimeLimiter = new TimeLimiter(UpdateNextMap, 0);

    /// <summary>None outside of a match.</summary>
    public static InfluenceMapManager? Instance { get; private set; }

    public IReadOnlyDictionary<EPawBrawlTeam, InfluenceMap> InfluenceMaps => m_InfluenceMaps;

    public static bool SetInfluenceMapsDimension(int width, int height)
    {
        bool isRight = width > 0 && height > 0;
        if (Instance.Live() is not { } manager) TQLog.Error("InfluenceMapManager.SetInfluenceMapsDimension() failed -> s_Instance == null. Is the prefab PBAIManage, in scene, had an InfluenceMapManager component ?");
        else if (!isRight) TQLog.Error("Wrong dimensions passed in SetInfluenceMapsDimension(). Must be > 0.");
        else (manager.m_Width, manager.m_Height) = (width, height);
        return isRight && Instance != null;
    }

    /// <summary>How strongly a team holds a circle; 0 for a team without a map.</summary>
    public static float SumRegion(Vector3 position, float radius, EPawBrawlTeam team) =>
        Instance.Live()?.m_InfluenceMaps.GetValueOrDefault(team)?.SumAllInfluenceInCirle(position, radius) ?? 0;

    /// <summary>The same for all teams.</summary>
    public static InfluenceMapData LoadMapData(EPawBrawlTeam team) => new(c_Momentum, team, c_InfluenceAutoDecrease);

    public void CreateInfluenceMap(EPawBrawlTeam team)
    {
        if (team == EPawBrawlTeam.None || m_InfluenceMaps.ContainsKey(team)) return;
        if (m_Width < 1 || m_Height < 1)
        {
            TQLog.Error("InfluenceMapManager.CreateInfluenceMap() failed -> Wrong dimension. Have you called the SetInfluenceMapsDimension() method?");
            return;
        }
        var map = ComponentContainer.AddTQComponent<InfluenceMap>();
        map.SetupInfluenceMap(LoadMapData(team));
        map.CreateMap(m_Width, m_Height);
        m_InfluenceMaps.Add(team, map);
        m_UpdaterIMap.Enqueue(map);
        m_IMUpdateTimeLimiter.Rate += c_IMUpdateRate;
    }

    /// <summary>Also called by who measures what it costs.</summary>
    public void UpdateNextMap()
    {
        if (UnitNetworker.Units.Count == 0 || !m_UpdaterIMap.TryDequeue(out var map)) return;
        map.UpdateInfluenceMapTeam(UnitNetworker.Units);
        m_UpdaterIMap.Enqueue(map);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (Instance != null) Object.Destroy();
        else Instance = this;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        m_IMUpdateTimeLimiter.TryAction();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (ReferenceEquals(Instance, this)) Instance = null;
    }
}
