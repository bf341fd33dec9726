/*
 * Leaves the walking to LedState and adds a looping effect at the head, whose key is kept from
 * Enter so that Exit can end it.
 */
using PawBrawl.FX.Manager;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Fighters.States;

/// <summary>Follows the one it adores.</summary>
public sealed class CharmState(SpecialStateMachine stateMachine) : LedState(EFighterSpecialState.Charm, stateMachine, comes: true)
{
    FxKey m_FxKey;

    public override void Enter()
    {
        base.Enter();
        m_FxKey = ShowOnFighter(ENetworkVFX.LoopCharmed, ECharacterAnchor.Head);
    }

    public override void Exit()
    {
        base.Exit();
        EndEffect(m_FxKey);
    }
}
