/*
 * Checks when FTUERewardFlag runs the explanations registered for rewards. A small stand-alone
 * request manager announces items, closing the reward pop-up triggers the matching explanations,
 * and EndARewardFlag reports them finished one by one. The list told records the order of all
 * callbacks.
 */
using PawBrawl.App.MetaGames;
using PawBrawl.Online.MetaGames;
using PawBrawl.Tutorials.Lobby;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Game.Tests.Tutorials;

/// <summary>The adventure's figure walks on when the player knows what he has won.</summary>
public sealed class RewardFlagTests
{
    [Fact]
    public void Rewards_are_explained_once_and_after_they_were_seen()
    {
        using var game = new TestGame();
        var told = new List<string>();
        var former = FTUERewardFlag.Instance;
        former.ExplainReward(new(MGRewardSource.BuddyAdventure, "Fluffkin"), () => told.Add("by the former"));
        // Replaces the instance that former still refers to; its explanation of Fluffkin must stay
        // silent from here on.
        var flags = FTUERewardFlag.CreateInstance();
        flags.OnAllRewardEventDone += () => told.Add("done");
        flags.ExplainReward(new(MGRewardSource.BuddyAdventure, "Fluffkin"), () => told.Add("Fluffkin"));
        flags.ExplainReward(new(MGRewardSource.BuddyAdventure, "Lumite"), () => told.Add("Lumite"));
        flags.ExplainReward(new(MGRewardSource.Garden, "Crystal"), () => told.Add("Crystal"));

        var adventure = new Adventure();
        adventure.Give("Fluffkin", "Crystal", "Lumite", "Fluffkin");
        Assert.Empty(told);
        VivuvevIvovaruvaEventHandlers.TriggerBuddyAdventureCloseRewardPopUp();
        // Fluffkin was given twice but is told once. Crystal is registered for Garden, so the
        // adventure's Crystal does not match.
        Assert.Equal(["Fluffkin", "Lumite"], told);
        flags.EndARewardFlag();
        // Two explanations are open, so the first end does not yet bring "done".
        Assert.Equal(2, told.Count);
        flags.EndARewardFlag();
        adventure.Give("Fluffkin");
        VivuvevIvovaruvaEventHandlers.TriggerBuddyAdventureCloseRewardPopUp();
        // Fluffkin is already explained, so the second close has nothing to tell and goes straight
        // to "done".
        Assert.Equal(["Fluffkin", "Lumite", "done", "done"], told);
    }

    /// <summary>
    /// Opens the base class's announcement to the test, so rewards arrive without a request being
    /// sent.
    /// </summary>
    sealed class Adventure : MGGraphQLRequestsManager
    {
        public Adventure() => m_RewardSource = MGRewardSource.BuddyAdventure;

        public void Give(params string[] items) => AnnounceRewards([.. items.Select(static id => new InventoryItemData { FriendlyId = id })]);
    }
}
