using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Menus.Shop;

/// <summary>A button with the name of several things that are sold together. Waits for its first user.</summary>
public sealed class ShopBundleItemHandler : TQBehaviour
{
    Text m_LabelButton = null!;

    public void SetUpBundleButton(CatalogItemData item)
    {
        string name = item.ItemName?.GetLocalizedText() ?? "";
        if (m_LabelButton != null) m_LabelButton.Value = name;
        Object.Name = name;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponent(out m_LabelButton, "LabelButton");
    }
}
