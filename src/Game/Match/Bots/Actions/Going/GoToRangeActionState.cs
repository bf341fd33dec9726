namespace PawBrawl.Match.Bots.Actions;

/// <summary>Goes as near as its weapon needs.</summary>
public class GoToRangeActionState(VoduzBotBaseApp bot, EBotAction action = EBotAction.GoToRange) : GoToBaseActionState(bot, action)
{
    protected override bool HasReachTarget => Distance <= ScaledRange;
}
