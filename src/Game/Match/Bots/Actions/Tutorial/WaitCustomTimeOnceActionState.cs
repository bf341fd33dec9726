using PawBrawl.Data.Sheets.Match;

namespace PawBrawl.Match.Bots.Actions.Tutorial;

/// <summary>Lets some time pass; then the lesson no longer asks for it.</summary>
public sealed class WaitCustomTimeOnceActionState : WaitBaseActionState
{
    readonly float m_Seconds;

    public WaitCustomTimeOnceActionState(VoduzBotFTUEApp bot, float seconds) : base(bot, EBotAction.WaitCooldown)
    {
        m_Seconds = seconds;
        OnActionEnd += () => bot.AvailableMission.Remove(EBotMissionState.FTUEWaitOnce);
    }

    protected override float WaitingTime => m_Seconds;
}
