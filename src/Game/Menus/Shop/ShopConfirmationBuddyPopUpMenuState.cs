using PawBrawl.App.Flow;
using PawBrawl.App.Panels;
using PawBrawl.Backend.Client;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Items;
using PawBrawl.Data.Skins;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Fighters.Buddies;
using PawBrawl.Services.Platform;
using PawBrawl.Services.Props;

namespace PawBrawl.Menus.Shop;

/// <summary>The same for buddies, with what they are good for, and for their skins, some of which are prizes that no shop sells.</summary>
[StateOf<GameAppState>]
public sealed class ShopConfirmationBuddyPopUpMenuState() : ShopConfirmationPopUpMenuState(EPBAppState.ShopConfirmationBuddyPopUp)
{
    const string c_Link = "<link=\"{0}\"><u><color=#E09A00>{1}</color></u></link>";

    bool m_ShowInfoBtn, m_IsBuddySkin, m_IsNFTSkin;
    Action? m_OnInfoButton;

    /// <param name="showInfo">There is more to read about it.</param>
    /// <param name="onInfo">Called when the question has closed for that.</param>
    public static void Show(FSM fsm, CatalogItemData item, bool showInfo, Action? onInfo, Action? onExitState = null)
    {
        if (Open<ShopConfirmationBuddyPopUpMenuState>(fsm, EPBAppState.ShopConfirmationBuddyPopUp, onExitState, FSM.EStack.Push) is { } screen)
            (screen.m_CatalogItemData, screen.m_ShowInfoBtn, screen.m_OnInfoButton) = (item, showInfo, onInfo);
    }

    public override void Enter()
    {
        if (m_CatalogItemData is { } item) (m_IsBuddySkin, m_IsNFTSkin) = (item.ContentType == EItemContentType.BuddySkin, !PurchaseManager.Instance.FindShop(item));
        base.Enter();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        m_GuiPrefab!.Find("InfoButton")?.SetActive(m_ShowInfoBtn);
        if (m_CatalogItemData == null) return;
        DisplayElements();
    }

    public override void DisplayPurchaseElements()
    {
        if (!m_IsNFTSkin) base.DisplayPurchaseElements();
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (!button.Name.Contains("InfoButton")) return false;
        if (!m_IsBuddySkin) CloseWithAnim(m_OnInfoButton);
        return true;
    }

    public void DisplayElements()
    {
        var item = m_CatalogItemData!;
        m_GuiPrefab!.Find("ArenaClass")?.SetActive(!m_IsBuddySkin);
        m_GuiPrefab.Find("DescriptionTexts")?.SetActive(m_IsBuddySkin);
        if (!m_IsBuddySkin) DisplayClass(item);
        else if (m_IsNFTSkin) DisplayPrize(item);
        else
        {
            m_ItemDescription.Live()?.Object.SetActive(false);
            if (m_QuestionText != null && item is BuddySkinCatalogItemData skin && CatalogItemManager.Current?.GetItemByFriendlyID(skin.Buddy) is { } wearer && !OwnedItems.Has(wearer))
                m_QuestionText.Value = Localization.GetLocalizedText("Shop.WithoutBuddy", wearer.ItemName?.GetLocalizedText());
        }
    }

    public void OpenContactLink(string link) => Links.Open(link);

    void DisplayClass(CatalogItemData item)
    {
        m_QuestionText.Live()?.Object.SetActive(false);
        m_GuiPrefab!.Find("AboutText")?.SetActive(true);
        Write("AboutText", item.Description?.GetLocalizedText() ?? "");
        var kind = new PBBuddyData(item.FriendlyID!).BuddyStats?.Class ?? EBuddyClass.None;
        Write("ArenaClassNameText", Localization.GetLocalizedText(kind.ToString()));
        if (Part<Image>("ClassIcon") is { } icon && MainLobbyHelper.GetBuddyClassIcon(kind) is { } sprite) icon.Sprite = sprite;
    }

    /// <summary>Rare ones can be won, and a page tells how.</summary>
    void DisplayPrize(CatalogItemData item)
    {
        m_BuyButton.Live()?.Object.SetActive(false);
        if (item.Rarity is not (EItemRarity.Epic or EItemRarity.Mythical)) return;
        if (m_QuestionText != null) m_QuestionText.Value = Localization.GetLocalizedText("NFTSkin_Title");
        if (m_ItemDescription != null) m_ItemDescription.Value = Localization.GetLocalizedText("NFTSkin_Insctructions");
        if (TQSettings.Instance.Live()?.FAQURL is not { Length: > 0 } page || Part<Text>("ContactText") is not { } contact) return;
        contact.Value = Localization.GetLocalizedText("NFTSkin_Link", string.Format(c_Link, page, Localization.GetLocalizedText("Here")));
        contact.Object.SetActive(true);
        contact.Object.GetOrAdd<TextMeshProLinkHandler>().OnLinkClicked = OpenContactLink;
    }
}
