namespace PawBrawl.Match.Bots.Actions;

/// <summary>Stays where nobody sees it; anywhere else it does not stop.</summary>
public sealed class CatchBreathActionState(VoduzBotBaseApp bot) : WaitBaseActionState(bot, EBotAction.WaitRandomTime)
{
    const float c_Seconds = 2;

    protected override float WaitingTime => VoduzBotNetworker.IsInvisible ? c_Seconds : 0;
}
