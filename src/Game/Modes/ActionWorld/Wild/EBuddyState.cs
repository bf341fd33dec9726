namespace PawBrawl.Modes.ActionWorld.Wild;

/// <summary>What a wild creature is doing.</summary>
public enum EBuddyState { None = -1, Default, Patrol, Angry, Notice, Flee }
