using PawBrawl.App.Cards;
using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Friends;
using PawBrawl.Online.Session;
using PawBrawl.UI.Looks;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.App.Screens;

/// <summary>
/// Base of the lobby's screens. It sets up the bar above them, marks where there is news, and keeps buttons off that a
/// forming party forbids. docs/menus.md tells how to add one.
/// </summary>
public abstract class BaseMainLobbyMenuState : MenuState
{
    const string c_PrefabPath = "PawBrawl/Menu/MainLobby/";

    /// <summary>Screens that the tour itself leads to: it goes on over them.</summary>
    static readonly object[] c_TopStateNotBlockFTUE = [EPBAppState.ShopConfirmationPopUp];

    protected readonly List<string> m_DisabledButtonsNamesInParty = [];

    protected bool m_HasBackButton = true, m_HasCollectables, m_HasSettings = true, m_HasSettingsButton = true, m_HasMailButton, m_HasHomeButton = true, m_HasBattery = true, m_HasRedDot;
    protected string m_MenuTitleID = "";
    protected EPBAppState m_HomeState = EPBAppState.MainMenuLobby, m_MailState = EPBAppState.Mail;

    PartyReactiveButtons m_PartyReactiveButtons = null!;
    MainLobbyAvailableActionsData? m_MainLobbyAvailableActions;

    /// <param name="folderName">Below the lobby's folder of templates.</param>
    protected BaseMainLobbyMenuState(object reference, string? folderName = null) : base(reference) =>
        (m_LogUnregisteredObjects, m_BackgroundBehaviour, m_PrefabPath) = (false, EBackBehaviour.Inactive, c_PrefabPath + (folderName != null ? folderName + "/" : ""));

    /// <summary>The bar of the running lobby.</summary>
    public static ILobbyHeader? Header { get; set; }

    protected static FSM? GameFsm => GameAppState.ActiveSubFsm;

    public override void Initialize()
    {
        base.Initialize();
        m_PartyReactiveButtons = AddTQComponent<PartyReactiveButtons>();
    }

    public override void Enter()
    {
        LoadPrefab(EBundle.UI);
        base.Enter();
        GraphQLManagerPawBrawl.NewsReceived += ShowNews;
        ShowNews();
        RefreshCommonHeader();
        foreach (string name in m_DisabledButtonsNamesInParty)
            if (FindComponent<Button>(out var button, name)) m_PartyReactiveButtons.Add(button);
        SendDataToFTUEUI();
    }

    public override void Exit()
    {
        base.Exit();
        GraphQLManagerPawBrawl.NewsReceived -= ShowNews;
        RemoveStateRenderers();
        UnloadPrefab();
        m_PartyReactiveButtons.Clear();
        m_MainLobbyAvailableActions = null;
        FriendPlayFabManager.ClearNotificationsFriendRequests();
    }

    public override void FrontToBack()
    {
        base.FrontToBack();
        if (!c_TopStateNotBlockFTUE.Contains(GameFsm?.TopStateReference)) ILobbyTutorial.Current?.Pause();
    }

    public override void BackToFront()
    {
        base.BackToFront();
        RefreshCommonHeader();
        ILobbyTutorial.Current?.Resume();
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        HearYes();
    }

    public void UpdateAvailableActions(MainLobbyAvailableActionsData? data)
    {
        if (data == null) return;
        m_MainLobbyAvailableActions = data;
        ActivateRedDot();
    }

    /// <summary>Closes this screen and opens another one of the lobby in its place.</summary>
    protected void GoTo(EPBAppState next) => CloseWithAnim(() => Fsm?.SetState(next));

    /// <summary>Without the answer that it has waited for the screen has nothing to show.</summary>
    protected void LeaveWithoutAnswer()
    {
        if (Active) LobbyNotice.ShowNoAnswer(() => { if (Active) GoToPreviousState(); });
    }

