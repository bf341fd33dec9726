using PawBrawl.App.Items;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;

namespace MetaGames.Tools;

/// <summary>Where the pictures and templates of items lie. All answer none, with a line in the log, for what does not exist.</summary>
public static class MGCommonRessourcesHelper
{
    const string c_ImageInventoryPath = "Images/Inventory/", c_ItemsPath = c_ImageInventoryPath + "Items/", c_PrefabInventoryPath = "Prefabs/Inventory/";
    const string c_Wheels = "Wheels/Inventory/", c_None = "None";

    public static T? LoadAsset<T>(EBundle referenceBundle, string assetName, string folderPath) where T : class
    {
        var found = AssetLoader.LoadAsset<T>(referenceBundle, folderPath + assetName, logError: false);
        if (found == null) TQLog.Error($"No assets found. The asset should be located at : {referenceBundle}/{folderPath}{assetName}");
        return found;
    }

    public static Sprite? LoadItemSprite(string itemName) => LoadAsset<Sprite>(EBundle.PB_MetaGames, itemName, c_ItemsPath);
    /// <summary>As the catalog shows it; things that it does not know may still have a picture.</summary>
    public static Sprite? LoadItemSpriteFromID(FriendlyID? id) => (id != null ? GetInventoryItemSprite(id.ToString()) : null) ?? LoadItemSprite(id?.ToString() ?? c_None);

    /// <summary>What an owned item looks like on its way from slot to slot.</summary>
    public static SceneObject? LoadItem() => LoadAsset<SceneObject>(EBundle.PB_MetaGames, "Item", c_ImageInventoryPath);

    public static InventoryItemCardUI? LoadInventoryItemCard() => LoadAsset<InventoryItemCardUI>(EBundle.PB_MetaGames, "InventoryItemCard", c_PrefabInventoryPath);
    public static SceneObject? LoadInventoryWheel() => LoadAsset<SceneObject>(EBundle.Common, "InventoryWheel", c_Wheels);
    public static SceneObject? LoadInventoryWheelElement() => LoadAsset<SceneObject>(EBundle.Common, "InventoryWheelElement", c_Wheels);

    /// <summary>None for what the catalog does not know.</summary>
    public static Sprite? GetInventoryItemSprite(string id) => CatalogItemManager.Current?.GetItemByFriendlyID(id)?.Sprite;
    public static Sprite? LoadBuddieSprite(string id) => GetInventoryItemSprite(id);
}
