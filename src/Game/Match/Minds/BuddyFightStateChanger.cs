using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Fighters.Zones;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Minds;

/// <summary>
/// A buddy's own mind: hears who stands around it, who hits it or its master and whom he fights, as far as its class cares, and
/// makes an order of it. Guards, hunters, diggers and companions differ only in their row of the design sheet.
/// </summary>
public sealed class BuddyFightStateChanger : TQObject
{
    const float c_MasterTargetStays = 2, c_LooksAgain = 0.5f;

    static readonly EBrainArenaTarget[] s_Order = [EBrainArenaTarget.MasterAttacker, EBrainArenaTarget.Attacker, EBrainArenaTarget.MasterTarget, EBrainArenaTarget.Zone];

    readonly BuddyFightingState m_FightingState;
    readonly TargetSelector m_TargetAdvisor;
    readonly ZoneFilterTeam m_TeamFilter = new();
    readonly PawBrawlClassRSD m_Class;
    ZoneDetector? m_ZoneDetector;
    EntityNetworker? m_Ordered;
    float m_LookedAgo;
    bool m_IsDestroyed;

    public BuddyFightStateChanger(BuddyFightingState fightingState)
    {
        m_FightingState = fightingState;
        m_Class = fightingState.BuddyData.BuddyClass ?? new PawBrawlClassRSD();
        m_TargetAdvisor = new TargetSelector(s_Order, Buddy.GetLifeTime, Buddy);
        m_TargetAdvisor.OnTargetChange += RefreshState;
        BuildZone();
        Listen();
        Buddy.OnDespawn += Destroy;
    }

    /// <summary>What to do, and to whom.</summary>
    public event Action<EBrainStateArenaSubState, EntityNetworker?>? OnNewOrder;

    /// <summary>What it watches; its middle is where the buddy belongs. None once it is knocked out.</summary>
    public ZoneDetector? InfluenceZone => m_ZoneDetector.Live();

    BuddyNetworker Buddy => m_FightingState.BuddyNetworker;
    VoduzNetworker Master => m_FightingState.VoduzMaster;

    static EBrainStateArenaSubState GetStateToRun(EntityNetworker? target) => target.Live()?.PBType switch
    {
        EPBType.Crystal => EBrainStateArenaSubState.Harvest,
        EPBType.Avatar or EPBType.Buddy or EPBType.UnitSpecial => EBrainStateArenaSubState.Attack,
        _ => EBrainStateArenaSubState.Idle,
    };

    /// <summary>Targets fall, vanish and come nearer than others without telling.</summary>
    public override void Update()
    {
        base.Update();
        if (m_IsDestroyed) return;
        m_TargetAdvisor.UpdateAgro();
        if ((m_LookedAgo += World.Clock.Delta) < c_LooksAgain && (m_Ordered == null || m_TargetAdvisor.IsTargetAvailable(m_Ordered))) return;
        m_LookedAgo = 0;
        LookAround();
    }

    public void RecalculateTarget() => RefreshState();

    /// <summary>It is knocked out or gone, and hears nothing any more.</summary>
    public void Destroy()
    {
        if (m_IsDestroyed) return;
        m_IsDestroyed = true;
        if (m_ZoneDetector != null) m_ZoneDetector.Object.Destroy();
        Buddy.OnDespawn -= Destroy;
        Buddy.OnTeamChanged -= m_TeamFilter.SetTeam;
        Buddy.OnDamaged -= OnDamaged;
        Master.OnTargetChange -= OnMasterTargetChange;
        Master.OnKilled -= ResetMasterTarget;
        Master.OnDamaged -= OnMasterDamaged;
    }

