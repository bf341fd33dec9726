/*
 * Collects the data for a new account and registers it. The section renderers judge their own
 * fields, and Update joins their verdicts with m_IsFormOff to switch the register button. A press
 * runs CheckUsername, Register and OnAccountRegisterSuccess in turn, and a request that fails on
 * the way ends in Fail, which unlocks the form. Fetching a user name uses the same lock. Whether a
 * guest is being bound is read from the exchange table whenever it is needed.
 */
using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Saves;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Start;
using PawBrawl.Online.Analytics;
using PawBrawl.Online.Notices;
using PawBrawl.Online.Session;
using PawBrawl.Services.Screens;

namespace PawBrawl.Menus.Login;

/// <summary>Makes an account. A guest's game belongs to it from then on.</summary>
[StateOf<RootLoginMenuState>]
public sealed class PBRegisterMenuState() : BaseLoginMenuState(EPBAppState.PBRegisterMenu)
{
    const string c_SuccessPopupPath = "PawBrawl/Login/EmailSentPopup", c_SuccessPopupMessageLocId = "VerificationEmailSent",
        c_GuestPopupMessageLocId = "VerificationEmailSent.Guest";

    LoginInputSectionRenderer m_EmailInput = null!, m_ConfirmPasswordInput = null!, m_ReferralCodeInput = null!;
    NameInputRenderer m_NameInput = null!;
    LoginPasswordSectionRenderer m_PasswordInput = null!;
    LoginToggleSectionRenderer m_NewsInput = null!, m_TermsOfServiceInput = null!;
    Button m_RegisterButton = null!;

    /// <summary>A request is on its way.</summary>
    bool m_IsFormOff;

    public override string BackButtonText => "";

    /// <summary>Who makes the account is a guest, and plays on as its owner.</summary>
    static bool IsBinding => ReadValue(EStateExchange.LoginType, ELoginType.Normal) == ELoginType.AccountBinding;

    /// <summary>
    /// Reads the sections without null checks, so it may only be used once OnPrefabLoaded has
    /// created them.
    /// </summary>
    bool IsComplete => m_EmailInput.IsValid && m_NameInput.IsValid && m_PasswordInput.IsValid && m_ConfirmPasswordInput.IsValid && m_NewsInput.IsValid && m_TermsOfServiceInput.IsValid && m_ReferralCodeInput.IsValid;

    public override void Enter()
    {
        base.Enter();
        AmplitudeAnalytics.Instance.SendUserAccountCreationStarted();
    }

    public override void Exit()
    {
        base.Exit();
        RemoveStateRenderers();
    }

    public override void Update()
    {
        base.Update();
        // The button is null until the prefab is loaded, as are the sections. This check therefore
        // also keeps IsComplete from running too early.
        if (m_RegisterButton != null) m_RegisterButton.Interactable = !m_IsFormOff && IsComplete;
    }

    public override void GoToPreviousState() => GoTo(EPBAppState.PBLoginMenu);

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        // A successful registration leaves the flag set, so it has to be cleared for the next
        // visit.
        m_IsFormOff = false;
        m_EmailInput = AddStateRenderer<LoginInputSectionRenderer>(m_GuiPrefab, "Email");
        m_NameInput = AddStateRenderer<NameInputRenderer>(m_GuiPrefab, "NameInputSection");
        m_PasswordInput = AddStateRenderer<LoginPasswordSectionRenderer>(m_GuiPrefab, "Password");
        m_ConfirmPasswordInput = AddStateRenderer<LoginInputSectionRenderer>(m_GuiPrefab, "ConfirmPassword");
        m_NewsInput = AddStateRenderer<LoginToggleSectionRenderer>(m_GuiPrefab, "News");
        m_TermsOfServiceInput = AddStateRenderer<LoginToggleSectionRenderer>(m_GuiPrefab, "TermsOfService");
        m_ReferralCodeInput = AddStateRenderer<LoginInputSectionRenderer>(m_GuiPrefab, "ReferralCode");

