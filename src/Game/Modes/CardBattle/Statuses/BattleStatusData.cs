using PawBrawl.Data.Sheets.Battle;

namespace PawBrawl.Modes.CardBattle.Statuses;

/// <summary>A fighter's lasting effects, one of each kind at most.</summary>
public sealed class BattleStatusData
{
    readonly Dictionary<EStatusType, BaseStatusData> m_StatusTypeToStatus = [];
    readonly List<BaseStatusData> m_StatusToUpdate = [], m_StatusToRemove = [];

    public event Action<BaseStatusData>? OnApplyStatus, OnDissipatedStatus;

    /// <summary>One of a kind that is there already is dropped; the first goes on as it was.</summary>
    public void AddStatus(BaseStatusData? status)
    {
        if (status == null || !m_StatusTypeToStatus.TryAdd(status.Type, status)) return;
        m_StatusToUpdate.Add(status);
        OnApplyStatus?.Invoke(status);
        status.OnDissipated += OnDissipated;
    }

    public bool isStatusTypeActive(EStatusType type) => m_StatusTypeToStatus.ContainsKey(type);

    public void Update(float dt)
    {
        for (int i = 0; i < m_StatusToUpdate.Count; i++) m_StatusToUpdate[i].Update(dt);
        RemoveStatus();
    }

    void OnDissipated(BaseStatusData status)
    {
        OnDissipatedStatus?.Invoke(status);
        if (m_StatusTypeToStatus.Remove(status.Type)) m_StatusToRemove.Add(status);
        status.OnDissipated -= OnDissipated;
    }

    void RemoveStatus()
    {
        foreach (var status in m_StatusToRemove) m_StatusToUpdate.Remove(status);
        m_StatusToRemove.Clear();
    }
}
