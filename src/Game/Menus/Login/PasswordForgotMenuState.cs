/*
 * Sends an e-mail address to the authentication module for a password reset and shows the outcome
 * as one of two texts in the form. OnValueChanged opens the send button once something is typed.
 * SendResetPasswordRequest clears the last outcome, locks the form and leaves the rest to its two
 * callbacks, of which only the error one unlocks it.
 */
using PawBrawl.App.Flow;
using PawBrawl.Backend.Hosted;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Session;
using PawBrawl.Services.Screens;

namespace PawBrawl.Menus.Login;

/// <summary>Asks for a letter that lets the player choose a new password.</summary>
[StateOf<RootLoginMenuState>]
public sealed class PasswordForgotMenuState() : BaseLoginMenuState(EPBAppState.PasswordForgotMenu)
{
    InputField m_EmailInputfield = null!;
    Button m_SendButton = null!, m_RegisterButton = null!;
    SceneObject m_SuccessTextfield = null!, m_ErrorTextfield = null!;

    public override string BackButtonText => "PBLoginForgottenPassword";

    public override void GoToPreviousState() => GoTo(EPBAppState.PBLoginMenu);

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        if (FindComponent(out m_EmailInputfield, "EmailInputfield"))
        {
            m_EmailInputfield.Changed += OnValueChanged;
            // Submitting the field takes the same path through OnUIButton as pressing the button.
            m_EmailInputfield.Submitted += _ => SimulateButtonPress("SendButton");
        }
        if (FindComponent(out m_SendButton, "SendButton")) m_SendButton.Interactable = false;
        if (FindComponent(out m_RegisterButton, "RegisterButton")) m_RegisterButton.Interactable = true;
        // Both outcomes start hidden, whatever the prefab has them set to.
        FindGameObject(out m_SuccessTextfield, "SuccessTextfield", setActive: false);
        FindGameObject(out m_ErrorTextfield, "ErrorTextfield", setActive: false);
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name.Contains("Send")) SendResetPasswordRequest();
        else if (button.Name.Contains("Register")) GoTo(EPBAppState.PBRegisterMenu);
        else return false;
        return true;
    }

    void OnValueChanged(string value)
    {
        // Only the length counts, not the form of an address: a single "a" is enough to enable
        // sending.
        if (m_SendButton != null) m_SendButton.Interactable = value.Length > 0;
    }

    void EnableForm(bool enable)
    {
        // The register button is locked too, so that it cannot lead to another screen while the
        // request runs.
        foreach (var control in (ReadOnlySpan<Control?>)[m_EmailInputfield, m_SendButton, m_RegisterButton])
            if (control != null) control.Interactable = enable;
    }

    void SendResetPasswordRequest()
    {
        // Cleared first, so that the outcome of an earlier attempt does not stand beside that of
        // the new one.
        m_ErrorTextfield.Live()?.SetActive(false);
        m_SuccessTextfield.Live()?.SetActive(false);
        if (ClientPlayFabManager.AuthenticationModule is not { } module) return;
        EnableForm(false);
        LoadingScreen.Instance.Show();
        module.SendResetPasswordRequest(m_EmailInputfield.Live()?.Value.Trim() ?? "", OnResetPasswordEmailSent, OnResetPasswordEmailError);
    }

    /// <summary>The form stays off: only the way back is left.</summary>
    void OnResetPasswordEmailSent()
    {
        m_SuccessTextfield.Live()?.SetActive(true);
        LoadingScreen.Instance.Hide();
    }

    void OnResetPasswordEmailError(PlayFabError error)
    {
        m_ErrorTextfield.Live()?.SetActive(true);
        new SoundEvent(EFmodEvent.Menu_Error).Play();
        LoadingScreen.Instance.Hide();
        // After an error the address is still in its field and can be corrected and sent again.
        EnableForm(true);
    }
}
