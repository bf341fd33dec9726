namespace PawBrawl.App.Renderers;

/// <summary>Drives a panel that is shown during the game.</summary>
public class GameStateRenderer : StateRenderer;
