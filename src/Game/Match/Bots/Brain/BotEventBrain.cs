using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Skills.Pickups;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Bots.Brain;

/// <summary>A bot's senses: writes down who and what is in sight, and tells of what happens to its avatar.</summary>
public sealed class BotEventBrain : TQObject
{
    readonly PBBotBlackboard m_Blackboard;
    readonly VoduzNetworker m_Avatar;
    readonly BotZoneDetector? m_ZoneDetector;

    public BotEventBrain(PBBotBlackboard blackboard)
    {
        (m_Blackboard, m_Avatar) = (blackboard, blackboard.VoduzNetworker);
        m_ZoneDetector = PawBrawlRessourcesHelper.LoadDetector<SceneObject>(nameof(BotZoneDetector)).Live()?.Copy(m_Avatar.Object, keepName: true).Get<BotZoneDetector>();
        m_Blackboard.BotViewRange = BotBalancingHelper.c_InfluenceZoneRange;
        if (m_ZoneDetector.IsValid(nameof(BotZoneDetector)))
        {
            m_ZoneDetector!.SetPlayerVisibility(m_Avatar);
            m_ZoneDetector.OnDetectionEnter += EventDetectEnter;
            m_ZoneDetector.OnDetectionExit += EventDetectExit;
        }
        m_Avatar.OnBeingTargeted += EventBeingTargeted;
        m_Avatar.OnLifeChanged += EventBotLifeChanged;
        m_Avatar.OnDamaged += EventBeingDamaged;
        m_Avatar.OnRespawn += EventBotRespawn;
    }

    public override void Shutdown()
    {
        base.Shutdown();
        m_Avatar.OnBeingTargeted -= EventBeingTargeted;
        m_Avatar.OnLifeChanged -= EventBotLifeChanged;
        m_Avatar.OnDamaged -= EventBeingDamaged;
        m_Avatar.OnRespawn -= EventBotRespawn;
    }

    /// <summary>Notices which of those in sight its weapon reaches. Who has gone out of sight counts as near until he is seen elsewhere.</summary>
    public override void Update()
    {
        base.Update();
        if (m_Avatar.UltimateCharge < m_Avatar.UltimateChargeCost) m_Blackboard.UltimateReadySince = World.Clock.SinceSceneLoad;
        if (m_Avatar.GetSSAttack() is not { } attack) return;
        var inSight = m_Blackboard.OpponentPlayersInSight;
        var near = m_Blackboard.VoduzInProximity;
        for (int i = 0; i < inSight.Count; i++)
        {
            if (inSight[i].Live() is not { } opponent) continue;
            bool isNear = Vector3.Distance(opponent.Object.Position, m_Avatar.Object.Position) <= attack.Range;
            if (isNear == near.Contains(opponent)) continue;
            if (isNear)
            {
                near.Add(opponent);
                m_Blackboard.OnVoduzOpponentEnterProximity?.Invoke(opponent);
            }
            else
            {
                near.Remove(opponent);
                m_Blackboard.OnVoduzOpponentExitProximity?.Invoke();
            }
        }
    }

    void EventDetectEnter(EntityNetworker entity) => ProcessNetworkerEvent(entity, isEnter: true);
    void EventDetectExit(EntityNetworker entity) => ProcessNetworkerEvent(entity, isEnter: false);

    /// <summary>The lists come first: whoever is told that the last enemy has gone finds none in them.</summary>
    void ProcessNetworkerEvent(EntityNetworker entity, bool isEnter)
    {
        FillSightLists();
        if (entity == null) return;
        var team = TryAccessTeamMember(entity);
        if (team == EPawBrawlTeam.None) return;
        (entity.PBType switch
        {
            EPBType.Item => isEnter ? m_Blackboard.OnItemEnterSight : m_Blackboard.OnItemExitSight,
            EPBType.Avatar when team == m_Blackboard.Team => isEnter ? m_Blackboard.OnVoduzAllyEnterSight : m_Blackboard.OnVoduzAllyExitSight,
            EPBType.Avatar => isEnter ? m_Blackboard.OnVoduzOpponentEnterSight : m_Blackboard.OnVoduzOpponentExitSight,
            EPBType.Buddy when team == m_Blackboard.Team => isEnter ? m_Blackboard.OnBuddyAllyEnterSight : m_Blackboard.OnBuddyAllyExitSight,
            EPBType.Buddy => isEnter ? m_Blackboard.OnBuddyOpponentEnterSight : m_Blackboard.OnBuddyOpponentExitSight,
            _ => null,
        })?.Invoke();
    }

    void FillSightLists()
    {
        m_Blackboard.AlliesInSight.Clear();
        m_Blackboard.OpponentsInSight.Clear();
        m_Blackboard.OpponentPlayersInSight.Clear();
        m_Blackboard.OpponentsBuddiesInSight.Clear();
        foreach (var items in m_Blackboard.ItemInSight.Values) items.Clear();
        var inside = m_ZoneDetector!.InsideTargets;
        for (int i = 0; i < inside.Count; i++)
        {
            if (inside[i] is not { IsLateSpawned: true, InNetworkPipeline: true } entity || entity == null || entity == m_Avatar) continue;
            if (entity.Team == EPawBrawlTeam.Neutral) DetectItem(entity);
            else if (entity.Team == m_Blackboard.Team) m_Blackboard.AlliesInSight.Add(entity);
            else if (entity.Team != EPawBrawlTeam.None) DetectOpponent(entity);
        }
    }

    void DetectOpponent(EntityNetworker entity)
    {
        m_Blackboard.OpponentsInSight.Add(entity);
        if (entity.PBType == EPBType.Avatar) m_Blackboard.OpponentPlayersInSight.Add(entity);
        else if (entity.PBType == EPBType.Buddy) m_Blackboard.OpponentsBuddiesInSight.Add(entity);
    }

    void DetectItem(EntityNetworker entity)
    {
        if (entity is not ItemNetworker item) return;
        if (!m_Blackboard.ItemInSight.TryGetValue(item.Item, out var items)) m_Blackboard.ItemInSight.Add(item.Item, items = []);
        items.Add(item);
    }

    /// <summary>Who is just leaving or coming may not be able to say; then a buddy is its master's.</summary>
    static EPawBrawlTeam TryAccessTeamMember(EntityNetworker entity) => entity switch
    {
        { InNetworkPipeline: true } => entity.Team,
        BuddyNetworker { VoduzMaster: { InNetworkPipeline: true } master } => master.Team,
        ItemNetworker => EPawBrawlTeam.Neutral,
        _ => EPawBrawlTeam.None,
    };

    void EventBotLifeChanged(float old, float now)
    {
        if (m_Avatar.LifeMax != 0 && now / m_Avatar.LifeMax < BotBalancingHelper.c_LowLifeLimit) m_Blackboard.OnLowLife?.Invoke();
    }

    void EventBeingDamaged(int damage, UnitNetworker? attacker, EDamageSource source)
    {
        m_Blackboard.HitAt = World.Clock.SinceSceneLoad;
        m_Blackboard.OnBeingDamage?.Invoke();
    }

    void EventBeingTargeted(UnitNetworker attacker)
    {
        if (attacker.PBType == EPBType.Buddy) m_Blackboard.OnBeingTargetted?.Invoke();
    }

    void EventBotRespawn() => m_Blackboard.OnRespawn?.Invoke();
}
