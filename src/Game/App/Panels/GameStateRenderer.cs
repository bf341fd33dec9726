namespace PawBrawl.App.Panels;

/// <summary>Drives a panel that is shown during the game. Waits for its first user.</summary>
public class GameStateRenderer : StateRenderer;
