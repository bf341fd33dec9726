namespace PawBrawl.Services.Battery;

/// <summary>How sparing the player wants the game to be.</summary>
public enum EBatteryProfile { Scrooge, Mild, Typical, NoLimit, Custom, Count }
