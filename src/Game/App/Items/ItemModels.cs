using PawBrawl.Data.Items;
using PawBrawl.Data.Skins;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Loadouts;
using PawBrawl.UI.Looks;

namespace PawBrawl.App.Items;

/// <summary>What items look like in the world, for pictures of them.</summary>
public static class ItemModels
{
    const string c_Voduz = "Characters/Voduz/", c_HairTop = "_Top", c_DollFace = "Head/FaceBright", c_DollHair = "Hair/HairCurls";

    /// <summary>Addresses joined by a bar; empty for what is only drawn.</summary>
    public static string Of(CatalogItemData item)
    {
        switch (item)
        {
            case AvatarSkinCatalogItemData { BodyPart: var part }:
                string model = $"{c_Voduz}{part}/{item.FriendlyID}";
                return part == EAvatarSkinBodyPart.Hair && Visuals.Current.Models.Find(c_Voduz + part).Contains(model + c_HairTop) ? $"{model}|{model}{c_HairTop}" : model;
            case BuddySkinCatalogItemData skin: return $"Characters/{skin.Buddy}/{(string.IsNullOrEmpty(skin.SkinName) ? skin.Buddy : skin.FriendlyID)}";
            case BuddyCatalogItemData: return $"Characters/{item.FriendlyID}/{item.FriendlyID}";
            default: return DollIn([.. item.ItemReferences.Keys.Select(static id => CatalogItemManager.Current?.GetItemByID(id)).OfType<AvatarSkinCatalogItemData>()]);
        }
    }

    /// <summary>The species and the look of what lives. None for everything else.</summary>
    public static (string? Species, string? Skin) CreatureOf(CatalogItemData? item) => item switch
    {
        BuddyCatalogItemData => (item.FriendlyID?.ToString(), item.FriendlyID?.ToString()),
        BuddySkinCatalogItemData skin => (skin.Buddy, item.FriendlyID?.ToString()),
        _ => default,
    };

    /// <summary>Somebody who wears a whole outfit. Under a hat there is no room for the upper part of the hair.</summary>
    static string DollIn(AvatarSkinCatalogItemData[] outfit)
    {
        if (outfit.Length == 0) return "";
        bool hasHat = Array.Exists(outfit, static piece => piece.BodyPart == EAvatarSkinBodyPart.Hat);
        return string.Join('|', [c_Voduz + c_DollFace, c_Voduz + c_DollHair, .. hasHat ? Array.Empty<string>() : [c_Voduz + c_DollHair + c_HairTop], .. outfit.Select(Of)]);
    }

    /// <summary>Its drawn picture, or a photograph where there is none.</summary>
    /// <param name="isWhole">Buddies are drawn as faces; this shows all of them.</param>
    public static void Show(CatalogItemData item, Image image, bool isWhole = false)
    {
        image.Get<ItemPhoto>()?.DestroyNow();
        if (!(isWhole && item is BuddyCatalogItemData) && item.Sprite is { } sprite) image.Sprite = sprite;
        else Photograph(item, image);
    }

    /// <param name="isSquare">The image is: wide name cards show their middle.</param>
    public static void Photograph(CatalogItemData item, Image image, bool isSquare = false)
    {
        if (item is NameCardItemData) CardView.Show(item.FriendlyID!, image, isSquare);
        else if (Of(item) is { Length: > 0 } models) image.Object.Add<ItemPhoto>(photo => (photo.Models, photo.Yaw, photo.BaseColor) = (models, YawOf(item as AvatarSkinCatalogItemData), ColorOf(item) ?? photo.BaseColor));
    }

    /// <summary>Hair is offered in the colour that it will have. None for everything else.</summary>
    public static Color? ColorOf(CatalogItemData item) => item is AvatarSkinCatalogItemData { BodyPart: EAvatarSkinBodyPart.Hair } ? FashionGameDataManager.Instance.GetAvatarSkin()?.SkinItems.GetValueOrDefault(EAvatarSkinBodyPart.Hair)?.Color : null;

    /// <summary>From where it is seen best. Gloves are far apart, and only from the side one stands close behind the other.</summary>
    static float YawOf(AvatarSkinCatalogItemData? piece) => piece?.BodyPart switch
    {
        EAvatarSkinBodyPart.Backpack => 205,
        EAvatarSkinBodyPart.Gloves => 74,
        _ => 24,
    };
}
