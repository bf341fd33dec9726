using PawBrawl.Data.Creatures;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Match.Announcements;

/// <summary>Makes knock-outs into announcements that leave each other time, on every peer by its own clock.</summary>
public sealed class KillAnnouncementManager : TQObject
{
    /// <summary>Seconds: what still joins an announcement, how long one stays when others wait and when none does, and what counts as in a row.</summary>
    const float c_FlexibleDuration = 0.1f, c_MinDuration = 2, c_MaxDuration = 5, c_MultiKillDelayMax = 8;

    readonly List<KillData> m_KillStack = [];
    readonly Dictionary<VoduzNetworker, KillData> m_MultiKillChecker = [];
    KillData? m_Current;
    double m_CurrentManaged;
    bool m_CurrentAnnounced;
    EPawBrawlTeam m_AcePending = EPawBrawlTeam.None;

    public event Action<KillData>? OnKill;

    /// <summary>All of that team lie on the ground.</summary>
    public event Action<EPawBrawlTeam>? OnAce;
    public event Action<VoduzNetworker>? OnPlayerDisconnected;

    public override void Initialize()
    {
        base.Initialize();
        InitEventsConnection();
    }

    public override void Shutdown()
    {
        base.Shutdown();
        VoduzNetworker.OnNewVoduzSpawn -= ConnectVoduz;
    }

    public override void Update()
    {
        base.Update();
        UpdateAnnouncementStack();
        UpdateMultiKillCheck();
        UpdateAceEvent();
    }

    public void ConnectVoduz(VoduzNetworker avatar)
    {
        avatar.OnKill += (victim, unit, source) => FireKill(avatar, victim, unit, source);
        avatar.OnBuddyKill += (_, victim, unit, source) => FireKill(avatar, victim, unit, source);
        avatar.OnPlayerDisconnected += () => FirePlayerDisconnected(avatar);
    }

    /// <summary>Only avatars count.</summary>
    public void FireKill(VoduzNetworker killer, VoduzNetworker? victim, EUnitType unit, EDamageSource damageSource)
    {
        if (unit != EUnitType.Avatar || victim == null) return;
        AddKill(killer, victim);
        CheckACE(victim);
    }

    public void FirePlayerDisconnected(VoduzNetworker player) => OnPlayerDisconnected?.Invoke(player);

    void InitEventsConnection()
    {
        foreach (var avatar in VoduzNetworker.Players) ConnectVoduz(avatar);
        VoduzNetworker.OnNewVoduzSpawn += ConnectVoduz;
    }

    void AddKill(VoduzNetworker killer, VoduzNetworker victim)
    {
        if (!m_MultiKillChecker.TryGetValue(killer, out var group)) m_MultiKillChecker.Add(killer, group = new KillData(killer));
        group.SetKills([.. group.KillList, victim]);
        var waiting = m_KillStack.Find(kill => kill.Killer == killer);
        if (waiting == null) m_KillStack.Add(waiting = new KillData(killer));
        waiting.SetKills(group.KillList);
    }

    void CheckACE(VoduzNetworker victim)
    {
        var mates = VoduzNetworker.Players.Where(other => other != victim && other.Team == victim.Team).ToArray();
        if (mates.Length > 0 && mates.All(static mate => mate.Killed) && ServerNetworker.GetGameMode() == EArenaGameMode.TeamVersus) m_AcePending = victim.Team;
    }

    void UpdateAnnouncementStack()
    {
        if (m_Current == null)
        {
            if (m_KillStack.Count == 0) return;
            (m_Current, m_CurrentManaged, m_CurrentAnnounced) = (m_KillStack[0], World.Clock.Time, false);
        }
        double shown = World.Clock.Time - m_CurrentManaged;
        if (!m_CurrentAnnounced)
        {
            if (shown <= c_FlexibleDuration) return;
            m_KillStack.Remove(m_Current);
            m_CurrentAnnounced = true;
            OnKill?.Invoke(m_Current);
        }
        else if (shown > (m_KillStack.Count == 0 && m_AcePending == EPawBrawlTeam.None ? c_MaxDuration : c_MinDuration)) m_Current = null;
    }

    void UpdateMultiKillCheck()
    {
        foreach (var (killer, group) in m_MultiKillChecker)
            if (World.Clock.Time - group.TimeStamp > c_MultiKillDelayMax) m_MultiKillChecker.Remove(killer);
    }

    void UpdateAceEvent()
    {
        if (m_AcePending == EPawBrawlTeam.None || m_Current != null || m_KillStack.Count > 0) return;
        var team = m_AcePending;
        m_AcePending = EPawBrawlTeam.None;
        OnAce?.Invoke(team);
    }
}
