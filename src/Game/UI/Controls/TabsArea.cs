namespace PawBrawl.UI.Controls;

/// <summary>Marks the place of a menu's tabs.</summary>
public sealed class TabsArea : TQBehaviour;
