namespace PawBrawl.Match.Control;

/// <summary>What a player plays with.</summary>
public enum EControlDevice { Keys, Pad, Touch }
