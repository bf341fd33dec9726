using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Minds;

/// <summary>
/// Keeps one target from each source and hands out the first that can still be fought. Who is a target because he struck stays
/// one for some seconds after his last blow, and nobody else takes his place meanwhile.
/// </summary>
/// <param name="order">The most important source first.</param>
/// <param name="getTime">Seconds.</param>
/// <param name="owner">For whom: it cannot fight whom it does not see.</param>
public sealed class TargetSelector(EBrainArenaTarget[] order, Func<double> getTime, UnitNetworker owner)
{
    const double c_AgroDuration = 5;

    readonly Dictionary<EBrainArenaTarget, EntityNetworker> m_Targets = [];
    readonly Dictionary<EBrainArenaTarget, double> m_AgroTimes = [];
    readonly List<EBrainArenaTarget> m_ResetTable = new(order.Length);

    /// <summary>After every word about a target, also if it stays the same.</summary>
    public event Action? OnTargetChange;

    public EntityNetworker? GetTarget(EBrainArenaTarget source) => m_Targets.GetValueOrDefault(source);

    /// <param name="agressive">He struck.</param>
    public void SetTarget(EntityNetworker? target, EBrainArenaTarget source, bool agressive = false)
    {
        if (agressive)
        {
            SetAgressiveTarget(target, source);
            return;
        }
        if (target != null) m_Targets[source] = target;
        else m_Targets.Remove(source);
        OnTargetChange?.Invoke();
    }

    public void SetAgressiveTarget(EntityNetworker? target, EBrainArenaTarget source)
    {
        if (!m_AgroTimes.ContainsKey(source))
        {
            m_AgroTimes[source] = getTime();
            SetTarget(target, source);
        }
        else if (GetTarget(source) == target) m_AgroTimes[source] = getTime();
    }

    public EntityNetworker? GetPriorTarget()
    {
        foreach (var source in order)
        {
            if (!m_Targets.TryGetValue(source, out var target)) continue;
            if (IsTargetAvailable(target)) return target;
            m_Targets.Remove(source);
        }
        return null;
    }

    public bool IsTargetAvailable(EntityNetworker? target) => target != null && target.InNetworkPipeline && target.EnabledInHierarchy && target.IsActiveForGameplay && target switch
    {
        UnitNetworker unit => !unit.Killed && !unit.UnitHider.IsHiddenFrom(owner.Team),
        IDeposit deposit => deposit.Capacity > 0,
        _ => false,
    };

    /// <summary>At every step: forgets those who struck too long ago, and those who are gone.</summary>
    public void UpdateAgro()
    {
        double now = getTime();
        foreach (var source in m_AgroTimes.Keys)
            if (AgressionMustStop(now, source)) m_ResetTable.Add(source);
        foreach (var source in m_ResetTable)
        {
            m_AgroTimes.Remove(source);
            SetTarget(null, source);
        }
        m_ResetTable.Clear();
    }

    public bool AgressionMustStop(double now, EBrainArenaTarget source) => now - m_AgroTimes[source] > c_AgroDuration || !IsTargetAvailable(GetTarget(source));
}
