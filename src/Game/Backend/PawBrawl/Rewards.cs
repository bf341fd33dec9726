/*
 * Records for what the player is given or can still obtain. IRewards lets a caller handle the
 * granted items of different answers in one way, whatever else the answer carries. Its list may be
 * null, so check before looping. Items that are tied to a step use CycleObtainableRewardItemData
 * instead, which has a Step but no StackId.
 */
namespace Tarvo.Data.PawBrawl;

/// <summary>An answer that carries granted items.</summary>
public interface IRewards
{
    List<InventoryItemData>? Rewards { get; }
}

/// <summary>One granted item.</summary>
public sealed class InventoryItemData
{
    public string? FriendlyId { get; set; }
    public string? StackId { get; set; }
    public int? Amount { get; set; }
    public string? DisplayPropertiesSerializedJSON { get; set; }
}

public sealed class FTUERewardsData : IRewards
{
    public List<InventoryItemData>? Rewards { get; set; }
}

public sealed class FTUEVivuvevIvovaruvaRewardsData : IRewards
{
    public List<InventoryItemData>? Rewards { get; set; }
}

public sealed class WinsOfTheDayClaimData : IRewards
{
    public DateTimeOffset? ResetDate { get; set; }
    public int? Wins { get; set; }
    public int? LastClaimedWins { get; set; }
    /// <summary>
    /// What this claim granted, whereas Gifts lists what the wins can bring; only this list is seen
    /// through IRewards.
    /// </summary>
    public List<InventoryItemData>? Rewards { get; set; }

    /// <summary>What each win of a day brings; the step is the win, from 1.</summary>
    public List<CycleObtainableRewardItemData>? Gifts { get; set; }
}

public sealed class AdventureAdvancementData : IRewards
{
    public int? Cycle { get; set; }
    public int? PreviousCycle { get; set; }
    public int? Step { get; set; }
    public int? PreviousStep { get; set; }
    public List<InventoryItemData>? Rewards { get; set; }
}

public sealed class PlayerLevelUpData : IRewards
{
    public int? Level { get; set; }
    public ProgressForNextLevelData? PreviousLevelProgress { get; set; }
    public ProgressForNextLevelData? NextLevelProgress { get; set; }
    public List<InventoryItemData>? Rewards { get; set; }
}

/// <summary>What each step of the present adventure cycle grants.</summary>
public sealed class AdventureCycleRewardsData
{
    /// <summary>
    /// Does not implement IRewards, and could not through its own Rewards property, as the element
    /// type differs: these items are obtainable, not granted.
    /// </summary>
    public int? Cycle { get; set; }
    public int? PreviousCycle { get; set; }
    public int? Step { get; set; }
    public int? PreviousStep { get; set; }
    public List<CycleObtainableRewardItemData>? Rewards { get; set; }
}

public sealed class CycleObtainableRewardItemData
{
    public string? FriendlyId { get; set; }
    public int? Amount { get; set; }
    /// <summary>
    /// Places the item in its list: among the Gifts of WinsOfTheDayClaimData, 3 means the third
    /// win.
    /// </summary>
    public int? Step { get; set; }
}
