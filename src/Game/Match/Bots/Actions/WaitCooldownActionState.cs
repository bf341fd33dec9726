using System.Numerics;

namespace PawBrawl.Match.Bots.Actions;

/// <summary>Until the action before can be done again. Who dawdles at a deposit strolls about it meanwhile.</summary>
public sealed class WaitCooldownActionState(VoduzBotBaseApp bot) : WaitBaseActionState(bot, EBotAction.WaitCooldown)
{
    /// <summary>From the deposit's middle.</summary>
    const float c_Apart = 2.4f;

    protected override float WaitingTime => Blackboard.ActionCooldown;

    public override void Update()
    {
        base.Update();
        if (!IsOver() && Dawdles && Blackboard.GoToTarget is { } deposit) Stroll(deposit, c_Apart);
    }

    public override void Exit()
    {
        base.Exit();
        if (Dawdles) VoduzBotApp.Push(Vector2.Zero);
    }
}
