/*
 * Names a fighter's states; None is -1, so Count is 5.
 */
namespace PawBrawl.Match.Fighters.States;

public enum EFighterState { None = -1, Fighting, EntrySkill, SkillControl, KO, Emote, Count }
