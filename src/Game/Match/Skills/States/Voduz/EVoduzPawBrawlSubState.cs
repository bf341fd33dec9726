/*
 * Names the fighting sub-states; Count is 3, as None is -1.
 */
namespace PawBrawl.Match.Skills.States.Voduz;

public enum EVoduzPawBrawlSubState { None = -1, Attack, Ultimate, SkillControl, Count }
