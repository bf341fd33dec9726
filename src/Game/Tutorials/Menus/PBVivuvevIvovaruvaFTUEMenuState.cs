using PawBrawl.App.Flow;

namespace PawBrawl.Tutorials.Menus;

/// <summary>First steps on the buddies' adventure.</summary>
public sealed class PBVivuvevIvovaruvaFTUEMenuState : PBFTUEInstructionMenuState
{
    public PBVivuvevIvovaruvaFTUEMenuState() : base(EAppState.PBVivuvevIvovaruvaMenu) => m_PausesForQuestion = true;
}
