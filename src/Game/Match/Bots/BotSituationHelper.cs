using System.Numerics;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Arena;
using PawBrawl.Match.Bots.Brain;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Bots;

/// <summary>
/// Sees in what situation a bot is, and which of its buddies, or whether its ultimate, is good in it. The sheet BotSituation
/// rates them; the gentler the bot, the more it asks of them.
/// </summary>
public static class BotSituationHelper
{
    /// <summary>Seconds that the best bot waits for a group, and the share of life that is worth an ultimate.</summary>
    const float c_Patience = 15, c_NearlyDown = 0.4f, c_StillPressed = 2;

    static readonly List<FriendlyID> s_Suited = [];
    static readonly FriendlyID?[] s_Team = new FriendlyID?[3];

    /// <summary>What to do now beside the mission; None for nothing.</summary>
    public static EBotParallelAction ChooseParalleAction(VoduzBotApp bot) =>
        !BotDifficultyHelper.CanLaunchParallelAction(bot) ? EBotParallelAction.None
        : IsInAttackSituation(bot) || IsInOpponentAroundCrystalSituation(bot) ? EBotParallelAction.Attack
        : IsInHealSituation(bot) ? EBotParallelAction.Health
        : IsInMoveInWaterSituation(bot) ? EBotParallelAction.WaterMove
        : IsInHideSituation(bot) ? EBotParallelAction.Hide
        : IsInCollectPickUpCrystalsSituation(bot.BotBlackboard) ? EBotParallelAction.PickUpCrystals
        : IsInRefillBuddiesSituation(bot) ? EBotParallelAction.RefillBuddies
        : EBotParallelAction.VoduzAction;

    /// <summary>A buddy that is good now, and where to call it.</summary>
    public static bool SpawnBuddieInSituation(VoduzBotApp bot, out EUnitType unit, out Vector3 target)
    {
        (unit, target) = (EUnitType.None, default);
        for (int i = 0; i < s_Team.Length; i++) s_Team[i] = FriendlyID.Get(bot.Buddies.Get(EUnitType.Buddy1 + i)?.Buddy.IDBuddy);
        BotSituationRSD.GetBuddiesForSituation(bot.BotBlackboard.BotParallelAction, ComputeThresholdSituation(bot), s_Team, s_Suited);
        if (s_Suited.Count == 0) return false;
        unit = EUnitType.Buddy1 + Array.IndexOf(s_Team, s_Suited[Lehmer.Range(0, s_Suited.Count)]);
        target = (bot.BotBlackboard.BotTarget.Live() ?? bot.BotBlackboard.VoduzNetworker).Object.Position;
        BotDifficultyHelper.ApplyDifficultyOnBuddySpawnPosition(bot, ref target);
        return true;
    }

    /// <summary>Whether its ultimate is good now, and where.</summary>
    public static bool UseUltimateInSituation(VoduzBotApp bot, out Vector3 target)
    {
        var avatar = bot.BotBlackboard.VoduzNetworker;
        target = avatar.Object.Position;
        if (avatar.UltimateCharge < avatar.UltimateChargeCost || avatar.Ultimate.Length == 0) return false;
        // One that heals or protects is right in the middle of a fight, and wasted after it.
        if (IsInHealSituation(bot) && IsSuited(bot, EBotParallelAction.Health)) return World.Clock.SinceSceneLoad < bot.BotBlackboard.HitAt + c_StillPressed;
        if (!IsSuited(bot, bot.BotBlackboard.BotParallelAction)) return false;
        target = IsTargetOnUltimate(bot) ?? avatar.Object.Position;
        return SkillSystemManager.GetSSSpell(avatar.Ultimate) is { } ultimate && Vector3.Distance(target, avatar.Object.Position) <= ultimate.UltimateUI.DragAndDropRange
            && (bot.BotBlackboard.BotParallelAction != EBotParallelAction.Attack || IsWorthUltimate(bot.BotBlackboard, target));
    }

    /// <summary>Nobody is there, or it only heals and there is nothing to heal.</summary>
    public static bool IsUltimateWasted(VoduzBotBaseApp bot) => bot.BotBlackboard.OpponentPlayersInSight.Count == 0
        || bot.BotBlackboard.VoduzNetworker is var avatar && avatar.Life >= avatar.LifeMax && IsSuited(bot, EBotParallelAction.Health) && !IsSuited(bot, EBotParallelAction.Attack);

