using PawBrawl.App;
using PawBrawl.App.Menus;

namespace PawBrawl.Modes.ActionWorld;

/// <summary>The old main menu.</summary>
public sealed class MainMenuState() : MenuState(EAppState.MainMenu);
