/*
 * Launches the ultimate once the action is ready and BotSituationHelper does not call it wasted,
 * setting the shared cooldown just before.
 */
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Bots.Actions;

public sealed class BotUltimateActionState(VoduzBotBaseApp bot) : VoduzActionBaseActionState(bot, EBotAction.Ultimate)
{
    const float c_Cooldown = 0.5f;

    protected override void Act()
    {
        if (!IsActionReady || BotSituationHelper.IsUltimateWasted(VoduzBotApp)) return;
        Blackboard.ActionCooldown = c_Cooldown;
        VoduzBotNetworker.BotTryLaunchUltimate(BotSituationHelper.IsTargetOnUltimate(VoduzBotApp));
    }
}
