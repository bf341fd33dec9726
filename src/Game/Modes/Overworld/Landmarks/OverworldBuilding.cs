namespace PawBrawl.Modes.Overworld.Landmarks;

/// <summary>Marks a hall: its land leads into the town.</summary>
public sealed class OverworldBuilding : TQBehaviour;
