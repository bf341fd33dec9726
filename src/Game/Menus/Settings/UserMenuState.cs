using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.App.Screens;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Lobby;
using PawBrawl.Menus.Login;
using PawBrawl.Menus.Start;
using PawBrawl.Online.Session;
using PawBrawl.UI.Effects;
using PawBrawl.UI.Layout;

namespace PawBrawl.Menus.Settings;

/// <summary>Who is signed in, and what he can do about it: link an account, log out, ask for help, delete all.</summary>
[StateOf<PBMainLobbyPlayAppState>, StateOf<GameAppState>]
public sealed class UserMenuState : PopupMenuState
{
    const string c_LogoutConfirmationPopupPath = "PawBrawl/Common/YesNoBluePopup";

    static readonly Color c_EnabledAccountNameColor = Color.White, c_DisabledAccountNameColor = Color.White.Faded(0.6f);

    Text? m_AccountIdTextfield, m_AccountNameTextfield, m_AccountButtonTextfield;
    UI_NudgeAnimation? m_BindButtonAnimation;
    SceneObject? m_DebugLogoutButtonObject;
    bool m_IsGuestAccount, m_IsDebugLogoutButtonActive;

    public UserMenuState() : base(EPBAppState.UserMenu) =>
        (m_PrefabPath, m_BackgroundBehaviour, m_SortingLayer, m_LogUnregisteredObjects) = ("PawBrawl/Menu/MainLobby/", EBackBehaviour.Inactive, ECanvasSortingLayer.UserUI, false);

    public override void Enter()
    {
        LoadPrefab(EBundle.UI);
        base.Enter();
    }

    public override void Exit()
    {
        base.Exit();
        UnloadPrefab();
    }

    public override void BackToFront()
    {
        base.BackToFront();
        UpdateInfos();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        if (FindComponent(out Text id, "AccountIdText")) m_AccountIdTextfield = id;
        if (FindComponent(out Text player, "AccountNameText")) m_AccountNameTextfield = player;
        if (FindComponent(out Text label, "AccountButtonLabel")) m_AccountButtonTextfield = label;
        if (FindComponent(out UI_NudgeAnimation nudge, "NudgeAnimation")) m_BindButtonAnimation = nudge;
        if (FindGameObject(out var logout, "DebugLogoutButton", setActive: false)) m_DebugLogoutButtonObject = logout;
        m_IsDebugLogoutButtonActive = false;
        UpdateInfos();
    }

    /// <summary>Each time a developer switches his cheats on.</summary>
    protected override void OnCheatActivated()
    {
        base.OnCheatActivated();
        m_IsDebugLogoutButtonActive = !m_IsDebugLogoutButtonActive;
        m_DebugLogoutButtonObject.Live()?.SetActive(m_IsDebugLogoutButtonActive);
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        string name = button.Name;
        if (name.Contains("AccountButton"))
        {
            if (m_IsGuestAccount) GoToAccountBinding(); else Logout();
        }
        else if (name.Contains("Close")) CloseWithAnim();
        else if (name.Contains("DebugLogout")) Logout();
        else if (name.Contains("Eula")) LegalPages.Open(ETermsOfServiceType.EULA);
        else if (name.Contains("PrivacyPolicy")) LegalPages.Open(ETermsOfServiceType.PrivacyPolicy);
        else if (name.Contains("AccountDeletion")) Fsm?.SetState(EPBAppState.AccountDeletionConfirmation, FSM.EStack.Push);
        else if (name.Contains("SubmitTicketBtn")) SupportMail.Write();
        else return false;
        return true;
    }

    void UpdateInfos()
    {
        m_IsGuestAccount = ClientPlayFabManager.AuthType == EPlayFabAuthenticationTypes.Guest;
        if (m_AccountIdTextfield != null) m_AccountIdTextfield.Value = ClientPlayFabManager.PlayFabId;
        if (m_AccountNameTextfield != null && ClientPlayFabManager.ReadOnlyUserData is { } data)
        {
            bool isBound = !string.IsNullOrEmpty(data.TarvoUserName);
            m_AccountNameTextfield.Value = isBound ? data.TarvoUserName! : Localization.GetLocalizedText("UserMenuUserPanelUnboundText");
            m_AccountNameTextfield.Color = isBound ? c_EnabledAccountNameColor : c_DisabledAccountNameColor;
        }
        if (m_AccountButtonTextfield != null) m_AccountButtonTextfield.Value = Localization.GetLocalizedText(m_IsGuestAccount ? "UserMenuUserPanelBindButton" : "UserMenuUserPanelLogoutButton");
        if (m_IsGuestAccount) m_BindButtonAnimation.Live()?.StartAnimation();
        else m_BindButtonAnimation.Live()?.StopAnimation();
    }

    void GoToAccountBinding()
    {
        CloseImmediatly();
        WriteValue(EStateExchange.LoginType, ELoginType.AccountBinding);
        Fsm?.SetState(EPBAppState.RootLoginMenu, FSM.EStack.Push);
    }

    static void Logout() => Main.YesNoPopUp(Localization.GetLocalizedText("LogoutConfirmationMessage"),
        onValidate: () => GameManager.Instance.Live()?.Logout(), onCancel: static () => { }, popupVariant: c_LogoutConfirmationPopupPath);
}
