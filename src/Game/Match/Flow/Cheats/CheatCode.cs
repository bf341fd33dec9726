using PawBrawl.Engine.Input;
using PawBrawl.Netplay;

namespace PawBrawl;

/// <summary>Something that developers can do to a running game.</summary>
/// <param name="OnCheatExecuted">Gets the code and the player who asked; none where nobody plays.</param>
/// <param name="Name">Shown on its button, and found by it.</param>
/// <param name="KeyboardKey">Pressed while cheats are allowed; none for buttons alone.</param>
/// <param name="NetworkTarget">With the state authority the host does it, whoever asks; none for this program.</param>
/// <param name="StateAuthorityOnly">There only for the host itself.</param>
public sealed record CheatCode(Action<CheatCode, PlayerRef?> OnCheatExecuted, string Name, EKey KeyboardKey = EKey.None, ENetworkRole? NetworkTarget = null, bool StateAuthorityOnly = false);
