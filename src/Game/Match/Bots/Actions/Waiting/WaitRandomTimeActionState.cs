/*
 * Draws a new wait between 0 and 2 seconds at each start, when Enter reads WaitingTime.
 */
namespace PawBrawl.Match.Bots.Actions;

/// <summary>Waits for its first user.</summary>
public sealed class WaitRandomTimeActionState(VoduzBotBaseApp bot) : WaitBaseActionState(bot, EBotAction.WaitRandomTime)
{
    const float c_Longest = 2;

    protected override float WaitingTime => Lehmer.Range(0, c_Longest);
}
