namespace PawBrawl.Match.Bodies;

/// <summary>What a world object may announce.</summary>
public enum EAWEvent { None = -1, Death, Hide, Unhide, count }
