namespace PawBrawl.Match.Hud.Devices;

/// <summary>What a player plays with.</summary>
public enum EControlDevice { Keys, Pad, Touch }
