using PawBrawl.App;
using PawBrawl.App.Menus;

namespace PawBrawl.Menus.Lobby;

/// <summary>Asks before an account is deleted.</summary>
public sealed class AccountDeletionConfirmationMenuState() : MenuState(EPBAppState.AccountDeletionConfirmation);
