namespace PawBrawl.UI.Controls;

/// <summary>Marks an interface object through which touches reach the game.</summary>
public sealed class UninputIgnoreUI : TQBehaviour;
