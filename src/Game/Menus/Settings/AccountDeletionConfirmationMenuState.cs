/*
 * Guards the deletion of an account with two steps: the player types the words marked in an
 * instruction, then answers a pop-up. The toggle chooses between the game's data and the whole
 * Tarvo account, and each change of it replaces the instruction, the expected words and the state
 * of the delete button. A confirmed request goes to the authentication module, whose callbacks
 * arrive later. After a success the local save is reset and the player is logged out; after a
 * failure an error is shown and the save stays as it was.
 */
using System.Text.RegularExpressions;
using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.App.Screens;
using PawBrawl.Data.Saves;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Lobby;
using PawBrawl.Online.Session;
using PawBrawl.Services.Screens;
using PawBrawl.UI.Layout;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Settings;

/// <summary>Deletes the player's game, or his account with it, once he has typed that he wants it and confirmed it once more.</summary>
[StateOf<PBMainLobbyPlayAppState>, StateOf<GameAppState>]
public sealed partial class AccountDeletionConfirmationMenuState : BaseMainLobbyMenuState
{
    /// <summary>
    /// The last of these is the text to type when an instruction has no marked words.
    /// </summary>
    const string c_DeleteConfirmationPopupPath = "PawBrawl/Common/YesNoRedPopup", c_NoticeToDeleteTarvoAccountPopupPath = "PawBrawl/Common/InfoRedPopup",
        c_AnyKindCheck = "Delete Game Account";

    InputField m_TextInput = null!;
    Button m_DeleteAccountBtn = null!;
    Toggle m_ToggleForTarvoAccount = null!;
    Text m_ValidationText = null!;

    /// <summary>What the player must type.</summary>
    string m_ValidationCheckString = "";

    public AccountDeletionConfirmationMenuState() : base(EPBAppState.AccountDeletionConfirmation) =>
        (m_HasBackButton, m_HasSettings, m_SortingLayer) = (false, false, ECanvasSortingLayer.AccountDeletionConfirmation);

    public static void Show(FSM fsm, Action? onExitState = null) => Open<AccountDeletionConfirmationMenuState>(fsm, EPBAppState.AccountDeletionConfirmation, onExitState);

    public override void Enter()
    {
        base.Enter();
        BlackFader.FadeOut();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        if (FindComponent(out m_TextInput, "ValidationTextInput")) m_TextInput.Changed += OnTextInputValueChanged;
        FindComponent(out m_DeleteAccountBtn, "ValidateButton");
        FindComponent(out m_ValidationText, "ValidationTextParent/ValidationText", setActive: true);
        if (FindComponent(out m_ToggleForTarvoAccount, "ToggleForTarvoAccount"))
        {
            // Switched off before the handler is attached; the call at the end of this method does
            // the handler's work for this first state.
            m_ToggleForTarvoAccount.SetSilently(false);
            m_ToggleForTarvoAccount.Changed += OnTarvoAccountToggleValueChanged;
            // Guests have nothing else to delete: its whole row goes.
            if (ClientPlayFabManager.AuthType == EPlayFabAuthenticationTypes.Guest) m_ToggleForTarvoAccount.Object.Parent!.Parent!.Parent!.SetActive(false);
        }
        // Comes after all the lookups, because it writes the instruction and judges the button. It
        // stands outside the block above so that a layout without the toggle also gets its
        // instruction and expected words.
        OnTarvoAccountToggleValueChanged(false);
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name.Contains("ValidateButton")) AskOnceMore();
        else if (button.Name.Contains("CancelButton")) CloseWithAnim();
        else return false;
        return true;
    }

    /// <summary>The first marked words of the instruction.</summary>
    static string GetValidationCheckString(string instruction) => MarkedWords().Match(instruction) is { Success: true } match ? match.Groups[1].Value : c_AnyKindCheck;

    void OnTarvoAccountToggleValueChanged(bool isOn)
    {
        // The two instructions may mark different words, so what is already typed has to be
        // compared again after the change, or the button would keep the verdict for the other
        // choice.
        string instruction = Localization.GetLocalizedText(isOn ? "DeleteTarvoAccountValidation" : "DeleteGameAccountValidation");
        m_ValidationCheckString = GetValidationCheckString(instruction);
        if (m_ValidationText != null) m_ValidationText.Value = instruction;
        OnTextInputValueChanged(m_TextInput.Live()?.Value ?? "");
    }

    void OnTextInputValueChanged(string typed)
    {
        // Case does not matter but spaces do: for "Delete Game Account", "delete game account"
        // passes and the same with a space at its end does not. Empty input cannot pass, since the
        // expected text has at least one character.
        if (m_DeleteAccountBtn != null) m_DeleteAccountBtn.Interactable = typed.ToLowerInvariant() == m_ValidationCheckString.ToLowerInvariant();
    }

    void AskOnceMore()
    {
        // A missing toggle means the game account alone. So does a guest's, which was switched off
        // before its row was hidden.
        var type = m_ToggleForTarvoAccount is { IsOn: true } ? EdeleteType.tarvo : EdeleteType.game;
        string texts = type == EdeleteType.tarvo ? "DeleteTarvoAccount" : "DeleteGameAccount";
        // The type is fixed here and handed to ConfirmDeletion, so the pop-up's text and the
        // request agree.
        Main.YesNoPopUp(Localization.GetLocalizedText(texts + "ConfirmationPrompt"), title: Localization.GetLocalizedText(texts + "Title"),
            onValidate: () => ConfirmDeletion(type), onCancel: static () => { }, popupVariant: c_DeleteConfirmationPopupPath);
    }

    void ConfirmDeletion(EdeleteType type)
    {
        // Leaves before the loading screen is shown, as no callback would come to hide it.
        if (ClientPlayFabManager.AuthenticationModule is not { } module) return;
        // Read before the request, so that the success callback does not depend on what the
        // sign-in looks like after the deletion.
        bool isGuest = ClientPlayFabManager.AuthType == EPlayFabAuthenticationTypes.Guest;
        LoadingScreen.Instance.Show(Localization.GetLocalizedText("DeletingAccount"));
        module.DeleteAccount(type, () =>
        {
            LoadingScreen.Instance.Hide();
            // Nobody comes back for it.
            ProgressionSave.ResetSave();
            // The account itself is still there, and he should know.
            if (type == EdeleteType.game && !isGuest)
                Main.PopUp(Localization.GetLocalizedText("DeleteAccountTarvoInfo"), title: Localization.GetLocalizedText("NOTICE"), onValidate: Leave, popupVariant: c_NoticeToDeleteTarvoAccountPopupPath);
            else Leave();
        }, _ =>
        {
            LoadingScreen.Instance.Hide();
            PopUpError(Localization.GetLocalizedText("AccountDeletionFailed"));
        });
    }

    static void Leave() => GameManager.Instance.Live()?.Logout();

    /// <summary>
    /// Takes the text between a tag and the next one: "Type &lt;b&gt;DELETE&lt;/b&gt; here" gives
    /// "DELETE". The first match is used, so later marked words in the same instruction have no
    /// effect.
    /// </summary>
    [GeneratedRegex("<[^>]+>([^<]+)")] private static partial Regex MarkedWords();
}
