using System.Numerics;
using PawBrawl.Match.Fighters;

namespace PawBrawl.Modes.ActionWorld.Trainers;

/// <summary>Base of what a trainer does.</summary>
public abstract class TrainerState(Trainer trainer, ETrainerState reference) : FSMState(reference)
{
    protected const float c_ProposalBattleDistance = 1.5f;

    /// <summary>By which he turns to somebody in one frame, in radians.</summary>
    const float c_Turn = 0.2f;

    protected readonly Trainer m_Trainer = trainer;

    /// <summary>None while there is no player in the land.</summary>
    protected static VoduzManager? Voduz => VoduzManager.Player.Live();

    protected bool IsTargetInRadius(float radius) => Voduz is { } voduz && Vector3.Distance(m_Trainer.Object.Position, voduz.Object.Position) <= radius;

    protected void ChangeState(ETrainerState state) => m_Trainer.StateMachine.ChangeState(state);

    protected void LookAtVoduz()
    {
        if (Voduz is { } voduz) m_Trainer.Object.SmoothLookAt(voduz.Object.Position with { Y = m_Trainer.Object.Position.Y }, c_Turn);
    }
}
