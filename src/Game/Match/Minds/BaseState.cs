using System.Numerics;
using PawBrawl.Match.Bodies.Brains;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Minds;

/// <summary>One of the orders that a buddy carries out.</summary>
public abstract class BaseState(EBrainStateArenaSubState reference, BuddyFightingState fightingState) : FSMState(reference)
{
    /// <summary>It makes way for a master who comes so near: to the side, and ahead while he runs.</summary>
    const float c_Side = 1.2f, c_Ahead = 3, c_Behind = 0.6f, c_Runs = 1, c_Beside = 2.2f, c_Back = 0.8f;

    protected readonly BuddyFightingState m_FightingState = fightingState;

    protected BuddyNetworker Buddy => m_FightingState.BuddyNetworker;
    protected IA IA => m_FightingState.Brain.IA;

    public override void Exit()
    {
        base.Exit();
        IA.Move.Stop(false);
        IA.LookAt.Stop();
    }

    /// <summary>A place beside its master, while it stands where he is or goes.</summary>
    protected Vector3? FindWayAside()
    {
        var master = m_FightingState.VoduzMaster;
        if (!master.InNetworkPipeline || master.Killed) return null;
        Vector2 ahead = master.Object.Forward.XZ().NormalizedSafe(), side = new(-ahead.Y, ahead.X), way = (Buddy.Object.Position - master.Object.Position).XZ();
        float along = Vector2.Dot(way, ahead), beside = Vector2.Dot(way, side);
        if (Math.Abs(beside) > c_Side || along < -c_Behind || along > (master.Velocity.XZ().Length() > c_Runs ? c_Ahead : c_Side)) return null;
        return master.Object.Position + ((beside < 0 ? -side : side) * c_Beside - ahead * c_Back).ToVector3XZ();
    }
}

/// <summary>The match stands still.</summary>
public sealed class DoNothingState(BuddyFightingState fightingState) : BaseState(EBrainStateArenaSubState.DoNothing, fightingState);
