using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Engine.Physics;
using PawBrawl.Framework.Extensions;
using PawBrawl.Framework.Maths;
using PawBrawl.Match.Arena;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Summoning;
using PawBrawl.Match.Units;

namespace PawBrawl.Benchmarks.Bots;

/// <summary>
/// Somebody who has just learnt to move, mine and strike: he goes from deposit to deposit, stops to look around, is slow with his
/// button, strikes back at who stands next to him, and remembers now and then that he can call a buddy.
/// </summary>
sealed class Beginner(VoduzNetworker avatar)
{
    const float c_There = 0.6f, c_Reach = 1.8f, c_Bothers = 3.5f, c_LongestHesitation = 1.1f, c_LongestLook = 1.5f;
    const double c_LooksAhead = 1, c_BuddyEvery = 20;

    readonly GroundPath m_Path = new();
    CrystalBaseNetworker? m_Deposit;
    Vector3 m_Goal;
    double m_StrikeAt, m_GoAt, m_SearchedAt, m_BuddyAt = double.MaxValue;
    int m_Corner;

    /// <param name="time">Seconds.</param>
    public void Act(double time)
    {
        var controller = avatar.VoduzController!;
        controller.MoveInput = Vector2.Zero;
        if (avatar.Killed) return;
        if (m_BuddyAt > time + c_BuddyEvery) m_BuddyAt = time + c_BuddyEvery;
        if (time >= m_BuddyAt && avatar.BuddyInvokers.FirstOrDefault(static buddy => buddy.Value.CurrentState?.StateEnum == EBuddyInvokerUIState.Invocation) is { Value: { } invoker, Key: var unit })
        {
            m_BuddyAt = double.MaxValue;
            controller.BuddyInvokerInput(unit, invoker.Buddy, EBuddyInvokerInput.Invocation, avatar.Object.Position);
        }
        var rival = VoduzNetworker.Players.Where(other => other != avatar && !other.Killed && !other.IsInvisible && Distance(other) < c_Bothers).MinBy(Distance);
        if (rival == null && m_Deposit.Live() is not { IsCrystalDespawned: false })
        {
            m_Deposit = CrystalBaseNetworker.Instances.Where(static crystal => !crystal.IsCrystalDespawned).MinBy(Distance);
            m_GoAt = time + Lehmer.Range(0, c_LongestLook);
        }
        EntityNetworker? target = rival != null ? rival : m_Deposit;
        if (target == null || rival == null && time < m_GoAt) return;
        bool isReady = avatar.CooldownController!.IsReady(EVoduzActionInput.Attack);
        if (Distance(target) > c_Reach) controller.MoveInput = WayTo(target.Object.Position, time);
        else if (isReady && time >= m_StrikeAt)
        {
            controller.VoduzAction(EButtonInput.Main, EVoduzActionInput.Attack);
            m_StrikeAt = time + avatar.WeaponInHandRate + Lehmer.Range(0, c_LongestHesitation);
        }
    }

    float Distance(EntityNetworker other) => Vector2.Distance(other.Object.Position.XZ(), avatar.Object.Position.XZ());

    Vector2 WayTo(Vector3 goal, double time)
    {
        var at = avatar.Object.Position;
        if (Vector3.Distance(goal, m_Goal) > c_There || time - m_SearchedAt > c_LooksAhead)
        {
            (m_Goal, m_Corner, m_SearchedAt) = (goal, 0, time);
            WalkableArea.Current.Live()?.SearchNow(m_Path, at, goal);
        }
        while (m_Corner < m_Path.Corners.Count - 1 && Vector2.Distance(at.XZ(), m_Path.Corners[m_Corner].XZ()) < c_There) m_Corner++;
        return ((m_Corner < m_Path.Corners.Count ? m_Path.Corners[m_Corner] : goal) - at).XZ().NormalizedSafe();
    }
}
