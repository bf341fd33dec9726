/*
 * Names an avatar's sub-states; None is -1, so Count is 3.
 */
namespace PawBrawl.Match.Fighters.States;

public enum EVoduzPawBrawlSubState { None = -1, Attack, Ultimate, SkillControl, Count }
