using PawBrawl.App;
using PawBrawl.App.Menus;

namespace PawBrawl.Modes.ActionWorld;

/// <summary>Which kind of creature to exchange.</summary>
public sealed class ExchangeBuddyTypeState() : MenuState(EAppState.ExchangeBuddyType);
