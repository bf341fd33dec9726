using PawBrawl.App.Screens;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Flow;

/// <summary>Base of a match's stages. Each is marked as <c>StateOf</c> the match and found by that.</summary>
public abstract class PBPlaySubState(EPBPlaySubState state) : ProjectAppState(state)
{
    protected static PBPlayAppState Match => PBPlayAppState.Instance!;
}
