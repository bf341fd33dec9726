using PawBrawl.FX.Manager;

namespace PawBrawl.Match.Fighters.SkillSystem.FighterState;

/// <summary>Sees stars and does nothing.</summary>
public sealed class StunState(SpecialStateMachine stateMachine) : BaseSpecialState(EFighterSpecialState.Stun, stateMachine)
{
    FxKey m_FxKey;

    public override void Enter()
    {
        base.Enter();
        Fighter.SetAnimationBool("Stun", true);
        m_FxKey = ShowOnFighter(ENetworkVFX.StunSwirl, ECharacterAnchor.Head);
    }

    public override void Exit()
    {
        base.Exit();
        Fighter.SetAnimationBool("Stun", false);
        EndEffect(m_FxKey);
    }
}
