using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Bots.Missions;

namespace PawBrawl.Match.Bots.Brain;

/// <summary>Chooses what a bot does next: the mission that looks best, and a patrol when none looks good.</summary>
public sealed class BotMissionBrain(VoduzBotBaseApp bot) : TQObject
{
    public EBotMissionState DetermineNextMission()
    {
        var missions = bot.BotBlackboard.Missions;
        BotMissionState? best = null;
        float bestScore = BotBalancingHelper.c_MissionTresholdSelection;
        for (int i = 0; i < missions.Count; i++)
        {
            bool isPossible = missions[i].CanMissionBeSelected();
            missions[i].Evaluation = isPossible ? missions[i].Evaluate() + StubbornnessFor(missions[i]) : 0;
            if (isPossible && missions[i].Evaluation > bestScore) (best, bestScore) = (missions[i], missions[i].Evaluation);
        }
        bot.BotBlackboard.OnMissionsRevaluated?.Invoke();
        return best?.MissionStateEnum ?? EBotMissionState.Patrol;
    }

    /// <summary>Nobody changes his mind for a trifle.</summary>
    float StubbornnessFor(BotMissionState mission) =>
        mission.MissionStateEnum == bot.BotBlackboard.BotMission ? BotDifficultyHelper.GetStubbornness(bot) : 0;
}
