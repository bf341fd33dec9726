using PawBrawl.App.Flow;

namespace PawBrawl.Tutorials.Menus;

/// <summary>A word about something that was won for the first time.</summary>
public sealed class PBRewardEarnedFTUEMenuState : PBFTUEInstructionMenuState
{
    public PBRewardEarnedFTUEMenuState() : base(EAppState.PBRewardEarnedFTUEMenu) => m_PausesForQuestion = true;
}
