/*
 * Opens the reward pop-ups and orders what follows them. Data is queued before the pop-up opens,
 * because its content reads it on creation. After CreateRewardPopup and DisplayLevelUpPopup,
 * closing lets currencies fly where wanted, then RefreshModule marks the inventory as pending, and
 * CheckModulesRefreshOnPopupClosed runs the caller's callback at once or when the refresh has
 * ended. Checked before it is marked, the inventory would pass as up to date.
 */
using System.Numerics;
using PawBrawl.App.Boot;
using PawBrawl.App.Collectables;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Session;
using PawBrawl.Services.Screens;
using CatalogItemData = PawBrawl.Data.Items.CatalogItemData;
using PlayerLevelUpData = Tarvo.Data.PawBrawl.PlayerLevelUpData;

namespace PawBrawl.Menus.Rewards;

/// <summary>
/// Tells the player what was won: a pop-up with the rewards, currencies that fly to their counters when it closes, and only
/// then, with the inventory up to date, whatever the caller wants to go on with.
/// </summary>
public static partial class PopUpHelper
{
    const string c_InventoryItemRewardPopupPath = "PawBrawl/Reward/InventoryItemRewardPopUp", c_LevelUpPopupPath = "PawBrawl/LevelUpPopUp";
    const string c_AutoConsummableRewardPopupPath = "PawBrawl/Reward/AutoConsummableRewardPopUp";
    const string c_RewardObtainedKey = "RewardPopupObtained", c_RewardPurchasedKey = "RewardPopupPurchased";
    const string c_DebugText = "Reward popup", c_Currency = "currency", c_LevelData = "LevelData";
    /// <summary>
    /// Upper limit for the objects that fly for one currency.
    /// </summary>
    const int c_CollectableAmount = 40;

    /// <param name="stackItem">Makes one line of all with the same item.</param>
    /// <param name="isRewardPurchased">Decides the title, unless one is given.</param>
    /// <param name="currencyAnimation">Currencies fly to their counters; the inventory has them already.</param>
    /// <param name="since">See <see cref="RefreshModule"/>; now without it.</param>
    public static void CreateRewardPopup(PossibleReward[] rewards, bool stackItem, bool isRewardPurchased, Action? onValidation, string? nameTitle = null, bool currencyAnimation = false, int? since = null)
    {
        // Taken before the pop-up opens, so that RefreshModule can tell whether the inventory was
        // refreshed while it was open.
        since ??= ClientPlayFabManager.InventoryModule?.Moment;
        // Lines of 1 to 2 and 3 to 3 for one item become a single line of 4 to 5; its other values
        // come from the first. Close and Finish capture the parameter, so they work with the
        // merged lines too.
        if (stackItem) rewards = [.. rewards.GroupBy(r => r.Item).Select(g => g.First() with { MinQuantity = g.Sum(r => r.MinQuantity), MaxQuantity = g.Sum(r => r.MaxQuantity) })];
        nameTitle ??= Localization.GetLocalizedText(isRewardPurchased ? c_RewardPurchasedKey : c_RewardObtainedKey);
        DisplayInventoryItemEarned(rewards, Close, nameTitle);

        void Close()
        {
            if (!currencyAnimation)
            {
                Finish();
                return;
            }
            LoadingScreen.Instance.Show(look: ELoadingScreen.Invisible);
            PlayCurrencyAnimations(rewards, () =>
            {
                // Hidden before Finish, which may show the same screen again for the refresh;
                // hiding it afterwards would take that one away.
                LoadingScreen.Instance.Hide();
                Finish();
            });
        }

        void Finish()
        {
            RefreshModule(EModuleType.Inventory, rewards, currencyAnimation, since);
            CheckModulesRefreshOnPopupClosed(onValidation);
        }
    }

    /// <summary>What a purchase has brought: the parts of a bundle, or the item itself.</summary>
    public static void CreateRewardPopUpWithCatalogItem(CatalogItemData item, int TotalNumberOfPurchasedItem, Action? onValidation, bool currencyAnimation, int? since = null)
    {
        bool isBundle = item.ItemReferences.Count > 0;
        // Three bundles that each hold 50 of an item give a line of 150; a reference without an
        // amount counts as 0.
        PossibleReward[] rewards = isBundle
            ? [.. item.ItemReferences.Values.Select(r => Line(CatalogItemManager.Current?.GetItemByID(r.Id), TotalNumberOfPurchasedItem * (r.Amount ?? 0)))]
            : [Line(CatalogItemManager.Current?.GetItemByFriendlyID(item.FriendlyID), 1)];
        // A free item gets the title for obtained rewards. Only bundles let currencies fly, so for
        // a single item the refresh does not leave currency out.
        CreateRewardPopup(rewards, false, item.GetStorePrice() > 0, onValidation, null, isBundle && currencyAnimation, since);

        static PossibleReward Line(CatalogItemData? entry, int quantity) => new(entry, quantity, quantity);
    }

