/*
 * Carries what the wardrobe's pages share: a title, an ownership filter, the way into a purchase
 * and the question whether to equip what was bought. OnSetRoot finds the widgets and subscribes to
 * PurchaseManager; Shutdown ends the subscription. A pick in the drop-down reaches a page as
 * OnFilterChanged and a purchase as OnPurchaseSuccessHandler, both of which do nothing until
 * overridden.
 */
using PawBrawl.App.Boot;
using PawBrawl.App.Cards;
using PawBrawl.App.Panels;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Shop;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>A page of the wardrobe: things to look through, to filter, to buy and to put on.</summary>
public abstract class FashionTabContentRenderer : TabsContentRenderer
{
    /// <summary>
    /// The position in this list is cast straight to EItemFilter in OnUIDropDown, so the enum has
    /// to run from 0 without gaps: index 2 becomes the filter with value 2.
    /// </summary>
    static readonly string[] s_Filters = [.. Enum.GetNames<EItemFilter>()];

    protected string m_TitleKeyID = "";
    Text? m_TitleText;

    /// <summary>A question of the shop opens over the page.</summary>
    public event Action? OnOpenPurchasePopUp;

    /// <summary>Of any page: the player has said whether he puts on at once what he bought.</summary>
    public static event Action? OnEquipPopUpClosed;

    /// <summary>None where the page has no avatar, as while it is created.</summary>
    [NotSetting] public WardrobeAvatar? Avatar { get; set; }

    public override void Shutdown()
    {
        base.Shutdown();
        // The manager's event would go on holding this page. The check comes first so that
        // Instance is not asked for when no manager exists.
        if (PurchaseManager.IsInstanciated) PurchaseManager.Instance.OnPurchaseSuccessHandler -= OnPurchaseSuccessHandler;
    }

    public override bool OnUIDropDown(Dropdown dropDown, int index)
    {
        if (base.OnUIDropDown(dropDown, index)) return true;
        if (!dropDown.Name.Contains("OwnedDropdown")) return false;
        // An index past the last filter changes nothing, yet the event still counts as handled.
        if (dropDown.Value < s_Filters.Length)
        {
            OnFilterChanged((EItemFilter)dropDown.Value);
            RegisterUICallback(Root!, false);
        }
        return true;
    }

    protected void TitleText(string text)
    {
        if (m_TitleText != null) m_TitleText.Value = text;
    }

    protected void OpenPurchasePopup(CatalogItemData? item)
    {
        if (item == null) return;
        // Raised before the shop is called, so listeners can make way for the confirmation screen.
        OnOpenPurchasePopUp?.Invoke();
        PurchaseManager.Instance.FindShop(item);
        PurchaseManager.Instance.OpenShopItemConfirmationScreen(item);
    }

    protected static void OpenEquipPopUp(Action? onValidate, Action? onClose = null)
    {
        // Cancelling and closing do nothing of their own. What must follow the pop-up hangs on its
        // exit callback, where the caller's onClose runs before the static event.
        Main.PopUp(Localization.GetLocalizedText("EquipNow"), title: Localization.GetLocalizedText("EquipmentUnlocked"),
            onValidate: () => onValidate?.Invoke(), onCancel: static () => { }, onClose: static () => { }, onExitPopup: () =>
            {
                onClose?.Invoke();
                OnEquipPopUpClosed?.Invoke();
            }, yes: Localization.GetLocalizedText("Answer.Equip"), no: Localization.GetLocalizedText("Answer.NotNow"));
    }

    protected virtual void OnPurchaseSuccessHandler(CatalogItemData item) { }
    protected virtual void OnFilterChanged(EItemFilter filter) { }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        m_TitleText = Root!.Find("TitleText")?.Get<Text>();
        if (Root.Find("OwnedDropdown")?.Get<Dropdown>() is { } filters) InitializeDropDown(filters);
        // Shutdown removes one subscription, so this has to run just once for each page.
        PurchaseManager.Instance.OnPurchaseSuccessHandler += OnPurchaseSuccessHandler;
    }

    static void InitializeDropDown(Dropdown filters)
    {
        filters.Options = [.. s_Filters.Select(static filter => Localization.GetLocalizedText(filter))];
        filters.SetSilently(0);
    }
}
