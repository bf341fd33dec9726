using PawBrawl.App.Flow;

namespace PawBrawl.Tutorials.Menus;

/// <summary>The tour of the lobby.</summary>
public sealed class PBLobbyFTUEMenuState() : PBFTUEInstructionMenuState(EAppState.PBLobbyFTUEMenu);
