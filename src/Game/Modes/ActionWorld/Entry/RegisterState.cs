using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Backend.Hosted;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Start;
using PawBrawl.Online.Session;
using PawBrawl.Services.Screens;

namespace PawBrawl.Modes.ActionWorld.Entry;

/// <summary>Makes an account directly at the hosted service.</summary>
[StateOf<GameAppState>]
public sealed class RegisterState() : WorldMenuState(EAppState.Register, "")
{
    const int c_MinPasswordLength = 6;
    const string c_Terms = "ToS", c_Privacy = "PP";

    InputField m_EmailInputfield = null!, m_PasswordInputfield = null!, m_ConfirmPasswordInputfield = null!;
    Button m_RegisterButton = null!;
    Toggle m_ToSAndPPToggle = null!;

    public override void Enter()
    {
        base.Enter();
        PlayFabAuthService.OnLoginSuccess += OnRegisterSuccess;
        PlayFabAuthService.OnPlayFabError += OnRegisterFailed;
    }

    public override void Exit()
    {
        base.Exit();
        PlayFabAuthService.OnLoginSuccess -= OnRegisterSuccess;
        PlayFabAuthService.OnPlayFabError -= OnRegisterFailed;
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        FindComponent(out m_RegisterButton, "RegisterButton");
        Prepare(out m_EmailInputfield, "EmailInputfield", EStateExchange.Email);
        Prepare(out m_PasswordInputfield, "PasswordInputfield", EStateExchange.Password);
        Prepare(out m_ConfirmPasswordInputfield, "ConfirmPasswordInputfield", null);
        if (FindComponent(out m_ToSAndPPToggle, "ToSAndPPToggle"))
        {
            m_ToSAndPPToggle.Changed += _ => UpdateRegisterButtonInteractibility();
            if (FindComponent<Text>(out var label, "ToSAndPPLabel")) label.LinkPressed += OnToSAndPPLabelClicked;
        }
        UpdateRegisterButtonInteractibility();
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name.Contains("Back") || button.Name.Contains("SignInButton")) CloseWithAnim(() => Fsm?.SetState(EAppState.Login));
        else if (button.Name.Contains("Register")) Register();
        else return false;
        return true;
    }

    /// <summary>What was typed on the way here is taken over and forgotten there.</summary>
    void Prepare(out InputField field, string name, EStateExchange? typed)
    {
        if (!FindComponent(out field, name)) return;
        if (typed is { } key)
        {
            field.SetSilently(ReadValue(key, ""));
            WriteValue(key, "");
        }
        field.Changed += _ => UpdateRegisterButtonInteractibility();
    }

    void UpdateRegisterButtonInteractibility()
    {
        bool isLongEnough = TextOf(m_PasswordInputfield).Length >= c_MinPasswordLength;
        if (m_RegisterButton != null)
            m_RegisterButton.Interactable = isLongEnough && TextOf(m_EmailInputfield).Length > 0 && TextOf(m_ConfirmPasswordInputfield).Length > 0 && m_ToSAndPPToggle is { IsOn: true };
        if (m_GuiPrefab.Live()?.Find("PasswordRuleLength") is not { } rule) return;
        foreach (var text in rule.GetAll<Text>(includeInactive: true)) text.Color = isLongEnough ? new Color(0, 1, 0) : new Color(1, 0, 0);
    }

    void Register()
    {
        if (TextOf(m_PasswordInputfield) != TextOf(m_ConfirmPasswordInputfield))
        {
            Main.PopUpError(Localization.GetLocalizedText("PasswordConfirmationFailed"));
            return;
        }
        LoadingScreen.Instance.Show();
        PlayFabAuthService.Instance.RegisterEmailPassword(TextOf(m_EmailInputfield), TextOf(m_PasswordInputfield));
    }

    void OnRegisterSuccess(LoginResult result)
    {
        LoadingScreen.Instance.Hide();
        CloseWithFade(() => Fsm?.SetState(EAppState.AvatarCreation));
    }

    static void OnRegisterFailed(PlayFabError error)
    {
        LoadingScreen.Instance.Hide();
        PlayFabErrorHelper.ShowError(error);
    }

    static void OnToSAndPPLabelClicked(string link)
    {
        if (link == c_Terms) LegalPages.Open(ETermsOfServiceType.EULA);
        else if (link == c_Privacy) LegalPages.Open(ETermsOfServiceType.PrivacyPolicy);
    }

    static string TextOf(InputField? field) => field.Live()?.Value ?? "";
}
