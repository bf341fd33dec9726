using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Fighters.States;

/// <summary>Runs from the one it is afraid of.</summary>
public sealed class FearState(SpecialStateMachine stateMachine) : LedState(EFighterSpecialState.Fear, stateMachine, comes: false);
