using PawBrawl.Data.Sheets.Match;
using PawBrawl.Tutorials.Layer;

namespace PawBrawl.Tutorials.Level.Steps;

/// <summary>The player beats so many rivals. One that fell before it was asked for counts as well.</summary>
/// <param name="retry">Where he goes on, with new ones, when he is knocked out himself.</param>
public abstract class KnockoutBotState(PBLevelFTUEManager manager, EPBLevelFTUESubState step, string name, int botToKillCount, EPBLevelFTUESubState next, EPBLevelFTUESubState retry, params EPBRestrictionType[] free)
    : FTUEActionState(manager, step, EPBObjectiveType.KnockoutBot, free)
{
    int m_KillCount;

    public override void Enter()
    {
        base.Enter();
        SetUpObjective(name, botToKillCount);
        ShowObjective();
        // Rivals that do not exist count as beaten, or the step would never end.
        int alive = BotToKill.Count(static bot => bot is { InNetworkPipeline: true, Killed: false });
        for (int missing = botToKillCount - alive; missing > 0 && !IsCleared; missing--) ABotIsKilled();
    }

    protected override void StartStep()
    {
        base.StartStep();
        m_KillCount = 0;
        foreach (var bot in BotToKill)
            if (bot != null) bot.OnKilled += ABotIsKilled;
    }

    protected override void ExitStep()
    {
        base.ExitStep();
        StopCounting();
    }

    protected override void ObjectiveReach()
    {
        if (IsCleared) return;
        base.ObjectiveReach();
        Manager.IncreaseBotSpawnerIndex();
        GoTo(next);
    }

    protected override void ResetStepOnKO()
    {
        base.ResetStepOnKO();
        StopCounting();
        PBLevelFTUEManager.Killbots(BotToKill);
        m_KillCount = 0;
        Menu.HideObjective();
    }

    protected override void ResetStepOnRespawn() => GoBackTo(retry);

    protected virtual void SendNewMission(params EBotMissionState[] missions)
    {
        foreach (var bot in BotToKill)
            if (bot != null) bot.Get<BotFTUEHandler>()?.SetNewMission(missions);
    }

    void ABotIsKilled()
    {
        if (IsCleared) return;
        UpdateObjectiveProgression($"{++m_KillCount}");
        if (m_KillCount >= botToKillCount) ObjectiveReach();
    }

    void StopCounting()
    {
        foreach (var bot in BotToKill)
            if (!ReferenceEquals(bot, null)) bot.OnKilled -= ABotIsKilled;
    }
}
