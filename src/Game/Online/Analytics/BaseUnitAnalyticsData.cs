using PawBrawl.Data.Creatures;

namespace PawBrawl.Online.Analytics;

/// <summary>What one unit did and suffered in a match. Times are seconds of the manager's clock.</summary>
public abstract class BaseUnitAnalyticsData
{
    protected EUnitType m_UnitType = EUnitType.None;
    Dictionary<EDurationType, double> m_DurationTab = [], m_DurationStartTab = [];
    Dictionary<ECountType, int> m_CountTab = [];
    protected List<string> m_WhoKilledMe = [], m_WhoIKilled = [];

    public int TotalCrystals => GetCount(ECountType.CrystalsHarvested) + GetCount(ECountType.CrystalsCollected);

    public virtual void ClearData()
    {
        (m_DurationTab, m_DurationStartTab, m_CountTab, m_WhoKilledMe, m_WhoIKilled) = ([], [], [], [], []);
        m_UnitType = EUnitType.None;
    }

    /// <summary>Adds what is known of the unit to the report of the match.</summary>
    public abstract void PackEvent(Dictionary<string, object?> report);

    /// <summary>Does nothing while a duration of that type runs.</summary>
    public void StartDuration(EDurationType type, double now) => m_DurationStartTab.TryAdd(type, now);

    /// <returns>How long it ran; 0 when it did not.</returns>
    public double EndDuration(EDurationType type, double now)
    {
        if (!m_DurationStartTab.Remove(type, out double start)) return 0;
        LogDuration(type, now - start);
        return now - start;
    }

    /// <summary>Measured elsewhere.</summary>
    public void AddDuration(EDurationType type, double seconds) => LogDuration(type, seconds);

    /// <summary>The duration does not count.</summary>
    public void AbortDuration(EDurationType type) => m_DurationStartTab.Remove(type);

    public void LogDuration(EDurationType type, double seconds) => m_DurationTab[type] = GetDuration(type) + seconds;
    public void LogCount(ECountType type, int quantity) => m_CountTab[type] = GetCount(type) + quantity;
    public int GetCount(ECountType type) => m_CountTab.GetValueOrDefault(type);
    public double GetDuration(EDurationType type) => m_DurationTab.GetValueOrDefault(type);
    public void LogKilledBy(string name) => m_WhoKilledMe.Add(name);
    public void LogKilledWho(string name) => m_WhoIKilled.Add(name);

    public void StopAllDurationNotClosed(double now)
    {
        for (var type = EDurationType.Attack; type < EDurationType.Count; type++) EndDuration(type, now);
    }
}
