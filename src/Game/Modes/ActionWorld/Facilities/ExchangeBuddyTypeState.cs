using PawBrawl.App.Flow;
using PawBrawl.App.Screens;

namespace PawBrawl.Modes.ActionWorld.Facilities;

/// <summary>Which kind of creature to exchange.</summary>
[StateOf<GameAppState>]
public sealed class ExchangeBuddyTypeState() : MenuState(EAppState.ExchangeBuddyType);
