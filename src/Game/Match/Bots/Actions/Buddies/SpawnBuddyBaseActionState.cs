using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Summoning;

namespace PawBrawl.Match.Bots.Actions;

/// <summary>Calls a buddy that suits the mission, near whom that is about. Whether one comes or not, the mission goes on.</summary>
public abstract class SpawnBuddyBaseActionState(VoduzBotBaseApp bot, EBotAction action) : BotActionState(bot, action)
{
    public override void Enter()
    {
        base.Enter();
        Spawn();
        TerminateAction();
    }

    protected abstract void Spawn();

    /// <summary>Any buddy of the first class of which one is ready; the last class is taken without asking.</summary>
    protected void SpawnFirstOf(params ReadOnlySpan<EBuddyClass> classes)
    {
        int chosen = 0;
        while (chosen < classes.Length - 1 && !PawBrawlHelper.IsBuddyClassPossessed(VoduzBotNetworker, classes[chosen])) chosen++;
        VoduzBotApp.Buddies.SpawnRandomBuddyWithType(classes[chosen], FindSpawnPosition());
    }

    /// <summary>At its own feet while the mission is about nobody.</summary>
    protected Vector3 FindSpawnPosition()
    {
        var position = VoduzBotNetworker.Object.Position;
        if (Blackboard.BotTarget is not { } target) return position;
        position = target.Object.Position;
        BotDifficultyHelper.ApplyDifficultyOnBuddySpawnPosition(VoduzBotApp, ref position);
        return position;
    }
}
