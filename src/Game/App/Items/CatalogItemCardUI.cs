using PawBrawl.App.Panels;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;

namespace PawBrawl.App.Items;

/// <summary>An item with its name and a text of the screen's own. Waits for its first user.</summary>
public class CatalogItemCardUI : BaseUI
{
    protected Text? m_TitleText;
    protected InventoryItemIcon? m_ItemIcon;
    Text? m_CustomInfoText;

    [NotSetting] public string CustomText { get => m_CustomInfoText.Live()?.Value ?? ""; set => SetCustomText(value); }
    public FriendlyID? Item { get; private set; }

    public void SetCatalogItem(FriendlyID id)
    {
        Item = id;
        m_ItemIcon.Live()?.SetItem(id);
        if (m_TitleText != null) m_TitleText.Value = Localization.GetLocalizedText("MG_Item_" + id);
    }

    public void SetCustomText(string text)
    {
        if (m_CustomInfoText != null) m_CustomInfoText.Value = text;
    }

    public void EnableCustomText(bool enable) => m_CustomInfoText.Live()?.Object.SetActive(enable);
    public void EnableCustomTextContainer(bool enable) => m_CustomInfoText.Live()?.Object.Parent.Live()?.SetActive(enable);

    protected override void FindComponents()
    {
        base.FindComponents();
        (m_TitleText, m_CustomInfoText) = (Object.Find("TitleText")?.Get<Text>(), Object.Find("CustomInfoText")?.Get<Text>());
        m_ItemIcon = Object.Find("InventoryItemIcon")?.Get<InventoryItemIcon>();
    }
}

/// <summary>An owned item, and how many of it.</summary>
public class InventoryItemCardUI : CatalogItemCardUI
{
    InventoryItemData? m_Data;

    [NotSetting] public InventoryItemData? Data { get => m_Data; set { if (value != null) SetData(value); } }

    public void SetData(InventoryItemData item)
    {
        if (m_Data != null) m_Data.OnUpdated -= OnDataChanged;
        m_Data = item;
        item.OnUpdated += OnDataChanged;
        OnDataChanged(item);
    }

    protected virtual void OnDataChanged(Entity item)
    {
        m_ItemIcon.Live()?.SetData(m_Data!);
        if (Object.Find("QuantityText")?.Get<Text>() is { } quantity) quantity.Value = m_Data!.Quantity.ToString(DisplayHelper.CurrentCultureInfo);
        if (m_TitleText != null) m_TitleText.Value = m_Data!.CatalogItemData.ItemName?.GetLocalizedText() ?? "";
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (m_Data != null) m_Data.OnUpdated -= OnDataChanged;
    }
}