        m_EmailInput.Initialize(RegistrationRules.IsEmailValid);
        m_NameInput.Initialize(RegistrationRules.IsNameValid, OnUsernameGenerationStarted, OnUsernameGenerationSuccess, OnUsernameGenerationError);
        m_PasswordInput.Initialize(RegistrationRules.IsPasswordValid, RegistrationRules.PasswordLevel);
        // The password is read at each check and not once here, so the comparison is with what the
        // field holds at that moment.
        m_ConfirmPasswordInput.Initialize(text => RegistrationRules.IsConfirmPasswordValid(text, m_PasswordInput.Value));
        // A new password can spoil a confirmation that was right. If both were "Abcdefg1" and the
        // password becomes "Abcdefg12", the confirmation turns invalid though nobody touched it.
        m_PasswordInput.ValueChanged += (_, _) =>
        {
            // Nobody is told of a mistake in what he has not typed yet.
            if (m_ConfirmPasswordInput.Value.Length > 0) m_ConfirmPasswordInput.UpdateValidation();
        };
        m_NewsInput.Initialize(optional: true);
        m_TermsOfServiceInput.Initialize(optional: false);
        // The link's own id is ignored: whichever one is pressed, the EULA opens.
        m_TermsOfServiceInput.OnLink = _ => LegalPages.Open(ETermsOfServiceType.EULA);
        // An empty code has length 0, within the limit of 6, so the field may stay blank. Seven
        // characters are refused.
        m_ReferralCodeInput.Initialize(RegistrationRules.IsReferralCodeValid);
        if (FindComponent(out m_RegisterButton, "RegisterButton")) m_RegisterButton.Interactable = false;
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (!button.Name.Contains("Register")) return false;
        CheckUsername();
        return true;
    }

    void EnableForm(bool enable)
    {
        // The button is not set here because Update sets it again from this flag.
        m_IsFormOff = !enable;
        m_EmailInput.EnableInput(enable);
        m_NameInput.EnableInput(enable);
        m_PasswordInput.EnableInput(enable);
        m_ConfirmPasswordInput.EnableInput(enable);
        m_NewsInput.EnableInput(enable);
        m_TermsOfServiceInput.EnableInput(enable);
        m_ReferralCodeInput.EnableInput(enable);
    }

    void CheckUsername()
    {
        // Leaves before the lock, since without a module no callback would lift it.
        if (ClientPlayFabManager.AuthenticationModule is not { } module) return;
        EnableForm(false);
        LoadingScreen.Instance.Show(Localization.GetLocalizedText("AccountRegistration"));
        // His own name is taken, by himself: a guest may keep it.
        if (ClientPlayFabManager.IsLogged && m_NameInput.Value.Equals(ClientPlayFabManager.PlayerProfile.DisplayName, StringComparison.OrdinalIgnoreCase)) Register();
        else module.CheckUsername(m_NameInput.Value, Register, error => Fail("AvatarCreationValidateNameError", error));
    }

    /// <summary>
    /// Runs directly or as the answer to the name check. The fields are read only now, and the lock
    /// set in CheckUsername keeps them as they were when the name was checked.
    /// </summary>
    void Register() => ClientPlayFabManager.AuthenticationModule?.RegisterTarvo(m_EmailInput.Value, m_PasswordInput.Value, m_NameInput.Value, m_ReferralCodeInput.Value,
        OnAccountRegisterSuccess, error => Fail("PBRegisterError", error));

    /// <summary>
    /// Shared by the name check and the registration; textId tells the player which of them failed.
    /// What was typed stays in the fields for another try.
    /// </summary>
    void Fail(string textId, PlayFabError error)
    {
        LoadingScreen.Instance.Hide();
        EnableForm(true);
        PlayFabErrorHelper.ShowError(textId, error);
    }

    /// <summary>
    /// The form is not enabled again, so the register button cannot send a second registration
    /// while the menu closes.
    /// </summary>
    void OnAccountRegisterSuccess()
    {
        // Now, not when he has read the words about it: he may close the game instead.
        if (IsBinding) ClientPlayFabManager.AuthenticationModule?.ChangeAccountType(EPlayFabAuthenticationTypes.TarvoAccount);
        if (m_NewsInput.Value) TurnNoticesOn();
        // The message waits for the loading screen's animation to end, so the two do not overlap.
        LoadingScreen.Instance.Hide(onEndAnimation: DisplaySuccessMessage);
        AmplitudeAnalytics.Instance.SendUserAccountCreationSuccess();
        AmplitudeAnalytics.Instance.SendUserAccountCreated();
    }

    /// <summary>They are how the game sends its news. The lobby need not ask for them any more.</summary>
    static void TurnNoticesOn()
    {
        // Set even where there is no notification system to turn on.
        MainSave.HasSeenPushNotifcation = 1;
        if (!IPushNotificationSystem.Instance.IsNull()) IPushNotificationSystem.Instance!.SetPushNotificationsEnabled(true);
    }

    void DisplaySuccessMessage()
    {
        CloseWithAnim(() =>
        {
            // A guest is logged in already and returns to where he came from. Without a session
            // the login screen comes next.
            if (!ClientPlayFabManager.IsLogged) Fsm?.SetState(EPBAppState.PBLoginMenu);
        });
        Main.PopUp(Localization.GetLocalizedText(IsBinding ? c_GuestPopupMessageLocId : c_SuccessPopupMessageLocId), onClose: OnSuccessPopupClosed, popupVariant: c_SuccessPopupPath);
    }

    /// <summary>
    /// Static, as the menu may be gone when the popup closes. LoginType must therefore stay in the
    /// exchange table until then. For a guest, KeepAccount then refreshes the user data and reloads
    /// the lobby.
    /// </summary>
    static void OnSuccessPopupClosed()
    {
        if (IsBinding) PBLoginMenuState.KeepAccount();
    }

    void OnUsernameGenerationStarted()
    {
        EnableForm(false);
        LoadingScreen.Instance.Show(Localization.GetLocalizedText("UsernameGeneration"));
    }

    /// <summary>
    /// The name is not used here: NameInputRenderer writes it into its field right after this
    /// event.
    /// </summary>
    void OnUsernameGenerationSuccess(string name)
    {
        EnableForm(true);
        LoadingScreen.Instance.Hide();
    }

    void OnUsernameGenerationError(PlayFabError error)
    {
        EnableForm(true);
        // Shown at the field and not as a popup. It stays until the name next changes.
        m_NameInput.DisplayErrorMessage(Localization.GetLocalizedText("AvatarCreationGenerateNameError"));
        LoadingScreen.Instance.Hide();
    }
}
