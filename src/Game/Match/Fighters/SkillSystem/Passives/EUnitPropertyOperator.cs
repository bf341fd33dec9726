namespace PawBrawl.Match.Fighters.SkillSystem.Passives;

public enum EUnitPropertyOperator { None = -1, Add, Substract, Multiply, Divide, Set, Count }
