using PawBrawl.Data.Items;
using PawBrawl.Data.Skins;

namespace PawBrawl.Menus.Shop;

/// <summary>Dresses an avatar in what shops sell, be it a piece or a whole set.</summary>
public static class Outfits
{
    public static IEnumerable<AvatarSkinCatalogItemData> PiecesOf(CatalogItemData item) => item.ItemReferences.Count > 0
        ? item.ItemReferences.Keys.Select(static id => CatalogItemManager.Current?.GetItemByID(id)).OfType<AvatarSkinCatalogItemData>()
        : item is AvatarSkinCatalogItemData piece ? [piece] : [];

    /// <summary>Each piece takes over the colour of the one whose place it takes.</summary>
    public static void PutOn(AvatarSkinConfigData look, CatalogItemData item)
    {
        var pieces = new Dictionary<EAvatarSkinBodyPart, SkinData>();
        foreach (var piece in PiecesOf(item))
        {
            var worn = new SkinData(piece);
            if (look.SkinItems.TryGetValue(piece.BodyPart, out var old)) worn.Color = old.Color;
            pieces[piece.BodyPart] = worn;
        }
        look.SetSkinItems(pieces);
    }
}
