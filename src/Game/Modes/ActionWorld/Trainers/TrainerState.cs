using System.Numerics;
using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.Match.Fighters;
using PawBrawl.Modes.ActionWorld.Exploration;
using PawBrawl.Services.Screens;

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

    /// <summary>He walks about: no menu, no creature in his net, no way out of the land.</summary>
    protected static bool IsVoduzFree =>
        Voduz is { StateMachine.TopStateReference: EVoduzState.Controllable } && GameAppState.ActiveSubFsm is null or { TopState: ActionWorldPlayState }
        && GameManager.Instance is null or { GameEnd: EGameEnd.Count } && !BlackFader.IsFading;

    protected bool IsTargetInRadius(float radius) => Voduz is { } voduz && Vector3.Distance(m_Trainer.Object.Position, voduz.Object.Position) <= radius;

    protected void ChangeState(ETrainerState state) => m_Trainer.StateMachine.ChangeState(state);

    /// <summary>The talk is over, and the player can walk again.</summary>
    protected void LetGo()
    {
        m_Trainer.ShowBuddies(false);
        CloseUp.End();
        if (Voduz is not { } voduz) return;
        voduz.VoduzBuddies.Live()?.Activate();
        voduz.StartPlayerControl();
        voduz.SetCameraFocus();
    }

    protected void LookAtVoduz()
    {
        if (Voduz is { } voduz) m_Trainer.Object.SmoothLookAt(voduz.Object.Position with { Y = m_Trainer.Object.Position.Y }, c_Turn);
    }
}
