using PawBrawl.App.Flow;
using PawBrawl.App.Screens;

namespace PawBrawl.Modes.ActionWorld.Exploration;

/// <summary>Waits over the scene until the player begins.</summary>
[StateOf<GameAppState>]
public sealed class WaitingPlayState() : MenuState(EAppState.WaitingPlay);
