using System.Globalization;
using PawBrawl.App.Collectables;
using PawBrawl.App.PopUps;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Menus.Shop;

/// <summary>
/// What is about to be bought, and for how much, in a pop-up of its own. Waits for its first user; shops ask with
/// <see cref="ShopConfirmationPopUpMenuState"/>.
/// </summary>
public sealed class PurchaseItemPopupContent : PopupDataContent<PurchaseItemPopupContent>
{
    CatalogItemData? m_Item;

    protected override void OnStart()
    {
        base.OnStart();
        m_Item = GetData<CatalogItemData>();
        if (m_Item == null) return;
        Show("ItemImage", m_Item.Sprite);
        Show("CurrencyIcon", CollectableUI.LoadIcon(m_Item.GetCurrencyType()));
        if (Object.Find("PrizeLabelButton")?.Get<Text>() is { } price) price.Value = m_Item.GetStorePrice().ToString(CultureInfo.InvariantCulture);
    }

    void Show(string place, Sprite? picture)
    {
        if (picture != null && Object.Find(place)?.Get<Image>() is { } image) image.Sprite = picture;
    }
}
