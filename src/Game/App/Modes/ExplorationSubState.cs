/*
 * Leaves its behaviour to AWSubState and fixes the key, Exploration.
 */
namespace PawBrawl.App.Modes;

public sealed class ExplorationSubState(ActionWorldPlayState playState) : AWSubState(playState, EActionWorldSubState.Exploration);
