/*
 * Tells the player that he is short of a currency, with a look and a closing button that depend on
 * which one it is. Show plays the notice sound, pushes the pop-up and sets the currency, which
 * OnPrefabLoaded then reads to dress the prefab. Both closing buttons do the same thing.
 */
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Menus.Shop;

/// <summary>The player has too little of a currency: says where there is more.</summary>
[StateOf<GameAppState>]
public sealed class ShopInsufficientBalancePopUpMenuState : BaseShopMenuState
{
    ECollectableType m_CurrencyType = ECollectableType.None;

    public ShopInsufficientBalancePopUpMenuState() : base(EPBAppState.ShopInsufficientBalancePopUp) => (m_BackgroundBehaviour, IsFullscreenState) = (EBackBehaviour.Hidden, false);

    public static void Show(FSM fsm, ECollectableType currency, Action? onExitState = null)
    {
        new SoundEvent(EFmodEvent.Menu_PopUp_Notice).Play();
        if (Open<ShopInsufficientBalancePopUpMenuState>(fsm, EPBAppState.ShopInsufficientBalancePopUp, onExitState, FSM.EStack.Push) is { } screen) screen.m_CurrencyType = currency;
    }

    public override void Enter()
    {
        base.Enter();
        LockedBlackFadeOut();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        // Whatever is not CoinPremium counts as crystals, even None. Exactly one of the two
        // closing buttons is therefore switched on.
        bool isCrystal = m_CurrencyType != ECollectableType.CoinPremium;
        m_GuiPrefab!.Find("ShopNoButton")?.SetActive(!isCrystal);
        m_GuiPrefab.Find("ShopCloseButton")?.SetActive(isCrystal);
        if (m_GuiPrefab.Find("Frame")?.Get<Image>() is { } frame) frame.Style = isCrystal ? "slot-orchid" : "slot-ice";
        // For crystals Coin is put in place of m_CurrencyType, so None never reaches the lookup.
        // The enum's name serves as the friendly ID.
        if (m_GuiPrefab.Find("Currency")?.Get<Image>() is { } icon) icon.Sprite = CatalogItemManager.Current?.GetItemByFriendlyID(((EShopCurrencyType)(isCrystal ? ECollectableType.Coin : m_CurrencyType)).ToString())?.Sprite;
        if (isCrystal && m_GuiPrefab.Find("ShopInfomationText")?.Get<Text>() is { } text) text.Value = Localization.GetLocalizedText("Shop.NotEnoughCrystals");
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (!button.Name.Contains("CloseButton") && !button.Name.Contains("ShopNoButton")) return false;
        CloseWithAnim();
        return true;
    }
}
