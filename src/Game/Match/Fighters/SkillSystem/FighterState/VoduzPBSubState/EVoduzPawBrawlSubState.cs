namespace PawBrawl.Match.Fighters.SkillSystem.FighterState.VoduzPBSubState;

public enum EVoduzPawBrawlSubState { None = -1, Attack, Ultimate, SkillControl, Count }
