/*
 * Runs the wardrobe screen with the avatar and the tabs for weapon, ultimate, skin and emotes.
 * OnPrefabLoaded makes the avatar and registers the tabs, CreateContent fits a panel with its
 * content by name, and the contents report back through events: a chosen weapon or ultimate goes
 * into the fashion data and onto the tab's icon. Other events set how the screen behaves behind
 * whatever opens next. Exit drops the references and saves the user data.
 */
using PawBrawl.App.Cards;
using PawBrawl.App.Flow;
using PawBrawl.App.Panels;
using PawBrawl.App.Screens;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Lobby;
using PawBrawl.Online.Loadouts;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>The wardrobe: what the avatar wears, fights with and can say. What is put on is kept, however the player leaves.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class FashionMenuState : WardrobeMenuState
{
    /// <summary>
    /// Each serves as the exact name of a tab, as part of its panel's name and as the key of its
    /// icon.
    /// </summary>
    const string c_Weapon = "Weapon", c_Ultimate = "Ultimate";
    const int c_WeaponTab = 1;

    /// <summary>
    /// TryAdd would keep an old icon, so Exit has to empty this for the next visit.
    /// </summary>
    readonly Dictionary<string, Image> m_TabImageIcon = [];
    TabsRenderer? m_TabsRdr;
    WardrobeAvatar? m_Avatar;
    EquipmentTabContentRenderer? m_WeaponRdr;

    public FashionMenuState() : base(EPBAppState.FashionMenu) { }

    public static void Show(FSM fsm, Action? onExitState = null) => Open<FashionMenuState>(fsm, EPBAppState.FashionMenu, onExitState);

    public override void Enter()
    {
        base.Enter();
        if (FmodAudioPlayer.IsInstanciated) FmodAudioPlayer.Instance.PlayMusic(EFmodEvent.PawBrawl_Music_Menu, c_FadeTime, "MenuName", "Equipment");
    }

    public override void Exit()
    {
        base.Exit();
        m_TabImageIcon.Clear();
        (m_TabsRdr, m_Avatar, m_WeaponRdr) = (null, null, null);
        ClientPlayFabManager.UserData?.Save();
    }

    /// <summary>Behind the wheel only the avatar is left.</summary>
    public override void FrontToBack()
    {
        base.FrontToBack();
        // Goes by whatever lies on top now: the wheel hides the pages, another screen leaves them
        // visible.
        ShowPages(!EPBAppState.CommsWheelSelectionMenu.Equals(Fsm?.TopStateReference));
    }

    public override void BackToFront()
    {
        base.BackToFront();
        ShowPages(true);
    }

    public void OnWeaponSelected(FriendlyID weapon)
    {
        FashionGameDataManager.Instance.SetCurrentVoduzWeapon(weapon.ToString());
        ApplyEquipmentIconSprite(c_Weapon, weapon);
    }

    public void OnUltimateSelected(FriendlyID ultimate)
    {
        FashionGameDataManager.Instance.SetCurrentVoduzUltimate(ultimate);
        ApplyEquipmentIconSprite(c_Ultimate, ultimate);
    }

    protected override void GoToPreviousState() => GoTo(EPBAppState.MainMenuLobby);

    /// <summary>The tour is about weapons, so it finds their page open.</summary>
    protected override CardListRenderer? FTUERegisterCardListRenderer()
    {
        m_TabsRdr?.GoToTab(c_WeaponTab);
        return m_WeaponRdr?.CardListRdr;
    }

    protected override void OnPrefabLoaded(string name)
    {
        // The avatar has to exist before the tabs, because Add hands it to each content as it is
        // made.
        if (m_GuiPrefab!.Find("AvatarStage") is { } stage) m_Avatar = AddStateRenderer<WardrobeAvatar>(stage);
        if (m_GuiPrefab.Find("TabsArea") is { } area)
        {
            var equipment = FashionGameDataManager.Instance.FashionData?.Equipment;
            m_TabsRdr = AddStateRenderer<TabsRenderer>(area);
            m_TabsRdr.RegisterTabs(CreateContent, onTab: tab =>
            {
                // Only these two tabs show the equipped item; another tab is not entered, nor is
                // one without an icon.
                if (tab.Name is c_Weapon or c_Ultimate && tab.Find("ItemIcon")?.Get<Image>() is { } icon) m_TabImageIcon.TryAdd(tab.Name, icon);
            });
            // After RegisterTabs, which fills m_TabImageIcon; before that there would be no icon
            // to change.
            ApplyEquipmentIconSprite(c_Weapon, equipment?.IDWeapon);
            ApplyEquipmentIconSprite(c_Ultimate, equipment?.IDUltimate);
        }
        base.OnPrefabLoaded(name);
    }

    TabsContentRenderer? CreateContent(SceneObject panel)
    {
        FashionTabContentRenderer content;
        var equipment = FashionGameDataManager.Instance.FashionData?.Equipment;
        // The first name that fits wins, and a panel that fits none gets no content. Contains lets
        // the panel's name have more around the word, unlike the tab's.
        if (panel.Name.Contains(c_Weapon))
        {
            content = m_WeaponRdr = Add<EquipmentTabContentRenderer>(panel);
            m_WeaponRdr.OnEquipmentSelected += OnWeaponSelected;
            m_WeaponRdr.Initialize(EItemContentType.RangedWeapon, equipment?.IDWeapon, c_Weapon);
        }
        else if (panel.Name.Contains(c_Ultimate))
        {
            var ultimates = Add<EquipmentTabContentRenderer>(panel);
            ultimates.OnEquipmentSelected += OnUltimateSelected;
            ultimates.Initialize(EItemContentType.Ultimate, equipment?.IDUltimate, c_Ultimate);
            content = ultimates;
        }
        else if (panel.Name.Contains("Skin"))
        {
            var clothes = Add<AppearanceTabContentRenderer>(panel);
            clothes.OnOpenColorMenu += () => UpdateStateBackBehaviour(EBackBehaviour.Hidden);
            clothes.Init(Fsm!);
            content = clothes;
        }
        else if (panel.Name.Contains("Emote"))
        {
            var emotes = Add<EmoteTabContentRenderer>(panel);
            emotes.OnOpenCommWheelsMenu += () => UpdateStateBackBehaviour(EBackBehaviour.Inactive);
            emotes.Init(Fsm!);
            content = emotes;
        }
        else return null;
        content.OnOpenPurchasePopUp += () => UpdateStateBackBehaviour(EBackBehaviour.Inactive);
        return content;
    }

    T Add<T>(SceneObject panel) where T : FashionTabContentRenderer, new()
    {
        var content = m_TabsRdr!.AddContent<T>(panel);
        content.Avatar = m_Avatar;
        return content;
    }

    void ShowPages(bool show)
    {
        // Only the alpha changes: the pages are not deactivated, and a missing part is skipped.
        foreach (string part in (ReadOnlySpan<string>)["Bar", "TabsArea"])
            if (m_GuiPrefab.Live()?.Find(part)?.GetOrAdd<CanvasGroup>() is { } group) group.Alpha = show ? 1 : 0;
    }

    /// <summary>
    /// The colour menu asks for Hidden, the wheel and the purchase pop-up for Inactive; the value
    /// has to be there before the screen goes behind.
    /// </summary>
    void UpdateStateBackBehaviour(EBackBehaviour behaviour) => m_BackgroundBehaviour = behaviour;

    void ApplyEquipmentIconSprite(string tab, FriendlyID? item)
    {
        // The old icon stays if the tab has none registered or the item has no sprite.
        if (m_TabImageIcon.TryGetValue(tab, out var image) && MainLobbyHelper.GetInventoryItemSprite(item) is { } sprite) image.Sprite = sprite;
    }
}
