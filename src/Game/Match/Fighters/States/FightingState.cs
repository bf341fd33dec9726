namespace PawBrawl.Match.Fighters.States;

/// <summary>Free to fight, without any ideas of its own.</summary>
public class FightingState(FighterStateMachine stateMachine) : BaseFighterState(EFighterState.Fighting, stateMachine)
{
    public override void Enter()
    {
        base.Enter();
        m_StateMachine.RaiseEnterFighting();
    }
}
