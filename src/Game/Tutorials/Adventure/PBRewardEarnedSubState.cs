/*
 * Passes the step's key to the state base and gives subclasses the manager, through which they
 * reach the shared menu.
 */
using PawBrawl.App.Screens;

namespace PawBrawl.Tutorials.Adventure;

/// <summary>One step of an explanation.</summary>
public abstract class PBRewardEarnedSubState(PBRewardEarnedManager manager, EPBRewardEarnedSubState step) : ProjectAppState(step)
{
    protected PBRewardEarnedManager RewardEarnedManager => manager;
}
