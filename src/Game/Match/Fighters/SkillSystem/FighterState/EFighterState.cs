namespace PawBrawl.Match.Fighters.SkillSystem.FighterState;

public enum EFighterState { None = -1, Fighting, EntrySkill, SkillControl, KO, Emote, Count }
