/*
 * Signs the player in through PlayFabAuthService and shows the form only when it is needed. Enter
 * listens to the service and calls Authenticate at once, with the form hidden; the answer comes
 * back as OnLoginSuccess, OnError or OnDisplayAuthentication. From the form, the e-mail and guest
 * buttons start a new Authenticate whose answers take the same way. The loading screen is shown
 * before each request and hidden by each of these handlers, so a new way out of a request must
 * hide it too.
 */
using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Backend.Hosted;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Session;
using PawBrawl.Services.Screens;
using PawBrawl.UI.Motion;

namespace PawBrawl.Modes.ActionWorld.Entry;

/// <summary>Signs in directly at the hosted service. Who is remembered never sees the form.</summary>
[StateOf<GameAppState>]
public sealed class LoginState : WorldMenuState
{
    const string c_Sent = "PawBrawl/Common/InfoBluePopup";

    InputField m_EmailInputfield = null!, m_PasswordInputfield = null!;
    Button m_LoginButton = null!;

    /// <summary>
    /// The form is still hidden at Enter; OnDisplayAuthentication plays its animation when it comes
    /// up.
    /// </summary>
    public LoginState() : base(EAppState.Login, "") => m_PlayAnimAtEnter = false;

    static PlayFabAuthService Service => PlayFabAuthService.Instance;

    public override void Enter()
    {
        base.Enter();
        // Subscribed before Authenticate, so that an answer given at once is heard too.
        PlayFabAuthService.OnLoginSuccess += OnLoginSuccess;
        PlayFabAuthService.OnPlayFabError += OnError;
        PlayFabAuthService.OnDisplayAuthentication += OnDisplayAuthentication;
        LoadingScreen.Instance.Show();
        Service.Authenticate();
    }

    public override void Exit()
    {
        base.Exit();
        // The events are static: left subscribed, they would keep this state alive and call it
        // after it has closed.
        PlayFabAuthService.OnLoginSuccess -= OnLoginSuccess;
        PlayFabAuthService.OnPlayFabError -= OnError;
        PlayFabAuthService.OnDisplayAuthentication -= OnDisplayAuthentication;
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        FindComponent(out m_LoginButton, "LoginEmailButton");
        if (FindComponent(out m_EmailInputfield, "EmailInputfield")) m_EmailInputfield.Changed += OnValueChanged;
        if (FindComponent(out m_PasswordInputfield, "PasswordInputfield")) m_PasswordInputfield.Changed += OnValueChanged;
        // The argument is not read; the call only sets the login button by what the two fields
        // hold now.
        OnValueChanged("");
        // Stays hidden until the services ask the player to sign in.
        ActivateGuiPrefab(false);
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name.Contains("Email")) LoginWithEmail();
        else if (button.Name.Contains("Register")) GoToRegisterScreen();
        else if (button.Name.Contains("Guest")) LoginAsGuest();
        else if (button.Name.Contains("ForgottenPassword")) HandleForgottenPassword();
        else if (button.Name.Contains("Back")) CloseWithAnim(BackToTitle);
        else return false;
        return true;
    }

    /// <summary>It waits below, unless this screen was opened by itself.</summary>
    void BackToTitle()
    {
        // With the menu still running below, closing this screen is enough.
        if (Fsm is { } fsm && !fsm.IsStateRunning(EAppState.MainMenu)) fsm.SetState(EAppState.MainMenu);
    }

    void LoginWithEmail()
    {
        (Service.Email, Service.Password) = (m_EmailInputfield.Live()?.Value, m_PasswordInputfield.Live()?.Value);
        Authenticate(PlayFabAuthService.Authtypes.EmailAndPassword);
    }

    static void LoginAsGuest() => Authenticate(PlayFabAuthService.Authtypes.Silent);

    /// <summary>Whoever chooses is not to come in as somebody who was remembered and could not be reached before.</summary>
    static void Authenticate(PlayFabAuthService.Authtypes type)
    {
        LoadingScreen.Instance.Show();
        // The present choice is read before the clearing and passed along with it.
        Service.ClearRememberMe(rememberNextTime: Service.RememberMe);
        Service.Authenticate(type);
    }

    /// <summary>What was typed is not needed any more: nobody shall find it, and it is not tried again the next time.</summary>
    static void ForgetTyped() => Service.Email = Service.Password = null;

    void GoToRegisterScreen()
    {
        // Read before closing, since the callback runs only once the screen is on its way out and
        // its fields may be gone.
        var (email, password) = (m_EmailInputfield.Live()?.Value ?? "", m_PasswordInputfield.Live()?.Value ?? "");
        CloseWithAnim(() =>
        {
            // Written before the change of state, so that Register finds them when it enters.
            WriteValue(EStateExchange.Email, email);
            WriteValue(EStateExchange.Password, password);
            Fsm?.SetState(EAppState.Register);
        });
    }

    void HandleForgottenPassword()
    {
        string email = m_EmailInputfield.Live()?.Value ?? "";
        // Without an address there is nothing to confirm, so the player is told before any
        // question or request.
        if (email.Length == 0)
        {
            Main.PopUpError(Localization.GetLocalizedText("SendAccountRecoveryEmail_MissingEmail"));
            return;
        }
        Main.YesNoPopUp(Localization.GetLocalizedText("ForgottenPasswordConfirmation", email), title: Localization.GetLocalizedText("ForgottenPassword"), onValidate: () =>
        {
            LoadingScreen.Instance.Show();
            Service.SendAccountRecoveryEmail(email, OnMailSent, OnError);
        }, onCancel: static () => { }, yes: Localization.GetLocalizedText("Answer.Send"), no: Localization.GetLocalizedText("Answer.NotNow"));
    }

    static void OnMailSent()
    {
        LoadingScreen.Instance.Hide();
        Main.PopUpInfo(Localization.GetLocalizedText("SendAccountRecoveryEmailSuccessMessage"), popupVariant: c_Sent);
    }

    void OnValueChanged(string text)
    {
        // A missing field gives null, and null > 0 is false, so the button stays off until both
        // fields exist and hold text.
        if (m_LoginButton != null) m_LoginButton.Interactable = m_EmailInputfield.Live()?.Value.Length > 0 && m_PasswordInputfield.Live()?.Value.Length > 0;
    }

    void OnLoginSuccess(LoginResult result)
    {
        ForgetTyped();
        LoadingScreen.Instance.Hide();
        // Everyone goes to AvatarCreation, which passes on those who have a name.
        CloseWithFade(() => Fsm?.SetState(EAppState.AvatarCreation));
    }

    void OnDisplayAuthentication()
    {
        LoadingScreen.Instance.Hide();
        ActivateGuiPrefab(true);
        AnimActivator.PlayAnimations(m_GuiPrefab, "", mirrored: false);
    }

    void OnError(PlayFabError error)
    {
        // Reached from a failed sign-in and from a failed recovery mail alike; either way the
        // service's copy of e-mail and password is dropped, while the input fields keep theirs.
        ForgetTyped();
        LoadingScreen.Instance.Hide();
        PlayFabErrorHelper.ShowError(error);
        // Signing in a remembered player may fail while the form is still hidden.
        if (m_GuiPrefab is { Active: false }) OnDisplayAuthentication();
    }
}
