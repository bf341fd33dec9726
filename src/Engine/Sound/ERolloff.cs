namespace PawBrawl.Engine.Sound;

/// <summary>How a sound grows softer with distance: quickly at first, or evenly.</summary>
public enum ERolloff { Logarithmic, Linear }
