using PawBrawl.App;
using PawBrawl.App.Menus;

namespace PawBrawl.Modes.ActionWorld;

/// <summary>Signs in with the old account.</summary>
public sealed class LoginState() : MenuState(EAppState.Login);
