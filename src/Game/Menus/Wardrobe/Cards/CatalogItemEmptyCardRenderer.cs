using PawBrawl.App.Panels;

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
