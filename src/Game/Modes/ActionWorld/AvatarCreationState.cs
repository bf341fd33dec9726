using PawBrawl.App;
using PawBrawl.App.Menus;

namespace PawBrawl.Modes.ActionWorld;

/// <summary>Makes the old avatar.</summary>
public sealed class AvatarCreationState() : MenuState(EAppState.AvatarCreation);
