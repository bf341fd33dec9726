using PawBrawl.App.Flow;
using PawBrawl.App.Screens;

namespace PawBrawl.Menus.Settings;

/// <summary>Asks before an account is deleted.</summary>
[StateOf<GameAppState>]
public sealed class AccountDeletionConfirmationMenuState() : MenuState(EPBAppState.AccountDeletionConfirmation);
