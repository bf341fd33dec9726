/*
 * Shows a buddy's skin with rarity, name and picture, in variants that differ by small overrides.
 * BuddySkinCard.OnDataChanged does the drawing and asks the virtual ItemName for the text, so a
 * variant can change the name without drawing anything itself.
 */
using PawBrawl.App.Cards;
using PawBrawl.App.Items;
using PawBrawl.Data.Skins;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>A buddy in one of its skins.</summary>
public class BuddySkinCard : BaseCatalogItemCardRenderer
{
    Text? m_ItemNameText;
    Image? m_SkinImage;

    protected virtual string ItemName => Data.ItemName?.GetLocalizedText() ?? "";

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        OwnerShip = EOwnerShip.OWNED;
        (m_ItemNameText, m_SkinImage) = (Root!.Find("ItemName")?.Get<Text>(), Root.Find("ItemImage")?.Get<Image>());
    }

    protected override void OnDataChanged()
    {
        base.OnDataChanged();
        ShowRarity(Data.Rarity);
        if (m_ItemNameText != null) m_ItemNameText.Value = ItemName;
        if (m_SkinImage != null) ItemModels.Show(Data, m_SkinImage);
    }
}

/// <summary>The buddy as it is, without a skin.</summary>
public sealed class EmptyBuddySkinCard : BuddySkinCard
{
    protected override string ItemName => Localization.NameOf((Data as BuddySkinCatalogItemData)?.Buddy);
}

/// <summary>A skin that has to be bought first.</summary>
public sealed class LockedBuddySkinCard : BuddySkinCard
{
    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        // After the base call, which sets OWNED and would otherwise win.
        OwnerShip = EOwnerShip.LOCKED;
    }

    protected override void OnDataChanged()
    {
        // Set before the base draws, and written into the data item itself, so others that hold
        // the same item see it locked too.
        Data.IsLocked = true;
        base.OnDataChanged();
    }
}
