using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Menus.Shop.Essential;

/// <summary>The tab of a section. It and all that belongs to the section bear the section's name.</summary>
public sealed class ShopSectionHandler : TQBehaviour
{
    public void SetUpSectionButton(CatalogItemData shop)
    {
        Object.Name = shop.ItemName?.GetLocalizedText() ?? "";
        if (FindComponent<Text>(out var label, "TabText")) label.Value = Object.Name;
    }

    public void HighlightTab() => Get<Toggle>()!.IsOn = true;
}

/// <summary>The words above a section's goods.</summary>
public sealed class ShopTitleHandler : TQBehaviour
{
    public void SetUpTitle(CatalogItemData shop)
    {
        Object.Name = shop.ItemName?.GetLocalizedText() ?? "";
        if (FindComponent<Text>(out var title, "SectionTitle")) title.Value = Object.Name;
    }
}
