using PawBrawl.App.Flow;
using PawBrawl.App.Screens;

namespace PawBrawl.Modes.ActionWorld.Facilities;

/// <summary>Makes the old avatar.</summary>
[StateOf<GameAppState>]
public sealed class AvatarCreationState() : MenuState(EAppState.AvatarCreation);
