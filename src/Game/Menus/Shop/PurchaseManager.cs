using PawBrawl.App.Boot;
using PawBrawl.App.Collectables;
using PawBrawl.App.Flow;
using PawBrawl.Data.Items;
using PawBrawl.Menus.Rewards;
using PawBrawl.Online.Analytics;
using PawBrawl.Online.Session;
using PawBrawl.Services.Screens;

namespace PawBrawl.Menus.Shop;

/// <summary>
/// Everything that the player buys, claims or exchanges goes through here: the question, the balance, the request, and what he
/// sees of it. One purchase runs at a time; what is asked for meanwhile, such as by a second press, is ignored.
/// </summary>
public sealed class PurchaseManager : TQBehaviourManager<PurchaseManager>
{
    const string c_Processing = "ProcessingPurchase";

    /// <summary>By the shops' catalog ids, in the order in which they are asked; none for what the catalog lacks.</summary>
    readonly OrderedDictionary<string, List<CatalogItemData?>> m_AllPurchasableItems = [];

    CatalogItemData? m_CurrentPurchasingItem;
    int m_TotalNumberOfPurchasedItem = 1, m_TotalPrice;
    string m_IGCCurrency = "", m_PGCCurrency = "";
    bool m_IsWaiting, m_IsQuiet;

    /// <summary>Of the inventory, when the purchase was sent.</summary>
    int? m_SentAt;
    Action? OnPurchaseSuccessfulOverloadCallback;
    Action<string>? OnPurchaseFailedOverloadCallback;

    public delegate void OnPurchaseSuccess(CatalogItemData item);

    /// <summary>The player has seen what he bought, and his inventory has it.</summary>
    public event OnPurchaseSuccess? OnPurchaseSuccessHandler;

    /// <summary>Nothing came of it, and the player is told why.</summary>
    public event Action? OnPurchaseRefused;

    /// <summary>What is sold, and for how much, was asked for anew.</summary>
    public event Action? OnOffersRefreshed;

    public bool IsCurrenciesInitialized => m_IGCCurrency.Length > 0 && m_PGCCurrency.Length > 0;

    /// <summary>Everything that stores and the essential shop sell, by the catalog as it is now.</summary>
    public void InitializePurchasableItems()
    {
        m_AllPurchasableItems.Clear();
        (m_IGCCurrency, m_PGCCurrency) = ("", "");
        if (CatalogItemManager.Current is not { } catalog) return;
        foreach (var shop in catalog.GetItemsByType(EItemContentType.Store).Concat(catalog.GetItemsByType(EItemContentType.EssentialShop)))
            m_AllPurchasableItems[shop.Id.ToString()] = [.. shop.ItemReferences.Keys.Select(id => catalog.GetItemByID(id))];
    }

    /// <summary>Whoever is refused may have seen deals that are over, and at midnight, by universal time, there are others.</summary>
    public void RefreshOffers() => ClientPlayFabManager.CatalogModule?.Refresh(() =>
    {
        InitializePurchasableItems();
        OnOffersRefreshed?.Invoke();
    }, null);

    /// <summary>The same as long as the same things are sold for the same prices.</summary>
    public string DescribeOffers() => string.Join('\n', (CatalogItemManager.Current?.GetAll() ?? []).SelectMany(static shop => shop.ItemReferences.Values.Select(offer =>
        $"{shop.Id} {offer.Id} {string.Join(' ', offer.PriceOptions.SelectMany(static price => price.Amounts))}")));

    /// <summary>The first shop that sells an item. None when no store does: fashion shops are not asked.</summary>
    public string? GetStoreIDFromCatalogItemData(CatalogItemData item)
    {
        foreach (var (shop, items) in m_AllPurchasableItems)
            if (items.Exists(sold => sold != null && sold.Id == item.Id)) return shop;
        return null;
    }

    /// <summary>Lets an item know its shop, so that it has a price. One that was picked in a shop is bought there or not at all.</summary>
    /// <returns>False when it is not sold.</returns>
    public bool FindShop(CatalogItemData item)
    {
        if (item.FromShop.Length == 0) item.FromShop = GetStoreIDFromCatalogItemData(item) ?? "";
        return item.IsSold;
    }

    /// <summary>For one of it.</summary>
    public bool CheckSufficientBalance(CatalogItemData item) => CheckSufficientBalance(item.GetCurrencyType(), item.GetPrice());

    public bool CheckSufficientBalance(ECollectableType currency, int price)
    {
        if (currency is not (ECollectableType.Coin or ECollectableType.CoinPremium))
        {
            TQLog.Error("No such currency tag exists!!");
            currency = ECollectableType.Coin;
        }
        return ClientPlayFabManager.InventoryItemManager?.GetItemByFriendlyID(NameOf(currency)) is { InventoryItem.Amount: { } amount } && amount >= price;
    }

    public void GetCurrencyIds()
    {
        m_IGCCurrency = IdOf(EShopCurrencyType.Crystal);
        m_PGCCurrency = IdOf(EShopCurrencyType.Lumite);

        static string IdOf(EShopCurrencyType currency) => CatalogItemManager.Current?.GetItemByFriendlyID(currency.ToString())?.Id.ToString() ?? "";
    }

