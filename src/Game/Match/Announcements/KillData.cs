using PawBrawl.Match.Units;

namespace PawBrawl.Match.Announcements;

/// <summary>Whom an avatar and its buddies have knocked out in quick succession.</summary>
public sealed class KillData(VoduzNetworker killer)
{
    double m_TimeStamp = World.Clock.Time;

    public event Action? OnChange;

    public VoduzNetworker Killer { get; } = killer;

    /// <summary>The oldest first.</summary>
    public IReadOnlyList<VoduzNetworker> KillList { get; private set; } = [];

    public int KillCount => KillList.Count;

    /// <summary>When the last one fell.</summary>
    public double TimeStamp => m_TimeStamp;

    internal void SetKills(IReadOnlyList<VoduzNetworker> kills)
    {
        (KillList, m_TimeStamp) = (kills, World.Clock.Time);
        OnChange?.Invoke();
    }
}
