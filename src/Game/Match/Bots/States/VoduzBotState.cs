using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Bots.Brain;

namespace PawBrawl.Match.Bots.States;

/// <summary>Base of the three things a bot can be at. The one on top hears what happens to the match and to the avatar.</summary>
public abstract class VoduzBotState(VoduzBotBaseApp bot, EVoduzBotState state) : FSMState(state)
{
    /// <summary>Frames after a stand-by in which nothing undoes it: a mission may end in the same moment.</summary>
    const int c_StandByFrames = 2;

    EBotMissionState m_CurrentMission = EBotMissionState.None;
    int m_StandByUntil;

    protected VoduzBotBaseApp VoduzBotApp => bot;
    protected PBBotBlackboard Blackboard => bot.BotBlackboard;
    protected bool IsKnockedOut => Blackboard.VoduzNetworker.Life <= 0;

    public override void Enter()
    {
        base.Enter();
        Blackboard.BotState = state;
    }

    public void OnGameOver()
    {
        ChangeState(EVoduzBotState.StandBy);
        Blackboard.IsGameOver = true;
    }

    public void OnKnockedOut()
    {
        if (IsKnockedOut) ChangeState(EVoduzBotState.StandBy);
    }

    public void OnRespawned()
    {
        if (!Blackboard.IsGameOver) ChangeState(EVoduzBotState.PrepareMission);
    }

    /// <summary>A new mission begins without a buddy.</summary>
    public void OnMissionChanged()
    {
        if (Blackboard.BotMission == m_CurrentMission) return;
        if (BotDifficultyHelper.GetSpawnBuddyMissionDelay(bot, out float delay)) Blackboard.MissionSpawnBuddyDelay = delay;
        m_CurrentMission = Blackboard.BotMission;
    }

    public virtual void OnMissionEnd() { }

    protected void ChangeState(EVoduzBotState wanted)
    {
        if (wanted == EVoduzBotState.StandBy) m_StandByUntil = World.Clock.Frame + c_StandByFrames;
        else if (World.Clock.Frame < m_StandByUntil) return;
        bot.ChangeState(wanted);
    }
}
