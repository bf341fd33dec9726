/*
 * Shows the stun animation and a swirl at the head from Enter until Exit, which ends the effect
 * through the key that Enter stored.
 */
using PawBrawl.FX.Manager;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Fighters.States;

/// <summary>Sees stars and does nothing.</summary>
public sealed class StunState(SpecialStateMachine stateMachine) : BaseSpecialState(EFighterSpecialState.Stun, stateMachine)
{
    FxKey m_FxKey;

    public override void Enter()
    {
        base.Enter();
        Fighter.Animation.SetBool("Stun", true);
        m_FxKey = ShowOnFighter(ENetworkVFX.StunSwirl, ECharacterAnchor.Head);
    }

    public override void Exit()
    {
        base.Exit();
        // The flag is cleared only while the fighter is still in the network pipeline.
        if (Fighter.InNetworkPipeline) Fighter.Animation.SetBool("Stun", false);
        EndEffect(m_FxKey);
    }
}
