/*
 * Writes a reward's sprite and largest quantity into the children "Icon" and "Label"; a child that
 * is not found is passed over.
 */
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Menus.Rewards;

/// <summary>One item that was won: its picture and how many.</summary>
public abstract class RewardDisplay : TQBehaviour
{
    public void SetReward(PossibleReward reward)
    {
        // The icon is switched on only together with a sprite; a reward without one leaves the
        // image alone.
        if (FindComponent<Image>(out var icon, "Icon") && reward.CatalogItemData?.Sprite is { } sprite)
        {
            icon.Sprite = sprite;
            icon.Object.SetActive(true);
        }
        if (FindComponent<Text>(out var amount, "Label")) amount.Value = DisplayHelper.DisplayWithThousandsSeparator(reward.MaxQuantity, "n0");
    }
}

public sealed class InventoryItemRewardDisplay : RewardDisplay;

public sealed class AutoConsumableItemRewardDisplay : RewardDisplay;
