using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Match.Fighters;

/// <summary>Adds up what a unit did in a match. On the host, where it all happens.</summary>
public sealed partial class PerformanceTracker(UnitNetworker unit, EPawBrawlMap map)
{
    readonly UnitNetworker m_Unit = unit;
    readonly PerformanceTrackerRSD? m_Conf = PerformanceTrackerRSD.GetConf(map, getDefaultIfNotExist: true);
    readonly Dictionary<EPTStat, float> m_Stats = [];
    readonly List<(EPTStat Stat, float Period, Action Action)> m_EveryXAction = [];
    readonly List<(EPTStat Stat, float Value, Action Action)> m_ReachedAction = [];

    /// <summary>Seconds of the fight.</summary>
    float m_Present, m_Away;

    public IReadOnlyDictionary<EPTStat, float> Stats => m_Stats;

    /// <summary>False for a player who has neither struck anybody nor got a single crystal, or was away for more than half of the fight.</summary>
    public bool HasFought => (Get(EPTStat.DamageDealt) > 0 || Get(EPTStat.CrystalsGainedFromAllSources) > 0) && m_Away <= m_Present;

    public float Get(EPTStat stat) => m_Stats.GetValueOrDefault(stat);

    /// <param name="reportToVoduzMaster">It counts for the unit's avatar too.</param>
    public void Add(EPTStat stat, float value, bool reportToVoduzMaster)
    {
        float was = Get(stat), now = m_Stats[stat] = was + value;
        foreach (var (_, period, action) in m_EveryXAction.FindAll(a => a.Stat == stat))
            for (float n = MathF.Floor(was / period); n < MathF.Floor(now / period); n++) action();
        var reached = m_ReachedAction.FindAll(a => a.Stat == stat && a.Value < now);
        m_ReachedAction.RemoveAll(reached.Contains);
        foreach (var (_, _, action) in reached) action();
        if (reportToVoduzMaster && m_Unit.VoduzMaster is { } master && master != m_Unit) master.PerformanceTracker?.Add(stat, value, reportToVoduzMaster: false);
    }

    /// <param name="isAway">The avatar's player has done nothing for a while.</param>
    public void AddAttendance(float seconds, bool isAway)
    {
        if (isAway) m_Away += seconds;
        else m_Present += seconds;
    }

    /// <summary>Each time that the sum passes a multiple of the period.</summary>
    public void AddActionEveryX(EPTStat stat, float period, Action action)
    {
        if (period > 0) m_EveryXAction.Add((stat, period, action));
        else TQLog.Error("period must be greater than 0");
    }

    /// <summary>Once, when the sum is above the value. Waits for its first user.</summary>
    public void AddActionOnReachValue(EPTStat stat, float reachedValue, Action action) => m_ReachedAction.Add((stat, reachedValue, action));

    public override string ToString() => "PERFORMANCE TRACKER:" + string.Concat(m_Stats.Select(static stat => string.Create(System.Globalization.CultureInfo.InvariantCulture, $"\n[{stat.Key}] {stat.Value}")));
}
