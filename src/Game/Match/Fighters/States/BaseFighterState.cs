/*
 * Gives the states of FighterStateMachine their way to the machine and, through it, to the
 * fighter.
 */
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Fighters.States;

public abstract class BaseFighterState(EFighterState reference, FighterStateMachine stateMachine) : FSMState(reference)
{
    protected readonly FighterStateMachine m_StateMachine = stateMachine;

    protected UnitNetworker Fighter => m_StateMachine.Fighter;
}
