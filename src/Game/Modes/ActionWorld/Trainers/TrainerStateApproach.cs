namespace PawBrawl.Modes.ActionWorld.Trainers;

/// <summary>Walks up to the player, who waits. Over what is in the way he calls; from far away he lets him go.</summary>
public sealed class TrainerStateApproach(Trainer trainer) : TrainerState(trainer, ETrainerState.Approach)
{
    const float c_Tolerance = 1, c_Patience = 3, c_Calls = 2.9f;

    public override void Enter()
    {
        base.Enter();
        Voduz.Live()?.Navigator.SetFreezMode(true);
    }

    public override void Exit()
    {
        base.Exit();
        Voduz.Live()?.Navigator.SetFreezMode(false);
        m_Trainer.IA.Move.Stop(true);
        m_Trainer.Navigator.StopMoving(stopVelocity: true, turnKinematic: false);
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        if (Voduz is { } voduz) m_Trainer.IA.Move.FollowP0(voduz.Object, c_Tolerance);
        if (!IsVoduzFree) ChangeState(ETrainerState.Observe);
        else if (IsTargetInRadius(c_ProposalBattleDistance)) ChangeState(ETrainerState.ProposalBattle);
        else if (StateTime > c_Patience) ChangeState(IsTargetInRadius(c_Calls) ? ETrainerState.ProposalBattle : ETrainerState.Default);
    }
}
