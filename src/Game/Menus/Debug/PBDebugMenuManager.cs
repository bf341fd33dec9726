using PawBrawl.Menus.Matching;

namespace PawBrawl.Menus.Debug;

/// <summary>Starts matches from the developers' menu.</summary>
public sealed class PBDebugMenuManager : PBMainMenuManagerBase;
