using PawBrawl.App.Cards;
using PawBrawl.App.Items;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>Something that the player has: picture and name, in the colours of its rarity.</summary>
public class CatalogItemCardRenderer : BaseCatalogItemCardRenderer
{
    Text? m_ItemNameText;
    Image? m_Image;

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        OwnerShip = EOwnerShip.OWNED;
        (m_ItemNameText, m_Image) = (Root!.Find("ItemName")?.Get<Text>(), Root.Find("ItemImage")?.Get<Image>());
    }

    protected override void OnDataChanged()
    {
        base.OnDataChanged();
        ShowRarity(Data.Rarity);
        if (m_ItemNameText != null) m_ItemNameText.Value = Data.ItemName?.GetLocalizedText() ?? "";
        if (m_Image != null) ItemModels.Show(Data, m_Image);
    }
}

/// <summary>The same for what others have to be paid for.</summary>
public sealed class CatalogItemLockedCardRenderer : CatalogItemCardRenderer
{
    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        OwnerShip = EOwnerShip.LOCKED;
    }
}
