/*
 * Lets the player choose a name card and previews it with profile and photo. Enter shows the given
 * profile or asks the backend for it, while OnPrefabLoaded orders the cards, makes a slot for each
 * and fills them, so the profile may arrive after the slots. m_CatalogItems and
 * m_NameCardStateRenderers are paired by index and have to stay in step. A choice goes into the
 * loadout at once and is saved on Exit.
 */
using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.Data.Items;
using PawBrawl.Data.Loadouts;
using PawBrawl.Data.Skins;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Photos;
using PawBrawl.Match.Screens;
using PawBrawl.Menus.Lobby;
using PawBrawl.Menus.Shop;
using PawBrawl.Online.Loadouts;
using PawBrawl.Online.Session;
using PublicProfileData = Tarvo.Data.PawBrawl.PublicProfileData;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>The player's name card: what everybody sees of him before a match.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class CustomisationMenuState : WardrobeMenuState
{
    /// <summary>
    /// c_Shop is looked up in the catalog as well, and its id is given to ClaimItem as the shop.
    /// </summary>
    const string c_InformationPopupPath = "PawBrawl/Common/InfoBluePopup", c_Default = "DefaultNameCard", c_Collector = "EleganceNamecard", c_Shop = "NameCard";

    /// <summary>So many clothes earn the collector's card.</summary>
    const int c_Collection = 80;

    readonly List<NameCardRenderer> m_NameCardStateRenderers = [];
    /// <summary>
    /// Null until Show gives it or the query answers; till then the level counts as 0 and going
    /// back leads to the main menu.
    /// </summary>
    PublicProfileData? m_PublicProfileData;
    VersusPlayerInformationRenderer? m_MyNameCardPanel;
    List<NameCardItemData> m_CatalogItems = [];

    public CustomisationMenuState() : base(EPBAppState.CustomisationMenu) { }

    static FashionLoadoutData? Loadout => FashionGameDataManager.Instance.FashionData;

    /// <param name="profile">The player's own.</param>
    public static void Show(FSM fsm, PublicProfileData profile, Action? onExitState = null)
    {
        if (Open<CustomisationMenuState>(fsm, EPBAppState.CustomisationMenu, onExitState) is { } screen) screen.m_PublicProfileData = profile;
    }

    public override void Enter()
    {
        base.Enter();
        PurchaseManager.Instance.OnPurchaseSuccessHandler += OnSuccessPurchaseItem;
        if (m_PublicProfileData != null) ShowProfile(m_PublicProfileData);
        else MainLobbyGraphQLRequestsManager.QueryGetPublicProfile(ClientPlayFabManager.PlayFabId, profile =>
        {
            // The answer may come after the player has left. ShowSlots runs again below because
            // slots made before it were filled with level 0.
            if (!Active) return;
            m_PublicProfileData = profile;
            ShowProfile(profile);
            ShowSlots();
        }, onError: LeaveWithoutAnswer);
    }

    public override void Exit()
    {
        base.Exit();
        // Otherwise the next visit would append its slots after the old ones, and ShowSlots would
        // pair cards with slots that are gone.
        m_NameCardStateRenderers.Clear();
        (m_MyNameCardPanel, m_PublicProfileData) = (null, null);
        if (PurchaseManager.IsInstanciated) PurchaseManager.Instance.OnPurchaseSuccessHandler -= OnSuccessPurchaseItem;
        ClientPlayFabManager.UserData?.Save();
    }

    /// <summary>One's own first, then those that have to be bought or earned, last those that come with a level.</summary>
    public static List<NameCardItemData> InOrder(IEnumerable<NameCardItemData> cards, Func<NameCardItemData, bool> isOwned)
    {
        // Splits by ownership, with the default card left out as it leads in any case, owned or
        // not. Owned cards with order 2 and 1 and unowned ones with unlock levels 0, 9 and 4 come
        // out as: default, order 1, order 2, level 0, level 4, level 9.
        var others = cards.Where(static card => card.FriendlyID != c_Default).ToLookup(isOwned);
        return
        [
            .. cards.Where(static card => card.FriendlyID == c_Default),
            .. others[true].OrderBy(static card => card.SortingOrder).ThenBy(static card => card.UnlockLevel),
            .. others[false].Where(static card => card.UnlockLevel == 0).OrderBy(static card => card.SortingOrder),
            .. others[false].Where(static card => card.UnlockLevel != 0).OrderBy(static card => card.UnlockLevel),
        ];
    }

    /// <summary>To the profile, unless that would get no answer either.</summary>
    protected override void GoToPreviousState() => GoTo(m_PublicProfileData != null && Fsm?.IsStateRegistered(EPBAppState.PrivateProfileMenu) == true ? EPBAppState.PrivateProfileMenu : EPBAppState.MainMenuLobby);

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        ClaimCollectorsCard();
        if (m_GuiPrefab!.Find("ProfilePreviewCard") is { } preview) m_MyNameCardPanel = AddStateRenderer<VersusPlayerInformationRenderer>(preview);
        m_CatalogItems = InOrder(CatalogItemManager.Current?.GetItemsByType(EItemContentType.NameCard).OfType<NameCardItemData>() ?? [], static card => ClientPlayFabManager.InventoryItemManager?.HasItemByFriendlyID(card.FriendlyID) == true);
        // A player without a choice gets the first card in the order, which is the default one if
        // the catalog has it. An empty catalog leaves the choice open.
        if (Loadout is { CurrentNameCardID: null or "" } loadout && m_CatalogItems.Count > 0)
        {
            loadout.CurrentNameCardID = m_CatalogItems[0].Id.ToString();
            ClientPlayFabManager.UserData?.Save();
        }
        if (m_GuiPrefab.Find("EmptyNameCardSlot1") is { } template)
        {
            foreach (var card in m_CatalogItems)
            {
                var slot = template.Copy(template.Parent);
                slot.Name = card.FriendlyID!.ToString();
                m_NameCardStateRenderers.Add(AddStateRenderer<NameCardRenderer>(slot));
            }
            // Hidden only after the loop, since the copies are not switched on one by one.
            template.SetActive(false);
            RegisterUICallback(m_GuiPrefab, false);
        }
        ShowSlots();
    }

    void ShowProfile(PublicProfileData profile)
    {
        // Shown at once without a photo and again when the photo is there. ShowNameCard follows
        // both times, so that the loadout's choice has the last word.
        m_MyNameCardPanel?.InitializeContent(profile, null);
        ShowNameCard();
        // The look saved in the profile comes first; an empty one gives way to the player's
        // current avatar skin.
        var look = profile.AvatarSkyn?.ToString() is { Length: > 0 } json ? new AvatarSkinConfigData(json) : FashionGameDataManager.Instance.GetAvatarSkin();
        PhotoBooth.CreateAvatarPhotoBooth(look, photo =>
        {
            if (!Active || photo == null) return;
            m_MyNameCardPanel?.InitializeContent(profile, photo);
            ShowNameCard();
        });
    }

    /// <summary>The chosen one, behind the player's own card.</summary>
    void ShowNameCard()
    {
        if (m_CatalogItems.Find(static card => card.Id.ToString() == Loadout?.CurrentNameCardID) is not { } chosen) return;
        m_MyNameCardPanel?.SetNameCard(chosen.FriendlyID!);
        if (m_GuiPrefab.Live()?.Find("ChosenName")?.Get<Text>() is { } name) name.Value = chosen.ItemName?.GetLocalizedText() ?? "";
    }

    void ShowSlots()
    {
        // Zip stops at the shorter list, so nothing happens while there are no slots, even if
        // cards are left from an earlier visit.
        foreach (var (card, slot) in m_CatalogItems.Zip(m_NameCardStateRenderers)) ShowSlot(slot, card);
    }

    void ShowSlot(NameCardRenderer slot, NameCardItemData card)
    {
        PurchaseManager.Instance.FindShop(card);
        slot.InitializeContent(slot.Root!, card, card.Id.ToString() == Loadout?.CurrentNameCardID, m_PublicProfileData?.Level ?? 0, UpdateNameCardSelection, static card => PurchaseManager.Instance.OpenShopItemConfirmationScreen(card),
            static card => Tell(Localization.GetLocalizedText("Unlocks at level {0}", card.UnlockLevel)), static card => Tell(Localization.GetLocalizedText(card.UnlockConditionDetail ?? "")));
    }

    void UpdateNameCardSelection(NameCardItemData card)
    {
        // First the loadout, because ShowNameCard reads the choice from there. Saving waits for
        // Exit.
        if (Loadout is { } loadout) loadout.CurrentNameCardID = card.Id.ToString();
        ShowNameCard();
        foreach (var slot in m_NameCardStateRenderers) slot.UpdateSelection(slot.CatalogItemData == card);
    }

    void OnSuccessPurchaseItem(CatalogItemData item)
    {
        // The bought card is refilled where it stands; the order is made anew at the next load.
        foreach (var slot in m_NameCardStateRenderers)
            if (slot.CatalogItemData is { } card && card.Id == item.Id) ShowSlot(slot, card);
    }

    /// <summary>Happens by itself, so a failure is only logged.</summary>
    static void ClaimCollectorsCard()
    {
        // Nothing happens without an inventory, with the card already owned, or below the limit:
        // 79 clothes do not suffice, 80 do.
        if (ClientPlayFabManager.InventoryItemManager is not { } inventory || inventory.HasItemByFriendlyID(c_Collector) || inventory.GetItemsByType(EItemContentType.AvatarSkin).Count < c_Collection) return;
        if (CatalogItemManager.Current?.GetItemByFriendlyID(c_Collector) is { } card && CatalogItemManager.Current.GetItemByFriendlyID(c_Shop) is { } shop)
            PurchaseManager.Instance.ClaimItem(card, shop.Id.ToString(), static () => { }, static error => TQLog.Error("Failed to purchase item => " + error), isQuiet: true);
    }

    static void Tell(string text) => Main.PopUp(text, title: Localization.GetLocalizedText("NOTICE"), onClose: static () => { }, popupVariant: c_InformationPopupPath);
}
