using System.Numerics;
using PawBrawl.Framework.Extensions;
using PawBrawl.Framework.Maths;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Summoning;
using PawBrawl.Match.Units;

namespace PawBrawl.Benchmarks.Bots;

/// <summary>
/// An average player in a duel: goes near enough, strikes a moment after he can, steps aside in between, and calls a buddy
/// every few seconds. He uses what a player has.
/// </summary>
sealed class ScriptedPlayer(VoduzNetworker avatar, VoduzNetworker enemy)
{
    const float c_Reach = 0.85f, c_LongestHesitation = 0.8f, c_FirstBuddy = 2.5f, c_BuddyEvery = 9, c_ChangesSide = 0.9f;

    double m_StrikeAt, m_BuddyAt = c_FirstBuddy, m_TurnAt;
    float m_Side = 1;

    /// <param name="time">Seconds since the duel began.</param>
    public void Act(double time)
    {
        var controller = avatar.VoduzController!;
        var way = (enemy.Object.Position - avatar.Object.Position).XZ();
        float distance = way.Length(), reach = avatar.GetSSAttack()!.Range * c_Reach;
        bool isReady = avatar.CooldownController!.IsReady(EVoduzActionInput.Attack);
        if (time > m_TurnAt) (m_TurnAt, m_Side) = (time + c_ChangesSide, Lehmer.Range(0, 2) * 2 - 1);
        var aside = new Vector2(-way.Y, way.X).NormalizedSafe() * m_Side;
        controller.MoveInput = distance > reach ? way / distance : isReady ? Vector2.Zero : aside;
        if (!isReady) m_StrikeAt = time + Lehmer.Range(0, c_LongestHesitation);
        else if (distance <= reach && time >= m_StrikeAt) controller.VoduzAction(EButtonInput.Main, EVoduzActionInput.Attack);
        if (time > m_BuddyAt) CallBuddy(time);
    }

    void CallBuddy(double time)
    {
        m_BuddyAt = time + c_BuddyEvery;
        foreach (var (unit, invoker) in avatar.BuddyInvokers)
        {
            if (invoker.CurrentState?.StateEnum != EBuddyInvokerUIState.Invocation) continue;
            avatar.VoduzController!.BuddyInvokerInput(unit, invoker.Buddy, EBuddyInvokerInput.Invocation, enemy.Object.Position);
            return;
        }
    }
}
