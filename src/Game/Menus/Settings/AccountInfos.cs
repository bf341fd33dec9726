/*
 * Shows the signed-in player's id, name and referral code, and carries out the buttons that belong
 * to them. Both halves find their target by name, so any menu can share them by using the same
 * names in its layout. Show may be called again at any time to refresh the texts. Press tells its
 * caller whether the button was one of its own, and the account button means binding for a guest
 * but logging out for others.
 */
using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.App.Screens;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Login;
using PawBrawl.Menus.Start;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Settings;

/// <summary>Who is signed in, and what he can do about it. The settings and the user's own menu show the same.</summary>
public static class AccountInfos
{
    const string c_ConfirmationPopupPath = "PawBrawl/Common/YesNoBluePopup";

    /// <summary>The name is paler while there is none.</summary>
    const float c_Enabled = 1, c_Disabled = 0.6f;

    /// <summary>
    /// Asked anew at each use and not stored, so the label and the action of the account button
    /// follow the present sign-in.
    /// </summary>
    public static bool IsGuestAccount => ClientPlayFabManager.AuthType == EPlayFabAuthenticationTypes.Guest;

    /// <summary>Fills in what there is of "AccountIdText", "AccountNameText" and "AccountButtonLabel".</summary>
    public static void Show(SceneObject root)
    {
        if (root.Find("AccountIdText")?.Get<Text>() is { } id) id.Value = ClientPlayFabManager.PlayFabId;
        UpdateAccountButton(root);
        // The id and the button above do not need this data. Without it the name and the referral
        // row keep what they had.
        if (ClientPlayFabManager.ReadOnlyUserData is not { } data) return;
        UpdatePlayerUsername(root, data.TarvoUserName);
        // With no code the whole row is hidden, and the text in it is emptied as well.
        root.Find("ReferralRow")?.SetActive(!string.IsNullOrEmpty(data.ReferralCode));
        if (root.Find("ReferralCodeText")?.Get<Text>() is { } code) code.Value = data.ReferralCode ?? "";
    }

    /// <summary>Does what a button of that name promises. False for any other.</summary>
    /// <param name="menu">The one that it is on.</param>
    public static bool Press(string button, GenericAppState menu)
    {
        // Parts of names are compared, so a new name must not contain an earlier one by accident.
        // "AccountDeletionButton" does not contain "AccountButton" and rightly gets past this
        // test.
        if (button.Contains("AccountButton"))
        {
            if (IsGuestAccount) GoToAccountBinding(menu); else Logout();
        }
        else if (button.Contains("DebugLogout")) Logout();
        else if (button.Contains("Eula")) LegalPages.Open(ETermsOfServiceType.EULA);
        else if (button.Contains("PrivacyPolicy")) LegalPages.Open(ETermsOfServiceType.PrivacyPolicy);
        else if (button.Contains("AccountDeletion")) menu.Fsm?.SetState(EPBAppState.AccountDeletionConfirmation, FSM.EStack.Push);
        else if (button.Contains("SubmitTicketBtn")) SupportMail.Write();
        else return false;
        return true;
    }

    static void UpdateAccountButton(SceneObject root)
    {
        if (root.Find("AccountButtonLabel")?.Get<Text>() is { } button) button.Value = Localization.GetLocalizedText(IsGuestAccount ? "UserMenuUserPanelBindButton" : "UserMenuUserPanelLogoutButton");
    }

    static void UpdatePlayerUsername(SceneObject root, string? username)
    {
        if (root.Find("AccountNameText")?.Get<Text>() is not { } name) return;
        bool isBound = !string.IsNullOrEmpty(username);
        name.Value = isBound ? username! : Localization.GetLocalizedText("UserMenuUserPanelUnboundText");
        name.Color = name.Color.Faded(isBound ? c_Enabled : c_Disabled);
        // There is nothing to copy.
        root.Find("CopyUsernameButton")?.SetActive(isBound);
    }

    static void GoToAccountBinding(GenericAppState menu)
    {
        // Kept before the menu closes, since the login menu is pushed on the same state machine
        // afterwards.
        var fsm = menu.Fsm;
        menu.CloseImmediatly();
        // Written before the state changes, so that the login menu can find out it was opened for
        // binding.
        FSMState.WriteValue(EStateExchange.LoginType, ELoginType.AccountBinding);
        fsm?.SetState(EPBAppState.RootLoginMenu, FSM.EStack.Push);
    }

    /// <summary>
    /// Asks first; the logout happens in onValidate, and a cancel leaves everything as it is.
    /// </summary>
    static void Logout() => Main.YesNoPopUp(Localization.GetLocalizedText("LogoutConfirmationMessage"),
        onValidate: static () => GameManager.Instance.Live()?.Logout(), onCancel: static () => { }, popupVariant: c_ConfirmationPopupPath,
        yes: Localization.GetLocalizedText("Answer.LogOut"), no: Localization.GetLocalizedText("Answer.Stay"));
}