    public static void DisplayLevelUpPopup(PossibleReward[] inventoryItemEarned, PlayerLevelUpData levelUpData, Action? callback, string popupTitle)
    {
        var sorted = SortPossibleRewards(inventoryItemEarned)!;
        int? since = ClientPlayFabManager.InventoryModule?.Moment;
        // The rewards go under the default key, where the content's Rewards looks, and the level
        // data under the key that LevelUpPopUpContent asks for.
        RewardPopupContent<InventoryItemRewardDisplay>.AddNextData(new Dictionary<string, object?> { [LevelUpPopUpContent.c_DefaultData] = sorted, [c_LevelData] = levelUpData });
        // On closing, the refresh waits for the last currency to land, and the callback in turn
        // for the refresh.
        Main.PopUp("", c_DebugText, popupTitle, onRetry: callback, onCancel: callback, onClose: () => PlayCurrencyAnimations(sorted, () =>
        {
            RefreshModule(EModuleType.Inventory, sorted, ignoreCurrency: true, since);
            CheckModulesRefreshOnPopupClosed(callback);
        }), popupVariant: c_LevelUpPopupPath);
    }

    public static void DisplayInventoryItemEarned(PossibleReward[] rewards, Action? callback, string popupTitle)
    {
        RewardPopupContent<InventoryItemRewardDisplay>.AddNextData(SortPossibleRewards(rewards));
        Open(popupTitle, callback, c_InventoryItemRewardPopupPath);
    }

    public static void DisplayAutoConsumableEarned(PossibleReward[] rewards, Action? callback, string popupTitle)
    {
        // These keep the order they were given in, and no refresh is started for them here.
        RewardPopupContent<AutoConsumableItemRewardDisplay>.AddNextData(rewards);
        Open(popupTitle, callback, c_AutoConsummableRewardPopupPath);
    }

    /// <summary>The largest amounts first, then the rarest.</summary>
    public static PossibleReward[]? SortPossibleRewards(PossibleReward[]? rewards) =>
        rewards?.OrderByDescending(r => r.MaxQuantity).ThenByDescending(r => r.CatalogItemData?.Rarity ?? EItemRarity.None).ToArray();

    /// <summary>At once without currencies.</summary>
    public static void PlayCurrencyAnimations(PossibleReward[] rewards, Action onEndAnimation)
    {
        var currencies = Array.FindAll(rewards, IsCurrency);
        // Counts the currencies that have landed, so that onEndAnimation runs once, with the last:
        // of two, the first makes it 1 and the second 2.
        int ended = 0;
        var screen = World.Get<UserInterface>().ScreenSize;
        // IsCurrency has already ruled out missing catalogue data. IGC flies as coins, any other
        // currency as premium ones. On a screen of 1920 by 1080 they start at 960, 360.
        foreach (var currency in currencies)
            CollectableInventoryManager.CollectWithAnim(currency.CatalogItemData!.ContentType == EItemContentType.IGC ? ECollectableType.Coin : ECollectableType.CoinPremium,
                currency.MaxQuantity, new Vector2((int)screen.X / 2, (int)screen.Y / 3), true, CollectableCount(currency.MaxQuantity), () => { if (++ended == currencies.Length) onEndAnimation(); });
        // The loop has no one to call back when there are no currencies, and the caller would wait
        // forever.
        if (currencies.Length == 0) onEndAnimation();
    }

    /// <summary>
    /// Limits what flies, not what is won: 300 fly as 40, 25 as 25.
    /// </summary>
    public static int CollectableCount(int quantity) => Math.Min(quantity, c_CollectableAmount);

    /// <summary>
    /// A missing reward, missing catalogue data and a quantity of zero all fail the pattern, so
    /// after it CatalogItemData can be used without a check.
    /// </summary>
    internal static bool IsCurrency(PossibleReward reward) => reward is { CatalogItemData.ItemType: c_Currency, MaxQuantity: > 0 };

    static void Open(string title, Action? callback, string variant) =>
        Main.PopUp("", c_DebugText, title, onRetry: callback, onCancel: callback, onClose: callback, popupVariant: variant);
}
