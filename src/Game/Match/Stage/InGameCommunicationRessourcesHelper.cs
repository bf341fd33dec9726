using PawBrawl.App.Panels;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Items;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Match.Stage;

/// <summary>What players say to each other with, by friendly ids. All answer none, with a line in the log, for what does not exist.</summary>
public static class InGameCommunicationRessourcesHelper
{
    const EBundle c_Bundle = EBundle.PawBrawl;
    const string c_CommunicationFolder = "InGameCommunication";
    const int c_SpraySize = 256;

    public static string GetAssetPath(string assetName) => $"{c_CommunicationFolder}/{assetName}";
    public static string GetItemAssetPath(InGameCommunicationCatalogItemData item) => GetAssetPath($"{item.FriendlyID}");

    public static InGameCommunicationCatalogItemData? GetCatalogItem(FriendlyID? id)
    {
        var item = CatalogItemManager.Current?.GetItemByFriendlyID(id);
        if (item == null) TQLog.Error($"Item {id} has not been found in the catalog");
        else if (item is not InGameCommunicationCatalogItemData) TQLog.Error($"Item {id} is not of the content type Communication");
        return item as InGameCommunicationCatalogItemData;
    }

    /// <summary>How long it is seen, by whom and where.</summary>
    public static InGameCommunicationRSD? GetConfig(FriendlyID? id)
    {
        if (GetCatalogItem(id) is not { } item) return null;
        var row = InGameCommunicationRSD.GetCommunicationTypeConfig(item.CommunicationType);
        if (row == null) TQLog.Error($"Communication type {item.CommunicationType} from Item {id} can't be found in InGameCommunicationRSD");
        return row;
    }

    /// <summary>None for what the player does not own.</summary>
    public static InventoryItemData? GetInventoryItem(string? id)
    {
        if (string.IsNullOrEmpty(id)) return null;
        var item = InventoryItemManager.Current?.GetItemByFriendlyID(id);
        if (item == null) TQLog.Error($"Item {id} has not been found in the inventory");
        return item;
    }

    public static Sprite? LoadCatalogItemSprite(string? id) => GetCatalogItem(id)?.GetItemSprite();

    /// <summary>The same picture where nobody has signed in.</summary>
    public static Sprite? LoadSprite(FriendlyID? id) => MainLobbyHelper.GetInventoryItemSprite(id);

    /// <summary>A spray as it lies on the ground. Other players name it: only a plain name counts, and a wrong one is not worth a line.</summary>
    public static Texture? LoadTexture(string sprayId) => sprayId.Length > 0 && sprayId.All(char.IsAsciiLetterOrDigit) ? LoadAsset<Sprite>(sprayId, logError: false)?.Recipe?.Paint(c_SpraySize) : null;

    public static SceneObject? LoadSprayPrefab() => LoadAsset<SceneObject>("SprayPrefab");
    public static Material? LoadSprayMaterial() => LoadAsset<Material>("SprayMaterial");

    static T? LoadAsset<T>(string name, bool logError = true) where T : class
    {
        var found = AssetLoader.LoadAsset<T>(c_Bundle, GetAssetPath(name), logError: false);
        if (found == null && logError) TQLog.Error($"No assets found. The asset should be located at : {c_Bundle}/{GetAssetPath(name)}");
        return found;
    }
}
