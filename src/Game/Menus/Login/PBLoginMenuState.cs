/*
 * Sends an e-mail address and password to the authentication module and turns the answer into a
 * closed menu, an error or a notice. LoginWithEmail locks the form and shows the loading screen. A
 * normal login is answered through the ClientPlayFabManager events that Enter subscribes to, a
 * binding through the callbacks handed over with the request. Outcomes that let the player try
 * again hide the loading screen and unlock the form.
 */
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Backend.Hosted;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Analytics;
using PawBrawl.Online.Session;
using PawBrawl.Services.Platform;
using PawBrawl.Services.Screens;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Login;

/// <summary>Logs in with e-mail address and password, or gives the guest's game to that account.</summary>
[StateOf<RootLoginMenuState>]
public sealed partial class PBLoginMenuState() : BaseLoginMenuState(EPBAppState.PBLoginMenu)
{
    InputField m_EmailInputfield = null!, m_PasswordInputfield = null!;
    Button m_LoginButton = null!;
    ELoginType m_LoginType;

    public override string BackButtonText => "";

    public override void Enter()
    {
        base.Enter();
        m_LoginType = ReadValue(EStateExchange.LoginType, ELoginType.Normal);
        // These events are static and outlive the state. Each one added here needs its counterpart
        // in Exit, or a state that was left would go on answering, and twice after the next Enter.
        ClientPlayFabManager.LoginError += OnLoginError;
        ClientPlayFabManager.AllDataRequestSuccess += OnAllDataRequestSuccess;
        ClientPlayFabManager.AllDataRequestError += OnAllDataRequestError;
        ClientPlayFabManager.TarvoAccountUnverified += OnTarvoAccountUnverified;
    }

    public override void Exit()
    {
        base.Exit();
        ClientPlayFabManager.LoginError -= OnLoginError;
        ClientPlayFabManager.AllDataRequestSuccess -= OnAllDataRequestSuccess;
        ClientPlayFabManager.AllDataRequestError -= OnAllDataRequestError;
        ClientPlayFabManager.TarvoAccountUnverified -= OnTarvoAccountUnverified;
    }

    public override void GoToPreviousState() => CloseWithAnim();

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        if (FindComponent(out m_EmailInputfield, "EmailInputfield")) m_EmailInputfield.Changed += OnValueChanged;
        if (FindComponent(out m_PasswordInputfield, "PasswordInputfield"))
        {
            m_PasswordInputfield.Changed += OnValueChanged;
            // Submitting takes the same path as the button, which OnUIButton recognises by its
            // name.
            m_PasswordInputfield.Submitted += _ => SimulateButtonPress("LoginEmailButton");
        }
        if (FindComponent(out m_LoginButton, "LoginEmailButton")) m_LoginButton.Interactable = false;
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        // Names are matched by a part of them and the first match wins: "LoginEmailButton"
        // contains "Email" and logs in. A new button whose name contains an earlier word would end
        // up in that branch.
        if (button.Name.Contains("Email")) LoginWithEmail();
        else if (button.Name.Contains("Register")) GoTo(EPBAppState.PBRegisterMenu);
        else if (button.Name.Contains("ForgottenPassword")) GoTo(EPBAppState.PasswordForgotMenu);
        else if (button.Name.Contains("Settings")) GameAppState.ActiveSubFsm?.SetState(EAppState.Settings, FSM.EStack.Push);
        else return false;
        return true;
    }

    void LoginWithEmail()
    {
        // Checked before the form is locked, as no answer would come to unlock it.
        if (ClientPlayFabManager.AuthenticationModule is not { } module) return;
        EnableForm(false);
        LoadingScreen.Instance.Show(Localization.GetLocalizedText("Logging"));
        (module.Email, module.Password) = (m_EmailInputfield.Live()?.Value.Trim() ?? "", m_PasswordInputfield.Live()?.Value ?? "");
        // For a binding the account comes back to OnBindingLoginSuccess, which asks the player
        // before anything is done to the guest's game.
        if (m_LoginType == ELoginType.AccountBinding) module.AuthenticateTarvoForBinding(OnBindingLoginSuccess, OnLoginError);
        else module.Authenticate(EPlayFabAuthenticationTypes.TarvoAccount);
        AmplitudeAnalytics.Instance.SendSignInAttempted();
    }

    void EnableForm(bool enable)
    {
        // Fields that the prefab lacks are null and are skipped.
        foreach (var control in (ReadOnlySpan<Control?>)[m_EmailInputfield, m_PasswordInputfield, m_LoginButton])
            if (control != null) control.Interactable = enable;
    }

    void OnValueChanged(string value)
    {
        if (m_LoginButton != null) m_LoginButton.Interactable = m_EmailInputfield is { Value.Length: > 0 } && m_PasswordInputfield is { Value.Length: > 0 };
    }

    void OnLoginError(PlayFabError error) => ShowError(error);

    /// <summary>
    /// Also the error callback of the binding requests, which is why it takes null: null does not
    /// match the pattern below and gets the general login error.
    /// </summary>
    void ShowError(PlayFabError? error)
    {
        LoadingScreen.Instance.Hide();
        EnableForm(true);
        // Without an answer nobody knows whether the password is right.
        if (error is { ServerMessage.Length: 0 }) PlayFabErrorHelper.ShowError(error);
        else PlayFabErrorHelper.ShowError("PBLoginError", error);
    }

    void OnAllDataRequestError(PlayFabError error)
    {
        // Ends the session before the form is unlocked, so that the next attempt does not start on
        // top of one whose data never arrived.
        ClientPlayFabManager.AuthenticationModule?.SessionEnded();
        ShowError(error);
    }

    void OnAllDataRequestSuccess()
    {
        LoadingScreen.Instance.Hide();
        CloseWithAnim();
    }

    /// <summary>The password was right, but nobody has opened the letter: another one is sent. Without it the first one still does.</summary>
    async void OnTarvoAccountUnverified(string sessionTicket)
    {
        // Nothing can await an async void method, so an exception that left it would reach no
        // caller. It is logged instead, and the player gets the same notice whether or not the
        // letter went out.
        try
        {
            using var context = new EnvMutationContext();
            TQLog.Log("ENTER SENDING OF EMAIL");
            if (!await context.AuthVerifyEmail(new UserAuthInputData { DeviceId = Device.UniqueIdentifier, SessionTicket = sessionTicket }).ToItem()) TQLog.Error("No letter was sent.");
        }
        catch (Exception e) { TQLog.Error("No letter was sent: " + RequestFault.Describe(e)); }
        // The player may have left during the await. Then the loading screen and the form are no
        // longer this state's to change.
        if (!Active) return;
        LoadingScreen.Instance.Hide();
        EnableForm(true);
        App.Boot.Main.PopUpError(Localization.GetLocalizedText("PBLoginNotVerified"));
    }
}
