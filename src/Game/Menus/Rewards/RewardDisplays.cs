/*
 * Fills copies of a reward template, which RewardQueue and RewardList make, with the data of one
 * reward. SetReward in the base finds the icon and gives it the item; the derived displays call it
 * first and then write their own texts into children found by name. The icon found there is kept,
 * because HidePicture and the press handlers need it later.
 */
using PawBrawl.App.Items;
using PawBrawl.App.Panels;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Looks;

namespace PawBrawl.Menus.Rewards;

/// <summary>Shows one reward.</summary>
public abstract class BaseRewardDisplay : BaseUI
{
    /// <summary>
    /// Null until SetReward has run, and also when the template has no icon.
    /// </summary>
    protected InventoryItemIcon? m_ItemIcon;

    public virtual void SetReward(PossibleReward reward)
    {
        m_ItemIcon = Object.Find("InventoryItemIcon")?.Get<InventoryItemIcon>();
        if (reward.Item is { } item) m_ItemIcon.Live()?.SetItem(item);
    }

    protected void Write(string name, string text)
    {
        // A template without this text is passed over, so each can leave out what it does not want
        // to show.
        if (Object.Find(name)?.Get<Text>() is { } found) found.Value = text;
    }
}

/// <summary>With its name, how many, how rare and how likely, as far as the template has words for it.</summary>
public class InventoryItemRewardDisplay : BaseRewardDisplay
{
    public override void SetReward(PossibleReward reward)
    {
        base.SetReward(reward);
        // A name card takes the place of the icon, but only if the template has a frame for it;
        // that frame must then hold a "Center" with an image.
        if (reward.CatalogItemData is NameCardItemData card && Object.Find("NameCard") is { } frame)
        {
            HidePicture();
            frame.SetActive(true);
            CardView.Show(card.FriendlyID!, frame.Find("Center")!.Get<Image>()!);
        }
        // 2 to 5 gives "2 - 5", a fixed 1 stays blank, and a fixed 1500 is written with
        // separators.
        Write("QuantityText", reward.MinQuantity != reward.MaxQuantity ? $"{reward.MinQuantity} - {reward.MaxQuantity}" : reward.MaxQuantity == 1 ? "" : DisplayHelper.DisplayWithThousandsSeparator(reward.MaxQuantity, "n0"));
        // Certain rewards, and those with odds of 0, show no odds; 0.25 is written as a
        // percentage.
        Write("OddsText", reward.Odds is 0 or 1 ? "" : DisplayHelper.DisplayPercent(reward.Odds));
        Write("NameText", reward.CatalogItemData?.ItemName?.GetLocalizedText() ?? "");
        if (Object.Find("RarityPill") is not { } pill) return;
        var rarity = reward.CatalogItemData?.Rarity ?? EItemRarity.None;
        // Set either way, so that a display used again does not keep the pill of an earlier
        // reward.
        pill.SetActive(rarity != EItemRarity.None);
        if (rarity == EItemRarity.None) return;
        // Epic asks for the style "pill-epic". The invariant lower case keeps that name the same
        // in every culture.
        pill.Get<Image>()!.Style = "pill-" + rarity.ToString().ToLowerInvariant();
        // Not by GetBelow, which passes over hidden objects.
        pill.Find("Label")!.Get<Text>()!.Value = Localization.GetLocalizedText(rarity.ToString());
    }

    /// <summary>It stands there itself.</summary>
    public void HidePicture() => m_ItemIcon.Live()?.Object.SetActive(false);
}

/// <summary>A press tells what it is.</summary>
public class InventoryItemRewardWithDescriptionDisplay : InventoryItemRewardDisplay
{
    protected override void OnCreate()
    {
        base.OnCreate();
        // The icon is read at the press, not here, since SetReward has yet to find it.
        if (Get<Button>() is var button && button.IsValid("InventoryItemRewardWithDescription.Button")) button!.Clicked += () => CatalogItemInformationPopupContent.Open(m_ItemIcon.Live()?.Item);
    }
}

/// <summary>What was used at once says so.</summary>
public sealed class AutoConsumableItemRewardDisplay : BaseRewardDisplay
{
    public override void SetReward(PossibleReward reward)
    {
        base.SetReward(reward);
        // The item's name is handed to the localized sentence as its argument.
        Write("ActivationText", Localization.GetLocalizedText("AutoConsumableActivated", reward.CatalogItemData?.ItemName?.GetLocalizedText()));
    }
}

/// <summary>
/// Adds nothing to the base, so it shows the icon alone.
/// </summary>
public class UniqueItemRewardDisplay : BaseRewardDisplay;

/// <summary>A press tells what it is.</summary>
public sealed class UniqueItemRewardDisplayWithDesctipion : UniqueItemRewardDisplay
{
    protected override void OnCreate()
    {
        base.OnCreate();
        // Here too the item is looked up only at the press.
        if (Get<Button>() is { } button) button.Clicked += () => CatalogItemInformationPopupContent.Open(m_ItemIcon.Live()?.Item);
    }
}
