namespace PawBrawl.App.Panels;

/// <summary>Drives a panel that is shown during the game.</summary>
public class GameStateRenderer : StateRenderer;
