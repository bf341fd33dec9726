namespace PawBrawl.Match.Rules;

/// <summary>Who steers an avatar.</summary>
public enum EPBControllerPilot { None = -1, InputPlayer, InputBot, Count }