    /// <summary>Asks the player whether he wants it, or how much of a currency.</summary>
    /// <param name="card">The card it was picked on.</param>
    public void OpenShopItemConfirmationScreen(CatalogItemData item, ShopIndividualCard? card = null)
    {
        if (!FindShop(item)) TellNotSold(item);
        else if (GameAppState.ActiveSubFsm is not { } fsm) return;
        else if (item.ContentType == EItemContentType.CurrencyExchange) ZenithCrystalExchangeMenuState.Show(fsm);
        else if (item.ContentType is EItemContentType.BuddySkin or EItemContentType.Buddy) ShopConfirmationBuddyPopUpMenuState.Show(fsm, item, false, null);
        else ShopConfirmationPopUpMenuState.Show(fsm, item);
    }

    /// <summary>Nobody pays another price than he has seen: he is told, and asked again.</summary>
    public bool IsPriceSeen(CatalogItemData item, int seen, Action askAgain)
    {
        // What is not sold any more has no price; buying it says so.
        if (!FindShop(item) || item.GetPrice() == seen) return true;
        OnPurchaseRefused?.Invoke();
        Main.PopUpInfo(Localization.GetLocalizedText("Shop.NewPrice"), onExitPopup: askAgain, popupVariant: "PawBrawl/Common/InfoBluePopup");
        return false;
    }

    /// <summary>Buys one, or tells the player what he is short of. Callbacks count only when both are given.</summary>
    /// <param name="fail">Given words for the player, who sees them as well.</param>
    public void PurchaseItem(CatalogItemData item, Action? success = null, Action<string>? fail = null)
    {
        if (IsBusy()) return;
        if (!FindShop(item))
        {
            TellNotSold(item);
            OnPurchaseRefused?.Invoke();
            return;
        }
        var currency = item.GetCurrencyType();
        if (!CheckSufficientBalance(item))
        {
            TQLog.Log("Shop", "Insufficient Balance");
            if (GameAppState.ActiveSubFsm is { } fsm) ShopInsufficientBalancePopUpMenuState.Show(fsm, currency);
            OnPurchaseRefused?.Invoke();
        }
        else if (currency == ECollectableType.CoinPremium) PurchaseItemWithPGC(item, item.FromShop, success, fail);
        else if (currency == ECollectableType.Coin) PurchaseItemWithIGC(item, item.FromShop, success, fail);
    }

    /// <summary>Without a look at the balance.</summary>
    public void PurchaseItemWithIGC(CatalogItemData item, string shopId, Action? success, Action<string>? fail) => Send(item, shopId, EShopCurrencyType.Crystal, 1, success, fail);

    /// <summary>Does nothing when the player has too little.</summary>
    public void PurchaseItemWithPGC(CatalogItemData item, string shopId, Action? success, Action<string>? fail)
    {
        if (CheckSufficientBalance(item)) Send(item, shopId, EShopCurrencyType.Lumite, 1, success, fail);
    }

    /// <summary>Takes something that costs nothing but has to be earned.</summary>
    /// <param name="isQuiet">The player did not ask for it, so he need not know that he does not get it.</param>
    public void ClaimItem(CatalogItemData item, string storeID, Action? success, Action<string>? fail, bool isQuiet = false)
    {
        if (IsBusy()) return;
        item.FromShop = storeID;
        if (item.GetPrice() != 0)
        {
            TQLog.Error($"{item.FriendlyID} is no gift");
            return;
        }
        m_IsQuiet = isQuiet;
        PurchaseItemWithIGC(item, storeID, success, fail);
    }

    /// <summary>Lumite into crystals.</summary>
    /// <param name="amount">How many of the bundle.</param>
    public void ExchangeZenithForCrystals(CatalogItemData bundle, int amount, Action? success = null, Action<string>? fail = null)
    {
        if (amount <= 0 || IsBusy() || !FindShop(bundle)) return;
        if (CheckSufficientBalance(bundle.GetCurrencyType(), bundle.GetPrice() * amount)) Send(bundle, bundle.FromShop, EShopCurrencyType.Lumite, amount, success, fail);
        else if (GameAppState.ActiveSubFsm is { } fsm) ShopInsufficientBalancePopUpMenuState.Show(fsm, ECollectableType.CoinPremium);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (!IsRegistered) return;
        BackendPurchaseManager.OnBackendPurchaseSuccessfulHandler += OnPurchaseSuccessfulSuccessfulCallback;
        BackendPurchaseManager.OnBackendPurchaseFailedHandler += OnPurchaseFailedCallback;
        ClientPlayFabManager.AllDataRequestSuccess += InitializePurchasableItems;
        InitializePurchasableItems();
    }

    protected override void OnDestroyed()
    {
        BackendPurchaseManager.OnBackendPurchaseSuccessfulHandler -= OnPurchaseSuccessfulSuccessfulCallback;
        BackendPurchaseManager.OnBackendPurchaseFailedHandler -= OnPurchaseFailedCallback;
        ClientPlayFabManager.AllDataRequestSuccess -= InitializePurchasableItems;
        base.OnDestroyed();
    }

