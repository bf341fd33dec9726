using System.Numerics;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Bots.Actions;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Match.Bots.Missions;

/// <summary>Runs to a hurt friend and strikes whoever is there.</summary>
public sealed class HelpFriendAppState : BotMissionState
{
    const float c_MinThresholdDist = 10, c_Scratch = 0.2f;

    public HelpFriendAppState(VoduzBotApp bot) : base(bot, EBotMissionState.HelpFriend, new GoToProximityActionState(bot), new BotAttackActionState(bot))
    {
        Blackboard.OnLowLife += AbortMission;
        Blackboard.OnVoduzAllyExitSight += AbortMission;
    }

    public override bool CanMissionBeSelected() => GameRules.Current?.TargetMode.Mode == EArenaGameMode.TeamVersus && FindBestFriend() != null;

    /// <summary>Nobody leaves his deposit for a friend's scratch.</summary>
    public override float Evaluate() => base.Evaluate() - c_Scratch * (FindBestFriend().Live()?.GetLifeFillAmount() ?? 0);

    protected override bool InitBlackboardMembers() => GoTo(FindBestFriend());

    /// <summary>Nobody can help who lies on the ground.</summary>
    VoduzNetworker? FindBestFriend()
    {
        foreach (var ally in Blackboard.AllAllies)
            if (ally != null && ally.Life > 0 && ally.Life < ally.LifeMax && Vector3.Distance(ally.Object.Position, Avatar.Object.Position) is >= c_MinThresholdDist and <= BotBalancingHelper.c_MaxHelpingDistance) return ally;
        return null;
    }
}
