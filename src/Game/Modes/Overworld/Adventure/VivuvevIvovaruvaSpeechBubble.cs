namespace PawBrawl.Modes.Overworld.Adventure;

/// <summary>Marks the bubble above a tile.</summary>
public sealed class VivuvevIvovaruvaSpeechBubble : TQBehaviour;