    protected void RefreshCommonHeader()
    {
        if (Header is not { } header) return;
        header.Screen = this;
        header.SetActiveBackButton(m_HasBackButton, m_MenuTitleID);
        header.SetActiveCollectables(m_HasCollectables);
        header.SetActiveSettings(m_HasSettings);
        header.SetActiveMailButton(m_HasMailButton && Fsm?.IsStateRegistered(m_MailState) == true);
        header.SetActiveHomeButton(m_HasHomeButton);
        header.SetActiveSettingsButton(m_HasSettingsButton);
        header.SetActiveBattery(m_HasBattery);
        header.AddListenerToBackButton(GoToPreviousState);
        header.AddListenerToHomeButton(GoToHomeState);
        header.AddListenerToMailButton(GoToMailState);
        header.AddListenerToSettingsButton(GoToSettingsState);
        header.AddListenerToCollectableButton(GoToShopState);
        header.AddListenerToCoinButton(GoToCurrencyExchangeState);
    }

    protected void SetCommonHeaderActive(bool value) => Header?.SetActive(value);
    protected void SetCommonHeaderInteractable(bool value) => Header?.SetInteractable(value);

    protected virtual void GoToHomeState() => LeaveFor(m_HomeState);
    protected virtual void GoToMailState() => LeaveFor(m_MailState);

    /// <summary>These three open over this screen.</summary>
    protected virtual void GoToShopState() => GameFsm?.SetState(EPBAppState.PurchaseCurrency, FSM.EQueue.Push, FSM.EStack.Push, true);
    protected virtual void GoToCurrencyExchangeState() => GameFsm?.SetState(EPBAppState.ZenithCrystalExchange, FSM.EQueue.Push, FSM.EStack.Push, true);
    protected virtual void GoToSettingsState() => GameFsm?.SetState(EAppState.Settings, FSM.EStack.Push);

    /// <summary>The bar's back button, Escape and the pad's B.</summary>
    protected virtual void GoToPreviousState() { }

    /// <summary>The list that the tutorial may point into.</summary>
    protected virtual CardListRenderer? FTUERegisterCardListRenderer() => null;

    /// <summary>Whether the tour has something to say about this screen.</summary>
    protected virtual bool SendDataToFTUEUI()
    {
        if (ILobbyTutorial.Current is not { } tour || m_GuiPrefab == null || !tour.IsStateInFTUE(this)) return false;
        tour.GetAllSelectables(GetSelectables(m_GuiPrefab), FTUERegisterCardListRenderer());
        return true;
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        LightingSettingsHelper.ApplyRenderingLightingSettings(EGameScene.PBMainLobby, name);
        ActivateRedDot();
    }

    /// <summary>A press on "DebugMenu", which only developers' templates have, also reaches the screen itself.</summary>
    protected override bool OnUIButton(Button button)
    {
        ILobbyTutorial.Current?.ButtonClicked(button);
        bool isDone = base.OnUIButton(button) || OnMoneyButton(button.Name);
        if (!isDone && World.Options.Cheats && button.Name.Contains("DebugMenu")) GameManager.Instance.Live()?.ChangeScene(EGameScene.PBDebugMenu);
        return isDone;
    }

    protected override bool OnUIToggle(Toggle toggle, bool onOff)
    {
        ILobbyTutorial.Current?.CardClicked(toggle);
        return base.OnUIToggle(toggle, onOff);
    }

    /// <summary>Screens without the bar have the money on their own.</summary>
    bool OnMoneyButton(string name)
    {
        if (name.Contains("CoinPreniumButton")) GoToShopState();
        else if (name.Contains("CoinButton")) GoToCurrencyExchangeState();
        else return false;
        return true;
    }

    void ShowNews() => UpdateAvailableActions(GraphQLManagerPawBrawl.RedBadge);

    void ActivateRedDot()
    {
        if (m_MainLobbyAvailableActions is not { } news || !m_HasRedDot) return;
        Header?.Object.Find("MailButtonRedBadge")?.SetActive(news.Mail);
        foreach (var (badge, show) in (ReadOnlySpan<(string, bool)>)[("AdventureRedBadge", news.Adventure), ("InvitesRedBadge", news.FriendRequest), ("ContactRedBadge", news.FriendRequest)])
            m_GuiPrefab.Live()?.Find(badge)?.SetActive(show);
    }

    /// <summary>From wherever this screen was opened: what lies below it closes too.</summary>
    void LeaveFor(EPBAppState state)
    {
        CloseAllStackedBackgroundStates(true);
        CloseImmediatly();
        Fsm!.SetState(state, FSM.EStack.Clear);
    }
}
