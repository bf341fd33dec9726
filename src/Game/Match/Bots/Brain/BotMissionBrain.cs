using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Bots.Missions;

namespace PawBrawl.Match.Bots.Brain;

/// <summary>Chooses what a bot does next: the mission that looks best, and a patrol when none looks good.</summary>
public sealed class BotMissionBrain(VoduzBotBaseApp bot) : TQObject
{
    /// <summary>How much more or less than others it likes a mission: one mines, the next looks for trouble.</summary>
    const float c_Leaning = 0.06f;

    readonly Dictionary<EBotMissionState, float> m_Leanings = [];

    public EBotMissionState DetermineNextMission()
    {
        var missions = bot.BotBlackboard.Missions;
        BotMissionState? best = null;
        float bestScore = BotBalancingHelper.c_MissionTresholdSelection;
        for (int i = 0; i < missions.Count; i++)
        {
            bool isPossible = missions[i].CanMissionBeSelected();
            missions[i].Evaluation = isPossible ? missions[i].Evaluate() + ApplyStubbornnessOnCurrentMission(missions[i]) + LeaningTo(missions[i]) : 0;
            if (isPossible && missions[i].Evaluation > bestScore) (best, bestScore) = (missions[i], missions[i].Evaluation);
        }
        bot.BotBlackboard.OnMissionsRevaluated?.Invoke();
        return best?.MissionStateEnum ?? EBotMissionState.Patrol;
    }

    /// <summary>The tutorial's bot has none: it does as it is told.</summary>
    float LeaningTo(BotMissionState mission)
    {
        if (bot is not VoduzBotApp) return 0;
        if (!m_Leanings.TryGetValue(mission.MissionStateEnum, out float leaning)) m_Leanings.Add(mission.MissionStateEnum, leaning = Lehmer.Range(-c_Leaning, c_Leaning));
        return leaning;
    }

    /// <summary>Nobody changes his mind for a trifle.</summary>
    float ApplyStubbornnessOnCurrentMission(BotMissionState mission) =>
        mission.MissionStateEnum == bot.BotBlackboard.BotMission ? BotDifficultyHelper.GetStubbornness(bot) : 0;
}
