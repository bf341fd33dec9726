using PawBrawl.App.Boot;
using PawBrawl.App.Scenes;
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Online.Modules;
using PawBrawl.Online.Session;
using PawBrawl.Services.Screens;

namespace PawBrawl.Menus.Login;

/// <summary>
/// Binding: an account without a game gets the guest's. One that has its own is played from then on, and the guest's game is lost,
/// which the player is asked twice.
/// </summary>
public sealed partial class PBLoginMenuState
{
    const string c_YesNo = "PawBrawl/Common/YesNoBluePopup", c_NoYes = "PawBrawl/Common/NoYesBluePopup";

    /// <summary>The account's, between the two questions.</summary>
    string m_BindedAccountSessionTicket = "";

    void OnBindingLoginSuccess(LoginResult account)
    {
        if (!Active) return;
        LoadingScreen.Instance.Hide();
        var data = PlayFabDataDeserializer.TryDeserializeUserData<PlayFabReadOnlyUserData>(account.InfoPayload?.UserReadOnlyData?.Select(static entry => KeyValuePair.Create(entry.Key, entry.Value.Value)));
        if (data == null)
        {
            EnableForm(true);
            Main.PopUpError(Localization.GetLocalizedText("PBLoginError"));
            return;
        }
        m_BindedAccountSessionTicket = account.SessionTicket;
        if (data.IsAccountBound) Ask("PBLoginImportData", c_YesNo, "Answer.Switch", () => Ask("PBLoginWipeData", c_NoYes, "Answer.Switch", OnWipeGuestAccountValidated));
        else Ask("PBLoginBinding", c_YesNo, "Answer.Link", OnBindingValidated);
    }

    /// <summary>Asks before anything is done to an account. "No" closes the login.</summary>
    void Ask(string textId, string popUp, string yesId, Action onYes) =>
        Main.PopUp(Localization.GetLocalizedText(textId), title: Localization.GetLocalizedText("Confirmation"), onValidate: onYes, onCancel: () => CloseWithAnim(), popupVariant: popUp,
            yes: Localization.GetLocalizedText(yesId), no: Localization.GetLocalizedText("Answer.Back"));

    void OnWipeGuestAccountValidated() => ClientPlayFabManager.AuthenticationModule?.LogoutAndSaveAccount(EPlayFabAuthenticationTypes.TarvoAccount, m_BindedAccountSessionTicket, ReloadLobby, ShowError);

    void OnBindingValidated()
    {
        if (ClientPlayFabManager.AuthenticationModule is not { } module) return;
        LoadingScreen.Instance.Show(Localization.GetLocalizedText("Binding"));
        module.BindAccount((_, _) =>
        {
            LoadingScreen.Instance.Hide();
            KeepAccount();
        }, ShowError);
    }

    /// <summary>The guest has become an account, as which he plays from the next login on.</summary>
    internal static void KeepAccount()
    {
        ClientPlayFabManager.AuthenticationModule?.ChangeAccountType(EPlayFabAuthenticationTypes.TarvoAccount);
        ClientPlayFabManager.ReadOnlyUserDataModule?.Refresh(null, null);
        ReloadLobby();
    }

    static void ReloadLobby() => GameManager.Instance.Live()?.ChangeScene(EGameScene.PBMainLobby);
}
