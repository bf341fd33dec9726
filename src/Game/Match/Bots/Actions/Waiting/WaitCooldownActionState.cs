using System.Numerics;

namespace PawBrawl.Match.Bots.Actions;

/// <summary>Until the action before can be done again. Who dawdles at a deposit strolls about it meanwhile.</summary>
public sealed class WaitCooldownActionState(VoduzBotBaseApp bot) : WaitBaseActionState(bot, EBotAction.WaitCooldown)
{
    /// <summary>Seconds that it stands and walks in turn, how fast, and how far from the deposit's middle.</summary>
    const float c_Stands = 1.4f, c_Walks = 0.7f, c_Speed = 0.4f, c_Apart = 2.4f;

    protected override float WaitingTime => Blackboard.ActionCooldown;

    /// <summary>There and back: it stays where it mines.</summary>
    float Side => (int)(StateTime / (c_Stands + c_Walks)) % 2 == 0 ? 1 : -1;

    public override void Update()
    {
        base.Update();
        if (!IsOver() && Dawdles && Blackboard.GoToTarget is { } deposit) VoduzBotApp.Push(StateTime % (c_Stands + c_Walks) > c_Stands ? WayAround(deposit) : Vector2.Zero);
    }

    public override void Exit()
    {
        base.Exit();
        if (Dawdles) VoduzBotApp.Push(Vector2.Zero);
    }

    Vector2 WayAround(Vector3 deposit)
    {
        var way = (deposit - VoduzBotNetworker.Object.Position).XZ();
        var inwards = way.NormalizedSafe();
        return (new Vector2(-inwards.Y, inwards.X) * Side + inwards * (way.Length() - c_Apart)).NormalizedSafe() * c_Speed;
    }
}
