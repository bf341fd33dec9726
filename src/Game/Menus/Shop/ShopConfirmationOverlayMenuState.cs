/*
 * Tells the player that a purchase went through and offers to put the item on if it can be worn.
 * Show pushes the screen onto the stack and then hands it the item through LoadItemData, and
 * OnPrefabLoaded fills in the reward stage, name and icon from it. Each button ends in
 * CloseWithAnim, but EquipSkinItem first changes the avatar's look and saves it.
 */
using PawBrawl.App.Flow;
using PawBrawl.App.Items;
using PawBrawl.App.Screens;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Rewards;
using PawBrawl.Online.Loadouts;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Shop;

/// <summary>It is bought, and clothes can be put on at once.</summary>
[StateOf<GameAppState>]
public sealed class ShopConfirmationOverlayMenuState : BaseShopMenuState
{
    CatalogItemData? m_CatalogItemData;

    public ShopConfirmationOverlayMenuState() : base(EPBAppState.ShopConfirmationScreenOverlay) => m_BackgroundBehaviour = EBackBehaviour.Hidden;

    public static void Show(FSM fsm, CatalogItemData item, Action? onExitState = null) =>
        Open<ShopConfirmationOverlayMenuState>(fsm, EPBAppState.ShopConfirmationScreenOverlay, onExitState, FSM.EStack.Push)?.LoadItemData(item);

    public void LoadItemData(CatalogItemData item) => m_CatalogItemData = item;

    public override void Enter()
    {
        base.Enter();
        LockedBlackFadeOut();
    }

    /// <summary>The avatar wears it from now on.</summary>
    public void EquipSkinItem()
    {
        // Without an item or an avatar skin nothing is put on or saved, yet the screen still
        // closes.
        if (m_CatalogItemData is { } item && FashionGameDataManager.Instance.GetAvatarSkin() is { } look)
        {
            Outfits.PutOn(look, item);
            ClientPlayFabManager.UserDataModule?.SaveUserData();
        }
        CloseWithAnim();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        if (m_CatalogItemData is not { } item) return;
        m_GuiPrefab!.Get<RewardStage>().Live()?.Show(new PossibleReward(item, 1, 1));
        if (m_GuiPrefab.Find("PurchaseSuccessfulText")?.Get<Text>() is { } text) text.Value = item.ItemName?.GetLocalizedText() ?? "";
        if (m_GuiPrefab.Find("Icon")?.Get<Image>() is { } icon) ItemModels.Show(item, icon);
        // An item with no pieces to wear hides the whole panel, so EquipSkinItem is not offered
        // for it.
        m_GuiPrefab.Find("EquipItemPanel")?.SetActive(Outfits.PiecesOf(item).Any());
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name.Contains("CloseButton") || button.Name.Contains("LaterButton")) CloseWithAnim();
        else if (button.Name.Contains("EquipNowButton")) EquipSkinItem();
        else return false;
        return true;
    }
}
