using MetaGames.Tools;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Layout;
using PawBrawl.UI.Looks;

namespace PawBrawl.App.Items;

/// <summary>An item in the frame of its rarity. What has no drawn picture is photographed.</summary>
public class InventoryItemIcon : TQBehaviour
{
    const string c_MysteryBuddy = "ExpeditionMysteryBuddy", c_UnknownBuddy = "UnknownBuddy";

    /// <summary>A wide name card would be a thin strip: its middle fills the frame.</summary>
    [Setting] bool m_IsSmall;

    InventoryItemData? m_Data;
    FriendlyID? m_Item;

    /// <summary>The owned item; none while one of the catalog is shown.</summary>
    [NotSetting] public InventoryItemData? Data { get => m_Data; set { if (value != null) SetData(value); } }
    [NotSetting] public FriendlyID? Item { get => m_Item; set => SetItem(value); }

    public void SetItem(FriendlyID? id)
    {
        (m_Item, m_Data) = (id, null);
        if (CatalogItemManager.Current?.GetItemByFriendlyID(id) is not { } item) TQLog.Error($"Wrong friendly id, {id} not in the catalogue.");
        else Show(item, item.Rarity);
    }

    public virtual void SetData(InventoryItemData item)
    {
        (m_Data, m_Item) = (item, item.FriendlyID);
        Show(item.CatalogItemData, item.Rarity);
    }

    /// <summary>None for what has to be photographed.</summary>
    public static Sprite? LoadSpriteForItem(CatalogItemData? item)
    {
        if (item == null)
        {
            TQLog.Error("Data null: No Item found.");
            return MGCommonRessourcesHelper.LoadItemSpriteFromID(null);
        }
        if (item.FriendlyID?.ToString() == c_MysteryBuddy) return MGCommonRessourcesHelper.LoadItemSprite(c_UnknownBuddy);
        return item.ContentType == EItemContentType.Buddy ? MGCommonRessourcesHelper.GetInventoryItemSprite(item.FriendlyID!) : item.Sprite;
    }

    public void SetRarety(EItemRarity rarity)
    {
        if (Object.Find("RaretyContainer") is not { } frames) return;
        foreach (var frame in frames.Children) frame.SetActive(frame.Name == rarity.ToString());
        if (rarity == EItemRarity.None && Object.Find("Container")?.Get<KeepShape>() is { } shape) shape.Ratio = 1;
    }

    void Show(CatalogItemData? item, EItemRarity rarity)
    {
        if (Object.Find("ItemImage")?.Get<Image>() is { } image)
        {
            image.Object.SetActive(true);
            image.Get<ItemPhoto>()?.DestroyNow();
            if (LoadSpriteForItem(item) is { } sprite) image.Sprite = sprite;
            else ItemModels.Photograph(item!, image, m_IsSmall);
        }
        SetRarety(rarity);
    }
}

/// <summary>The same with how many the player owns.</summary>
public sealed class InventoryItemIconQuantity : InventoryItemIcon
{
    public override void SetData(InventoryItemData item)
    {
        if (Data != null) Data.OnUpdated -= ShowQuantity;
        base.SetData(item);
        item.OnUpdated += ShowQuantity;
        ShowQuantity(item);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (Data != null) Data.OnUpdated -= ShowQuantity;
    }

    void ShowQuantity(Entity item)
    {
        if (Data == item && Object.Find("QuantityText")?.Get<Text>() is { } text) text.Value = DisplayHelper.DisplayWithUnit((long)Data.Quantity);
    }
}
