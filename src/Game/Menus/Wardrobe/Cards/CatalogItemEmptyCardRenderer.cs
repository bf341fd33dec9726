/*
 * Marks its card as EMPTY, set after the base call so that it stays.
 */
using PawBrawl.App.Cards;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>The choice of nothing.</summary>
public sealed class CatalogItemEmptyCardRenderer : BaseCatalogItemCardRenderer
{
    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        OwnerShip = EOwnerShip.EMPTY;
    }
}
