using PawBrawl.App.Flow;
using PawBrawl.App.Screens;

namespace PawBrawl.Modes.ActionWorld.Facilities;

/// <summary>Makes an old account.</summary>
[StateOf<GameAppState>]
public sealed class RegisterState() : MenuState(EAppState.Register);
