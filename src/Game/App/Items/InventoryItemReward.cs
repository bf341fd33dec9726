using PawBrawl.App.Boot;
using PawBrawl.App.PopUps;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;

namespace PawBrawl.App.Items;

/// <summary>A line of what can be won: how many, and how likely.</summary>
public class InventoryItemReward : TQBehaviour
{
    protected InventoryItemIcon? Icon => Object.Find("InventoryItemIcon")?.Get<InventoryItemIcon>();

    public virtual void SetReward(FriendlyID id, string quantity, string odds)
    {
        Icon.Live()?.SetItem(id);
        if (Object.Find("QuantityText")?.Get<Text>() is { } quantityText) quantityText.Value = quantity;
        if (Object.Find("OddsText")?.Get<Text>() is { } oddsText) oddsText.Value = odds;
    }
}

/// <summary>A press tells what it is. Waits for its first user.</summary>
public sealed class InventoryItemRewardWithDescription : InventoryItemReward
{
    protected override void OnCreate()
    {
        base.OnCreate();
        if (Get<Button>() is { } button) button.Clicked += ShowMoreInformation;
    }

    void ShowMoreInformation() => CatalogItemInformationPopupContent.Open(Icon.Live()?.Item);
}

/// <summary>Picture and description of an item, in a pop-up of its own.</summary>
public sealed class CatalogItemInformationPopupContent : PopupDataContent<CatalogItemInformationPopupContent>
{
    const string c_InformationPopupPath = "PawBrawl/Catalog/CatalogItemInformationPopup";

    public static void Open(FriendlyID? item)
    {
        if (CatalogItemManager.Current?.GetItemByFriendlyID(item) is not { } entry) return;
        AddNextData(item);
        Main.PopUp("", "Reward popup", entry.ItemName?.GetLocalizedText(), onClose: static () => { }, popupVariant: c_InformationPopupPath);
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (GetData<FriendlyID>() is not { } item) return;
        Object.Find("InventoryItemIcon")?.Get<InventoryItemIcon>()?.SetItem(item);
        if (Object.Find("PopUpText")?.Get<Text>() is { } text) text.Value = CatalogItemManager.Current?.GetItemByFriendlyID(item)?.Description?.GetLocalizedText() ?? "";
    }
}
