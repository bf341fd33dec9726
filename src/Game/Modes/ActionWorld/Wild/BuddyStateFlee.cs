using System.Numerics;
using PawBrawl.Engine.Physics;
using PawBrawl.Match.Bodies;

namespace PawBrawl.Modes.ActionWorld.Wild;

/// <summary>Runs away from the player, as straight as the land allows.</summary>
public sealed class BuddyStateFlee(BuddyManager buddy) : BuddyState(buddy, EBuddyState.Flee)
{
    const float c_Far = 9, c_Reached = 1, c_Longest = 3, c_Turn = MathF.PI / 6;
    const int c_Ways = 9;

    Vector3 m_Goal;

    public override void Enter()
    {
        base.Enter();
        m_Goal = FindGoal();
    }

    public override void Exit()
    {
        base.Exit();
        m_BuddyManager.IA?.Move.Stop(false);
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        m_BuddyManager.IA?.Move.FollowP0(m_Goal, c_Reached / 2);
        if (StateTime > c_Longest || Vector2.Distance(m_Goal.XZ(), m_BuddyManager.Object.Position.XZ()) < c_Reached) EndState();
    }

    /// <summary>Straight away first, then ever more to either side.</summary>
    Vector3 FindGoal()
    {
        var from = m_BuddyManager.Object.Position;
        var away = Avatar is { } avatar ? (from - avatar.Position).NoY().NormalizedSafe() : Vector3.Zero;
        if (away == Vector3.Zero) away = m_BuddyManager.Object.Forward;
        for (int i = 0; i < c_Ways; i++)
        {
            float angle = (i + 1) / 2 * c_Turn * (i % 2 == 0 ? 1 : -1);
            var goal = from + Vector3.Transform(away * c_Far, Quaternion.CreateFromAxisAngle(Vector3.UnitY, angle));
            if (m_BuddyManager.Navigator.CanGoToPosition(goal) && (WalkableArea.Current is not { } area || area.IsClear(from, goal))) return goal;
        }
        return from + away;
    }
}