    static bool IsSuited(VoduzBotBaseApp bot, EBotParallelAction situation) =>
        BotSituationRSD.GetUltimatesForSituation(situation, ComputeThresholdSituation(bot), bot.BotBlackboard.VoduzNetworker.Ultimate, s_Suited).Count > 0;

    /// <summary>
    /// It is saved for a group, or for who is nearly down. Nobody waits for ever, and the gentler a bot, the sooner it lets go.
    /// One that reaches nobody but its own avatar is always right.
    /// </summary>
    static bool IsWorthUltimate(PBBotBlackboard blackboard, Vector3 target)
    {
        if (blackboard.UltimateRange == 0) return true;
        int reached = 0;
        bool anyWeak = false;
        foreach (var entity in blackboard.OpponentPlayersInSight)
        {
            if (entity.Live() is not VoduzNetworker opponent || Vector3.Distance(opponent.Object.Position, target) > blackboard.UltimateRange) continue;
            reached++;
            anyWeak |= opponent.GetLifeFillAmount() < c_NearlyDown;
        }
        return reached > 1 || reached > 0 && (anyWeak || World.Clock.SinceSceneLoad - blackboard.UltimateReadySince > c_Patience * blackboard.BotDifficulty);
    }

    /// <summary>Where to aim its ultimate; none for one that is used on the spot.</summary>
    public static Vector3? IsTargetOnUltimate(VoduzBotBaseApp bot)
    {
        switch (bot.BotBlackboard.VoduzNetworker.Ultimate)
        {
            case nameof(EUltimate.MeateorCreator): return GetUltimateTarget(bot);
            case nameof(EUltimate.Aegis) or nameof(EUltimate.TotemOfBlessing) or nameof(EUltimate.CounterStrike) or nameof(EUltimate.SecondWind): return null;
            case var other:
                TQLog.Error("Ultimate of bot has not targetting method. ultimate: " + other);
                return null;
        }
    }

    static bool IsInAttackSituation(VoduzBotApp bot) => bot.BotBlackboard.BotMission == EBotMissionState.Attack;
    static bool IsInHealSituation(VoduzBotApp bot) => bot.BotBlackboard.VoduzNetworker is var avatar && avatar.Life <= avatar.LifeMax / 2;
    static bool IsInMoveInWaterSituation(VoduzBotApp bot) => bot.BotBlackboard.VoduzNetworker.Navigator is { IsSwimming: true };
    static bool IsInHideSituation(VoduzBotApp bot) => bot.BotBlackboard.BotMission == EBotMissionState.Flee;
    static bool IsInRefillBuddiesSituation(VoduzBotApp bot) => bot.Buddies.Count(EBuddyInvokerUIState.Invocation) + bot.Buddies.Count(EBuddyInvokerUIState.Recall) > 1;

    static bool IsInCollectPickUpCrystalsSituation(PBBotBlackboard blackboard) =>
        blackboard.Count(EPickup.Crystal) + blackboard.Count(EPickup.Crystal10) + blackboard.Count(EPickup.Crystal50) > BotBalancingHelper.c_MinCrystalsPickUpForCluster;

    /// <summary>Somebody fights for the deposit that it is mining.</summary>
    static bool IsInOpponentAroundCrystalSituation(VoduzBotApp bot)
    {
        var opponents = bot.BotBlackboard.OpponentPlayersInSight;
        if (opponents.Count == 0 || bot.BotBlackboard.VoduzNetworker.AutoAttackTarget is not CrystalBaseNetworker crystal) return false;
        for (int i = 0; i < opponents.Count; i++)
            if (opponents[i] != null && Vector3.Distance(opponents[i].Object.Position, crystal.Object.Position) <= bot.BotBlackboard.UltimateRange) return true;
        return false;
    }

    static int ComputeThresholdSituation(VoduzBotBaseApp bot) => (int)((1 - bot.BotBlackboard.BotDifficulty + BotBalancingHelper.c_DifficultyDelta) * BotSituationRSD.GreatestUtilityIndex);

    static Vector3 GetUltimateTarget(VoduzBotBaseApp bot)
    {
        var (blackboard, position) = (bot.BotBlackboard, bot.BotBlackboard.VoduzNetworker.Object.Position);
        if (blackboard.BotTarget is { } target) return target.Object.Position;
        return SkillSystemManager.GetSSSpell(blackboard.VoduzNetworker.Ultimate).Live()?.UltimateUI is { Mode: EUltimateUI.DragAndDrop } aim
            && blackboard.GoToTarget is { } place && Vector3.Distance(place, position) < aim.DragAndDropRange + 1 ? place : position;
    }
}
