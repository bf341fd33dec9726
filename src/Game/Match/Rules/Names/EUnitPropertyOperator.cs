namespace PawBrawl.Match.Rules;

public enum EUnitPropertyOperator { None = -1, Add, Substract, Multiply, Divide, Set, Count }
