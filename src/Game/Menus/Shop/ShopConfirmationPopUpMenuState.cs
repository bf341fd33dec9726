/*
 * Asks the player to confirm a purchase and shows the item, its price and what he already owns of
 * it. Show pushes the screen and sets the item, then OnPrefabLoaded looks up the controls before
 * the two display methods write to them. DisplayPurchaseElements keeps the price it has shown in
 * m_SeenPrice, and Buy hands that price to PurchaseManager so that nobody pays one he has not
 * seen. Derived classes can replace the purchase part and use the protected fields and helpers.
 */
using PawBrawl.App.Flow;
using PawBrawl.App.Items;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Analytics;

namespace PawBrawl.Menus.Shop;

/// <summary>The last question before something is bought: what it is, and what it costs.</summary>
[StateOf<GameAppState>]
public class ShopConfirmationPopUpMenuState : BaseShopMenuState
{
    const string c_Once = "NonConsumable";

    protected CatalogItemData? m_CatalogItemData;
    protected Text? m_QuestionText, m_ItemDescription;
    protected Button? m_BuyButton;
    /// <summary>
    /// Must stay the number written on the buy button, because Buy has it checked before the
    /// purchase.
    /// </summary>
    int m_SeenPrice;

    public ShopConfirmationPopUpMenuState() : this(EPBAppState.ShopConfirmationPopUp) { }
    protected ShopConfirmationPopUpMenuState(EPBAppState reference) : base(reference) => IsFullscreenState = false;

    /// <param name="item">Knows its shop.</param>
    public static void Show(FSM fsm, CatalogItemData item, Action? onExitState = null)
    {
        if (Open<ShopConfirmationPopUpMenuState>(fsm, EPBAppState.ShopConfirmationPopUp, onExitState, FSM.EStack.Push) is { } screen) screen.m_CatalogItemData = item;
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        (m_QuestionText, m_ItemDescription, m_BuyButton) = (Part<Text>("ShopInfomationText"), Part<Text>("ShopDescriptionText"), Part<Button>("ShopPurchaseButton"));
        // Both display methods take the item for granted, so they must not run without one.
        if (m_CatalogItemData == null) return;
        DisplayItemDescription();
        DisplayPurchaseElements();
    }

    public void DisplayItemDescription()
    {
        var item = m_CatalogItemData!;
        // A figure that can show the item replaces the flat picture. If there is none, or Show
        // does not return true, the picture is drawn instead.
        if (Part<GoodsFigure>("ShopItemFigure").Live()?.Show(item) == true) m_GuiPrefab!.Find("ShopItemImg")?.SetActive(false);
        else if (Part<Image>("ShopItemImg") is { } image) ItemModels.Show(item, image, isWhole: true);
        // The style name is built from the enum name, so a rarity called Epic would look for
        // "rarity-epic". The invariant lower case keeps that the same in every device language.
        if (Part<Image>("Frame") is { } frame) frame.Style = "rarity-" + item.Rarity.ToString().ToLowerInvariant();
        string kind = Localization.GetLocalizedText(item.ContentType.ToString());
        Write("ShopTitleText", Localization.GetLocalizedText("PurchaseUnlockItem", kind));
        if (m_QuestionText != null) m_QuestionText.Value = Localization.GetLocalizedText("PurchaseUnlockItemQuestion", kind);
        // Replaces the general question just written above, but only for a bundle that is partly
        // owned. When DescribeParts returns null the general question stays.
        if (m_QuestionText != null && item.CheckIfTagExists(c_Once) && DescribeParts(item) is { } parts) m_QuestionText.Value = parts;
        Write("ShopItemAmountText", item.ItemName?.GetLocalizedText() ?? "");
        if (m_ItemDescription != null) m_ItemDescription.Value = item.Description?.GetLocalizedText() ?? "";
    }

    /// <summary>The price, or that there is nothing to buy.</summary>
    public virtual void DisplayPurchaseElements()
    {
        var item = m_CatalogItemData!;
        // Something that can be bought once and is owned already loses its buttons and its
        // question. The method does not return here: the price is still noted and the visit still
        // reported.
        if (item.CheckIfTagExists(c_Once) && OwnedItems.Has(item))
        {
            TQLog.Log("Shop", "Item exists in inventory");
            m_GuiPrefab!.Find("ShopNoButton")?.SetActive(false);
            m_BuyButton.Live()?.Object.SetActive(false);
            m_QuestionText.Live()?.Object.SetActive(false);
            m_GuiPrefab!.Find("ItemExistsText")?.SetActive(true);
        }
        m_SeenPrice = item.GetPrice();
        var currency = item.GetCurrencyType();
        if (m_BuyButton.Live()?.Object is { } buy)
        {
            if (buy.Find("LabelButton")?.Get<Text>() is { } label) label.Value = DisplayHelper.DisplayWithThousandsSeparator(m_SeenPrice, "n0");
            buy.Find("IGCIcon")?.SetActive(currency == ECollectableType.Coin);
            buy.Find("PGCIcon")?.SetActive(currency == ECollectableType.CoinPremium);
        }
        // None is sent as an empty text. The cast of the others relies on both enums giving a
        // currency the same number.
        AmplitudeAnalytics.Instance.SendItemDetailPageVisted(item.FriendlyID?.ToString() ?? "", m_SeenPrice.ToString(), currency == ECollectableType.None ? "" : ((EShopCurrencyType)currency).ToString());
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name.Contains("ShopPurchaseButton")) Buy();
        else if (button.Name.Contains("CloseButton") || button.Name.Contains("ShopNoButton")) CloseWithAnim();
        else return false;
        return true;
    }

    /// <summary>Nobody is to pay for a whole bundle without knowing how little of it is new to him. None when all of it is, or nothing.</summary>
    static string? DescribeParts(CatalogItemData item)
    {
        // With three parts, owning one or two leads on to a text, while owning none or all three
        // gives null and keeps the plain question.
        int parts = item.ItemReferences.Count, owned = OwnedItems.PartsOf(item);
        if (owned == 0 || owned == parts) return null;
        // If the whole costs 900 and the missing parts 400, the cheaper way is named with its
        // price. If the rest has no price, or one of 900 or more, only the number of owned parts
        // is told.
        return OwnedItems.PriceOfRest(item) is { } rest && rest < item.GetPrice()
            ? Localization.GetLocalizedText("Shop.PartsCheaper", owned, parts, DisplayHelper.DisplayWithThousandsSeparator(rest, "n0"))
            : Localization.GetLocalizedText("Shop.HasParts", owned, parts);
    }

    protected T? Part<T>(string name) where T : class => m_GuiPrefab!.Find(name)?.Get<T>();

    protected void Write(string name, string text)
    {
        if (Part<Text>(name) is { } part) part.Value = text;
    }

    /// <summary>What the player is short of is told by the purchase itself.</summary>
    void Buy()
    {
        // Taken at the press, so that the callback works with the item and price the player agreed
        // to, whatever the fields hold later.
        var (item, seen, manager) = (m_CatalogItemData!, m_SeenPrice, PurchaseManager.Instance);
        CloseWithAnim(() =>
        {
            // PurchaseItem runs only when the seen price is accepted. The inner callback can open
            // the confirmation for the same item again.
            if (manager.IsPriceSeen(item, seen, () => manager.OpenShopItemConfirmationScreen(item))) manager.PurchaseItem(item);
        });
    }
}
