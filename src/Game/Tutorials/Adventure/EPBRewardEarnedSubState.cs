/*
 * Keys under which an explanation's steps are registered and entered.
 */
namespace PawBrawl.Tutorials.Adventure;

public enum EPBRewardEarnedSubState { Instruction, End }
