using PawBrawl.App.Panels;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Shop;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>What is said of the thing on the stage: its name, how rare it is, and what can be done with it. What costs something says how much.</summary>
public abstract class StageDisplayRenderer<T> : DisplayRenderer<T>
{
    Text? m_NameText;
    SceneObject? m_Rarity, m_Plate;
    string m_EquipText = "";

    /// <summary>The filter hides what was chosen.</summary>
    protected bool m_IsNothingChosen;

    /// <summary>The thing that the unlock button sells.</summary>
    protected CatalogItemData? m_Shown;

    /// <summary>On the button of what the player uses already.</summary>
    protected virtual string EquippedTextId => "Ui_Equipped";

    /// <summary>Also of nothing, which has no rarity.</summary>
    protected void ShowItem(CatalogItemData? item, string? name = null)
    {
        m_Shown = item;
        if (m_NameText != null) m_NameText.Value = name ?? item?.ItemName?.GetLocalizedText() ?? Localization.GetLocalizedText("Ui_Nothing");
        ShowRarity(item?.Rarity ?? EItemRarity.None);
    }

    protected void ShowRarity(EItemRarity rarity)
    {
        if (m_Rarity == null) return;
        m_Rarity.SetActive(rarity != EItemRarity.None);
        if (rarity == EItemRarity.None) return;
        m_Rarity.Get<Image>()!.Style = "pill-" + rarity.ToString().ToLowerInvariant();
        m_Rarity.Get<Caption>()!.Text = Localization.GetLocalizedText(rarity.ToString());
    }

    /// <summary>The price on the button is the one that will be paid.</summary>
    protected override void UpdateButtons()
    {
        base.UpdateButtons();
        if (m_EquipBtn.Live()?.Get<Caption>() is { } caption) caption.Text = m_IsEquiped ? Localization.GetLocalizedText(EquippedTextId) : m_EquipText;
        if (!m_IsOwned && m_Shown != null) m_UnlockBtn.Live()?.ShowPrice(m_Shown);
        if (m_IsNothingChosen) base.EnableNoSelectionMode(true);
    }

    public override void EnableNoSelectionMode(bool enable)
    {
        m_IsNothingChosen = enable;
        base.EnableNoSelectionMode(enable);
        m_NoSelectionRoot.Live()?.SetActive(enable);
        m_Plate.Live()?.SetActive(!enable);
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        (m_NameText, m_Rarity, m_Plate) = (Root!.Find("NameText")?.Get<Text>(), Root.Find("Rarity"), Root.Find("Plate"));
        m_EquipText = m_EquipBtn.Live()?.Object.Find("Label")?.Get<Text>()?.Value ?? "";
    }
}
