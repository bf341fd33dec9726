namespace PawBrawl.Match.Skills.Passives;

public enum EUnitPropertyOperator { None = -1, Add, Substract, Multiply, Divide, Set, Count }
