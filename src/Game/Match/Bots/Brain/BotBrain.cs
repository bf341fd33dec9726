using System.Numerics;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Arena;
using PawBrawl.Match.Bots.Maps;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Skills.Pickups;

namespace PawBrawl.Match.Bots.Brain;

/// <summary>What a bot makes of what it knows. Missions ask it where to go and what to take.</summary>
public sealed class BotBrain : TQObject
{
    /// <summary>Parts of its view range within which it feels who holds the land.</summary>
    const float c_AreaFactor = 1.5f;

    readonly PBBotBlackboard m_Blackboard;
    readonly BotMissionBrain m_MissionBrain;
    readonly BotMiscBrain m_MiscBrain;

    public BotBrain(VoduzBotBaseApp bot)
    {
        m_Blackboard = bot.BotBlackboard;
        CrystalBrain = AddExistingTQComponent(new BotCrystalBrain(m_Blackboard.VoduzNetworker));
        m_MissionBrain = AddExistingTQComponent(new BotMissionBrain(bot));
        AddExistingTQComponent(new BotEventBrain(m_Blackboard));
        m_MiscBrain = AddExistingTQComponent(new BotMiscBrain(m_Blackboard));
    }

    public BotCrystalBrain CrystalBrain { get; }

    public CrystalBaseNetworker? FindCrystalToMine() => CrystalBrain.FindCrystalToMine();
    public EBotMissionState DetermineNextMission() => m_MissionBrain.DetermineNextMission();
    public bool FindPositionToFlee(out Vector3 position) => m_MiscBrain.FindPositionToFlee(out position);
    public bool FindPositionToPatrol(out Vector3 position) => BotMiscBrain.SelectSafeSpawnner(m_Blackboard.VoduzNetworker.Object.Position, out position);

    /// <param name="isOmniscient">Also what it does not see.</param>
    /// <param name="goInvestigate">Anything else, where there is none of that kind.</param>
    public ItemNetworker? FindBestItem(EPickup itemType, bool isOmniscient, bool goInvestigate) => m_MiscBrain.FindBestItem(itemType, isOmniscient, goInvestigate);

    /// <summary>The largest first; single ones only where many lie.</summary>
    public ItemNetworker? FindBestCrystalItem(bool isOmniscient) =>
        FindBestItem(EPickup.Crystal50, isOmniscient, false).Live() ?? FindBestItem(EPickup.Crystal10, isOmniscient, false).Live()
        ?? (m_Blackboard.Count(EPickup.Crystal) > BotBalancingHelper.c_MinCrystalsPickUpForCluster ? FindBestItem(EPickup.Crystal, isOmniscient, false) : null);

    /// <summary>Above 0 where its own team is the stronger one.</summary>
    public float EstimateRegionAroundBot() =>
        InfluenceMapManager.SumRegion(m_Blackboard.VoduzNetworker.Object.Position, c_AreaFactor * m_Blackboard.BotViewRange, m_Blackboard.Team);
}
