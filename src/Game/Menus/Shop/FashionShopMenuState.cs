using PawBrawl.App.Flow;
using PawBrawl.App.Panels;
using PawBrawl.Data.Items;
using PawBrawl.Data.Skins;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Shop.Fashion;
using PawBrawl.Menus.Wardrobe;

namespace PawBrawl.Menus.Shop;

/// <summary>Clothes for sale, and the player's avatar who tries them on.</summary>
[StateOf<GameAppState>]
public sealed class FashionShopMenuState() : GoodsShopMenuState(EPBAppState.FashionShop)
{
    readonly List<FashionShopPageRenderer> m_Pages = [];
    WardrobeAvatar? m_Avatar;
    Button? m_PurchaseBtn;
    CatalogItemData? m_CurrentSelectedItem;

    public static void Show(FSM fsm, Action? onExitState = null) => Open<FashionShopMenuState>(fsm, EPBAppState.FashionShop, onExitState, FSM.EStack.Push);

    public override void Enter()
    {
        FashionShopEventHandler.OnItemCardSelectionChanged += OnSelectItem;
        FashionShopEventHandler.OnResetAvatarSkin += ResetAvatarSkin;
        base.Enter();
    }

    public override void Exit()
    {
        FashionShopEventHandler.OnItemCardSelectionChanged -= OnSelectItem;
        FashionShopEventHandler.OnResetAvatarSkin -= ResetAvatarSkin;
        base.Exit();
        m_Pages.Clear();
        (m_Avatar, m_PurchaseBtn, m_CurrentSelectedItem) = (null, null, null);
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        m_Pages.Clear();
        m_PurchaseBtn = m_GuiPrefab!.Find("PurchaseButton")?.Get<Button>();
        if (m_GuiPrefab.Find("Model") is { } stage)
        {
            m_Avatar = AddStateRenderer<WardrobeAvatar>(stage);
            m_Avatar.Arm();
        }
        OnSelectItem(null, null);
        if (m_GuiPrefab.Find("TabsArea") is not { } area || m_GuiPrefab.Find("FashionShopPage") is not { } page) return;
        var tabs = AddStateRenderer<TabsRenderer>(area);
        tabs.RegisterTabs(panel =>
        {
            FashionShopPageRenderer? content = panel.Name switch
            {
                "Featured" => tabs.AddContent<FashionShopFeaturedContentTabRenderer>(panel),
                "Head" => tabs.AddContent<FashionShopHeadContentTabRenderer>(panel),
                "Attire" => tabs.AddContent<FashionShopAttireContentTabRenderer>(panel),
                "Sets" => tabs.AddContent<FashionShopSetsContentTabRenderer>(panel),
                _ => null,
            };
            if (content == null) return null;
            m_Pages.Add(content);
            content.SetRootPage(page);
            content.Initialize(m_Avatar);
            return content;
        });
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (!button.Name.Contains("PurchaseButton")) return false;
        if (m_CurrentSelectedItem != null) PurchaseManager.Instance.OpenShopItemConfirmationScreen(m_CurrentSelectedItem);
        return true;
    }

    /// <summary>It may also have been crystals, while something else is tried on.</summary>
    protected override void OnBought(CatalogItemData item)
    {
        foreach (var page in m_Pages) page.RefreshCards();
        OnSelectItem(m_CurrentSelectedItem, null);
    }

    void OnSelectItem(CatalogItemData? item, ShopIndividualCard? card)
    {
        m_CurrentSelectedItem = item;
        bool isOwned = item != null && OwnedItems.Has(item);
        if (m_PurchaseBtn != null) m_PurchaseBtn.Interactable = item != null && !isOwned;
        if (m_PurchaseBtn.Live()?.Get<Caption>() is { } caption) caption.Text = Localization.GetLocalizedText(isOwned ? "Owned" : "Ui_Buy");
        if (m_GuiPrefab.Live()?.Find("Naming") is not { } naming) return;
        naming.SetActive(item != null);
        if (item == null) return;
        naming.Find("NameText")!.Get<Text>()!.Value = item.ItemName?.GetLocalizedText() ?? "";
        if (naming.Find("Rarity") is not { } pill) return;
        pill.SetActive(item.Rarity != EItemRarity.None);
        pill.Get<Image>()!.Style = "pill-" + item.Rarity.ToString().ToLowerInvariant();
        pill.Find("Label")!.Get<Text>()!.Value = Localization.GetLocalizedText(item.Rarity.ToString());
    }

    void ResetAvatarSkin()
    {
        m_Avatar?.LookAt(EAvatarSkinBodyPart.None);
        m_Avatar?.ResetLook();
    }
}
