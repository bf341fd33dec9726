/*
 * Marks the fighter as taunting between Enter and Exit; VoduzFightingState.Score reads the mark
 * and gives a near taunting enemy 0.
 */
using PawBrawl.FX.Manager;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Fighters.States;

/// <summary>Draws the attacks of enemy avatars.</summary>
public sealed class TauntState(SpecialStateMachine stateMachine) : BaseSpecialState(EFighterSpecialState.Taunt, stateMachine)
{
    FxKey m_RootFX;

    public override void Enter()
    {
        // Set before base.Enter, so whatever runs there already finds the mark.
        Fighter.IsTaunting = true;
        base.Enter();
        m_RootFX = ShowOnFighter(ENetworkVFX.Taunt, ECharacterAnchor.Feet, above: 0);
    }

    public override void Exit()
    {
        Fighter.IsTaunting = false;
        EndEffect(m_RootFX);
        base.Exit();
    }
}
