namespace PawBrawl.Match.Rules;

/// <summary>The buttons of the match's screen.</summary>
public enum EButtonInput { None = -1, Main, Secondary, Ultimate, Count }
