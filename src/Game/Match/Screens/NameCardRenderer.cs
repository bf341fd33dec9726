using PawBrawl.App.Panels;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Session;
using PawBrawl.UI.Looks;

namespace PawBrawl.Match.Screens;

/// <summary>A name card to choose: what it looks like, whether the player has it, and what a press on it leads to.</summary>
public sealed class NameCardRenderer : StateRenderer
{
    const string c_DefaultNameCard = "DefaultNameCard";

    Action<NameCardItemData>? m_OnClick;

    public NameCardItemData? CatalogItemData { get; private set; }

    /// <summary>Only buttons right below it are its own.</summary>
    public SceneObject? AttachedTransform { get; private set; }

    /// <param name="playerLevel">Cards that come with a level are judged by it alone.</param>
    public void InitializeContent(SceneObject transform, NameCardItemData card, bool isSelected, int playerLevel, Action<NameCardItemData> updateNameCardSelection,
        Action<NameCardItemData> purchaseNameCardCallback, Action<NameCardItemData> showUnlockLevelCallback, Action<NameCardItemData> showUnlockByConditionCallback)
    {
        (AttachedTransform, CatalogItemData) = (transform, card);
        if (FindComponent<Text>(out var name, "NameCardName")) name.Value = card.ItemName?.GetLocalizedText() ?? "";
        if (FindComponent<Image>(out var image, "Center")) CardView.Show(card.FriendlyID!, image);
        UpdateSelection(isSelected);
        bool isOwned = card.UnlockLevel != 0 ? playerLevel >= card.UnlockLevel
            : card.FriendlyID == c_DefaultNameCard || ClientPlayFabManager.InventoryItemManager?.HasItemByFriendlyID(card.FriendlyID) == true;
        bool isSold = !isOwned && card is { UnlockLevel: 0, UniqueUnlock: false };
        bool costsCrystals = isSold && card.GetCurrencyType() == ECollectableType.Coin;
        Show("LockImg", !isOwned);
        Show("CrystalImg", costsCrystals);
        Show("LumiteImg", isSold && !costsCrystals);
        m_OnClick = isOwned ? updateNameCardSelection : isSold ? purchaseNameCardCallback : card.UnlockLevel != 0 ? showUnlockLevelCallback : showUnlockByConditionCallback;
    }

    public void UpdateSelection(bool isSelected) => Show("Outline", isSelected);

    public override bool OnUIButton(Button button)
    {
        base.OnUIButton(button);
        if (CatalogItemData == null || button.Object.Parent != AttachedTransform) return false;
        m_OnClick?.Invoke(CatalogItemData);
        return true;
    }

    void Show(string name, bool shown)
    {
        if (FindGameObject(out var mark, name)) mark.SetActive(shown);
    }
}
