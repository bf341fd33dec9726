namespace PawBrawl.Match.Rules;

/// <summary>Skills that last and keep their owner busy; each is a class called SkillState and this name.</summary>
public enum EFighterSkillState { None = -1, RidazovBarrier, Count }