    static string NameOf(ECollectableType currency) => ((EShopCurrencyType)currency).ToString();

    /// <summary>Such as a deal that ended while the player thought about it.</summary>
    static void TellNotSold(CatalogItemData item)
    {
        if (item.FromShop.Length > 0) Main.PopUpInfo(Localization.GetLocalizedText("Shop.NotSold"), popupVariant: "PawBrawl/Common/InfoBluePopup");
        else TQLog.Error($"{item.FriendlyID}: ITEM NOT FOUND LISTED ON STORES");
    }

    bool IsBusy()
    {
        if (m_IsWaiting) TQLog.Log("Shop", $"{m_CurrentPurchasingItem?.FriendlyID} is being bought");
        return m_IsWaiting;
    }

    void Send(CatalogItemData item, string shopId, EShopCurrencyType currency, int amount, Action? success, Action<string>? fail)
    {
        if (IsBusy()) return;
        if (!IsCurrenciesInitialized) GetCurrencyIds();
        if (success != null && fail != null) (OnPurchaseSuccessfulOverloadCallback, OnPurchaseFailedOverloadCallback) = (success, fail);
        (m_CurrentPurchasingItem, m_TotalNumberOfPurchasedItem, m_TotalPrice, m_IsWaiting) = (item, amount, item.GetPrice() * amount, true);
        m_SentAt = ClientPlayFabManager.InventoryModule?.Moment;
        LoadingScreen.Instance.Show(Localization.GetLocalizedText(c_Processing));
        BackendPurchaseManager.PurchaseItem(item, currency == EShopCurrencyType.Lumite ? m_PGCCurrency : m_IGCCurrency, currency.ToString(), shopId, amount);
    }

    void OnPurchaseSuccessfulSuccessfulCallback(bool purchaseWithIGC)
    {
        if (m_CurrentPurchasingItem == null) return;
        // What was asked for meanwhile may know of the price already, or come later and know nothing of it.
        if (m_SentAt is not { } moment || ClientPlayFabManager.InventoryModule is not { } owned || owned.IsUntouchedSince(moment)) Finish(purchaseWithIGC, isPaid: false);
        else owned.Refresh(() => Finish(purchaseWithIGC, isPaid: true), _ => Finish(purchaseWithIGC, isPaid: false));
    }

    /// <param name="isPaid">The inventory has it, and lacks its price.</param>
    void Finish(bool purchaseWithIGC, bool isPaid)
    {
        if (m_CurrentPurchasingItem is not { } item) return;
        var since = m_SentAt;
        int count = m_TotalNumberOfPurchasedItem, total = m_TotalPrice;
        var currency = purchaseWithIGC ? ECollectableType.Coin : ECollectableType.CoinPremium;
        LoadingScreen.Instance.Hide();
        new SoundEvent(purchaseWithIGC ? EFmodEvent.Menu_Reward_Shop_Standard : EFmodEvent.Menu_Reward_Shop_Premium).Play();
        if (total != 0 && !isPaid) CollectableUI.AddCollectableAmount(currency, -total);
        AmplitudeAnalytics.Instance.SendItemCheckoutSucceeded(item.ItemName?.GetLocalizedText() ?? "", total.ToString(), currency.ToString());
        var success = OnPurchaseSuccessfulOverloadCallback;
        Rest();
        success?.Invoke();
        if (GameAppState.ActiveSubFsm is { } fsm && Outfits.PiecesOf(item).Any())
        {
            PopUpHelper.RefreshModule(EModuleType.Inventory, [new PossibleReward(item, count, count)], ignoreCurrency: true, since);
            ShopConfirmationOverlayMenuState.Show(fsm, item, () => PopUpHelper.CheckModulesRefreshOnPopupClosed(Tell));
        }
        else PopUpHelper.CreateRewardPopUpWithCatalogItem(item, count, Tell, currencyAnimation: true, since);

        void Tell() => OnPurchaseSuccessHandler?.Invoke(item);
    }

    void OnPurchaseFailedCallback(string error)
    {
        var (fail, isQuiet) = (OnPurchaseFailedOverloadCallback, m_IsQuiet);
        LoadingScreen.Instance.Hide();
        Rest();
        // It may have been booked, with only the answer lost.
        if (ClientPlayFabManager.InventoryModule is { } owned) owned.Refresh(RefreshOffers, _ => RefreshOffers());
        else RefreshOffers();
        fail?.Invoke(error);
        OnPurchaseRefused?.Invoke();
        if (!isQuiet) Main.PopUpError(error);
    }

    /// <summary>Nothing of one purchase is left for the next.</summary>
    void Rest()
    {
        (m_CurrentPurchasingItem, m_TotalNumberOfPurchasedItem, m_IsWaiting, m_IsQuiet) = (null, 1, false, false);
        (OnPurchaseSuccessfulOverloadCallback, OnPurchaseFailedOverloadCallback) = (null, null);
    }
}
