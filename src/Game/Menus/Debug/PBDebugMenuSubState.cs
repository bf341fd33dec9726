using PawBrawl.App.Screens;

namespace PawBrawl.Menus.Debug;

/// <summary>One screen of the developers' menu, without contents of its own yet: the menu around it shows which one it is.</summary>
public sealed class PBDebugMenuSubState(EPBDebugMenuSubState reference) : ProjectAppState(reference);
