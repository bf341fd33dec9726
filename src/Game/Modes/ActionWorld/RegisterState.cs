using PawBrawl.App;
using PawBrawl.App.Menus;

namespace PawBrawl.Modes.ActionWorld;

/// <summary>Makes an old account.</summary>
public sealed class RegisterState() : MenuState(EAppState.Register);
