using PawBrawl.App.Flow;
using PawBrawl.App.Screens;

namespace PawBrawl.Modes.ActionWorld.Facilities;

/// <summary>The old main menu.</summary>
[StateOf<GameAppState>]
public sealed class MainMenuState() : MenuState(EAppState.MainMenu);