    void BuildZone()
    {
        m_ZoneDetector = PawBrawlRessourcesHelper.LoadDetector<SceneObject>("BuddyZoneDetector").Live()?.Copy(Buddy.Object.Position, Quaternion.Identity).Get<ZoneDetector>();
        if (m_ZoneDetector == null) return;
        m_ZoneDetector.Range = m_FightingState.BuddyData.BuddyStats?.InfluenceZoneRadius ?? 0;
        m_TeamFilter.SetFilter(Buddy.Team, blackList: true, acceptTeamNone: true);
        Buddy.OnTeamChanged += m_TeamFilter.SetTeam;
        var types = new ZoneFilterType();
        types.SetFilter(m_Class.GetTargetPriority());
        m_ZoneDetector.AddFilter(m_TeamFilter);
        m_ZoneDetector.AddFilter(types);
        m_ZoneDetector.OnDetectionEnter += _ => LookAround();
        m_ZoneDetector.OnDetectionExit += _ => LookAround();
        if (m_Class.FollowMaster) m_ZoneDetector.SetFollow(Master);
    }

    void Listen()
    {
        if (m_Class.CounterAttack) Buddy.OnDamaged += OnDamaged;
        if (m_Class.DefendMaster) Master.OnDamaged += OnMasterDamaged;
        if (!m_Class.Fidelity) return;
        Master.OnTargetChange += OnMasterTargetChange;
        Master.OnKilled += ResetMasterTarget;
        OnMasterTargetChange(Master.AutoAttackTarget);
    }

    void RefreshState()
    {
        if (m_IsDestroyed || Buddy.Killed || m_FightingState.IsRecalling) return;
        m_Ordered = m_TargetAdvisor.GetPriorTarget();
        OnNewOrder?.Invoke(GetStateToRun(m_Ordered), m_Ordered);
    }

    void LookAround()
    {
        if (!m_IsDestroyed && !Buddy.Killed) m_TargetAdvisor.SetTarget(GetNearest(), EBrainArenaTarget.Zone);
    }

    EntityNetworker? GetNearest()
    {
        if (InfluenceZone is not { } zone) return null;
        EntityNetworker? nearest = null;
        float least = float.MaxValue;
        for (int i = 0; i < zone.InsideTargets.Count; i++)
        {
            var entity = zone.InsideTargets[i];
            if (!m_TargetAdvisor.IsTargetAvailable(entity)) continue;
            float distance = Vector3.DistanceSquared(entity.Object.Position, Buddy.Object.Position);
            if (distance < least) (nearest, least) = (entity, distance);
        }
        return nearest;
    }

    void OnMasterTargetChange(EntityNetworker? target)
    {
        if (!Buddy.Killed) m_TargetAdvisor.SetTarget(target, EBrainArenaTarget.MasterTarget);
    }

    /// <summary>It finishes what he began.</summary>
    void ResetMasterTarget() => CoroutineManager.Delay(c_MasterTargetStays, () => OnMasterTargetChange(null), Buddy.BuddyManager);

    void OnDamaged(int damage, UnitNetworker? attacker, EDamageSource source) => FightBack(attacker, EBrainArenaTarget.Attacker);
    void OnMasterDamaged(int damage, UnitNetworker? attacker, EDamageSource source) => FightBack(attacker, EBrainArenaTarget.MasterAttacker);

    void FightBack(UnitNetworker? attacker, EBrainArenaTarget source)
    {
        if (attacker == null || attacker == Buddy || attacker.Team == Buddy.Team || Buddy.Killed || m_Class.Wise && TargetWillKillMe(attacker)) return;
        m_TargetAdvisor.SetTarget(attacker, source, agressive: true);
    }

    /// <summary>Avatars always would.</summary>
    bool TargetWillKillMe(UnitNetworker attacker)
    {
        if (attacker is not BuddyNetworker other) return true;
        float its = Strength(other.BuddyStats), mine = Strength(Buddy.BuddyStats);
        return its != 0 && (mine == 0 || Buddy.Life / its < attacker.Life / mine);
    }

    /// <summary>Damage a second.</summary>
    static float Strength(BuddyStatsRSD? stats) => stats != null ? stats.Damage / stats.FireRate : 0;
}
