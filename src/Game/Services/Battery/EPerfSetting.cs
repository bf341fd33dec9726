namespace PawBrawl.Services.Battery;

/// <summary>How much a screen needs: one that stands still least.</summary>
public enum EPerfSetting { Static, Low, High, Custom1, Custom2, Count }
