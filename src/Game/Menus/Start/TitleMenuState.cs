using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Saves;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Lobby;
using PawBrawl.Menus.Login;
using PawBrawl.Online.Analytics;
using PawBrawl.Online.Session;
using PawBrawl.Services.Screens;
using PawBrawl.UI.Motion;

namespace PawBrawl.Menus.Start;

/// <summary>The game's name and the ways in. Whoever comes back to it signed in is let through.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed partial class TitleMenuState : BaseMainLobbyMenuState
{
    SceneObject m_LoginGuestWithoutFTUE = null!, m_Content = null!;

    /// <summary>Name and buttons.</summary>
    const string c_Face = "Safe";

    SceneObject? m_Stage;

    /// <summary>The login that runs was begun here; those of the screens above belong to them.</summary>
    bool m_IsLoggingIn;

    public TitleMenuState() : base(EPBAppState.TitleMenu) => m_HasBackButton = m_HasSettings = false;

    public override void Enter()
    {
        base.Enter();
        PlaySplashMusic();
        m_Stage = AssetLoader.LoadAsset<SceneObject>(EBundle.UI, "PawBrawl/Platforms/TitleStage", instantiate: true);
        m_IsLoggingIn = false;
        ClientPlayFabManager.LoginError += OnLoginError;
        ClientPlayFabManager.AllDataRequestSuccess += OnAllDataRequestSuccess;
        ClientPlayFabManager.AllDataRequestError += OnAllDataRequestError;
        AmplitudeAnalytics.Instance.SendUserViewLogInPage();
    }

    public override void Exit()
    {
        base.Exit();
        m_Stage.Live()?.Destroy();
        ClientPlayFabManager.LoginError -= OnLoginError;
        ClientPlayFabManager.AllDataRequestSuccess -= OnAllDataRequestSuccess;
        ClientPlayFabManager.AllDataRequestError -= OnAllDataRequestError;
    }

    /// <summary>The login's sheet has the place to itself.</summary>
    public override void FrontToBack()
    {
        base.FrontToBack();
        if (Fsm!.TopState != this) m_GuiPrefab.Live()?.Find(c_Face)?.SetActive(false);
    }

    public override void BackToFront()
    {
        m_GuiPrefab.Live()?.Find(c_Face)?.SetActive(true);
        base.BackToFront();
        if (ClientPlayFabManager.IsLogged && !m_IsLoggingIn) GoNext();
    }

    internal static void PlaySplashMusic()
    {
        if (FmodAudioPlayer.IsInstanciated) FmodAudioPlayer.Instance.SendMusicParameter("MenuName", "Splash");
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        FindGameObject(out m_LoginGuestWithoutFTUE, "GuestLoginWithoutFTUEButton", setActive: false);
        FindGameObject(out m_Content, "TitleMenuContent", setActive: false);
        if (PrepareFilms()) return;
        PopContent();
        AnimActivator.PlayAnimations(m_GuiPrefab, "TitlePop");
        LockedBlackFadeOut();
    }

    protected override void OnCheatActivated()
    {
        base.OnCheatActivated();
        m_LoginGuestWithoutFTUE.Live()?.SetActive(true);
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name.Contains("TarvoLogin")) GoToLogin();
        else if (button.Name.Contains("GuestLogin")) AskForGuestLogin(button);
        else if (button.Name.Contains("Settings")) GoToSettingsState();
        else if (button.Name.Contains("Skip")) SkipTrailer();
        else return false;
        return true;
    }

    void PopContent()
    {
        m_Content.Live()?.SetActive(true);
        AnimActivator.PlayAnimations(m_Content, "Pop");
    }

    /// <summary>Over the title, which waits below.</summary>
    void GoToLogin()
    {
        WriteValue(EStateExchange.LoginType, ELoginType.Normal);
        Fsm!.SetState(EPBAppState.RootLoginMenu);
    }

    /// <summary>Developers are not asked.</summary>
    void AskForGuestLogin(Button button)
    {
        if (button.Name.Contains("WithoutFTUE"))
        {
            PBFTUEManager.GuestSkipFTUE = true;
            LoginGuest();
        }
        else Main.YesNoPopUp(Localization.GetLocalizedText("GuestLoginPopup"), title: Localization.GetLocalizedText("GuestLoginTitlePopup"), onValidate: LoginGuest, onCancel: static () => { },
            yes: Localization.GetLocalizedText("Answer.PlayAsGuest"), no: Localization.GetLocalizedText("Answer.Back"));
    }

    void LoginGuest()
    {
        if (ClientPlayFabManager.AuthenticationModule is not { } module) return;
        m_IsLoggingIn = true;
        LoadingScreen.Instance.Show(Localization.GetLocalizedText("Logging"));
        module.Authenticate(EPlayFabAuthenticationTypes.Guest);
    }

    void OnLoginError(PlayFabError error)
    {
        if (!m_IsLoggingIn) return;
        m_IsLoggingIn = false;
        LoadingScreen.Instance.Hide();
        PlayFabErrorHelper.ShowError("GuestLoginError", error);
    }

    void OnAllDataRequestError(PlayFabError error)
    {
        if (!m_IsLoggingIn) return;
        ClientPlayFabManager.AuthenticationModule?.SessionEnded();
        OnLoginError(error);
    }

    void OnAllDataRequestSuccess()
    {
        if (!m_IsLoggingIn) return;
        if (PBFTUEManager.GuestSkipFTUE) PBFTUEManager.CompleteFTUE();
        LoadingScreen.Instance.Hide();
        GoNext();
    }

    void GoNext()
    {
        MainSave.HasAgreed = false;
        CloseWithFade(() =>
        {
            if (Fsm != null) CheckWrongAppVersionAndMaintenanceStatusMenuState.Show(Fsm, forceOnlineCheck: false);
        });
    }
}
