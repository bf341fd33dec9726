namespace PawBrawl.Engine.Sound;

/// <summary>What the mixer does to a playing sound before it reaches its bus.</summary>
public enum ESoundProcessor { Speed, Level, Place }
