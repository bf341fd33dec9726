/*
 * Runs the account tab of the settings: it copies texts to the clipboard, asks about
 * notifications, opens the credits and resets the progress. Buttons that it does not know by name
 * go on to AccountInfos, which also fills in the texts about the account. OnSetRoot finds the
 * controls and must have run before they can be used; UpdateInfos is repeated whenever the tab
 * comes back to the front. The notification toggle follows the saved answer, not the position that
 * the player gave it.
 */
using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Panels;
using PawBrawl.Data.Saves;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Lobby;
using PawBrawl.Online.Notices;
using PawBrawl.UI.Controls;
using PawBrawl.UI.Layout;

namespace PawBrawl.Menus.Settings;

/// <summary>Name and id to copy, the account's own actions, notices, and a new beginning on this device.</summary>
public sealed class AccountContentTabRenderer : TabsContentRenderer
{
    const string c_ForGoodPopup = "PawBrawl/Common/YesNoRedPopup";
    const float c_NoticeTime = 2;

    Toggle m_NotificationsToggle = null!;
    SceneObject m_DebugLogoutButtonObject = null!;
    bool m_IsDebugLogoutButtonActive;

    /// <summary>Each time a developer switches his cheats on or off.</summary>
    public void DisplayDebugLogoutButton()
    {
        // The flag turns even while there is no button yet, but OnSetRoot sets it back to false,
        // so a switch made before that is lost.
        m_IsDebugLogoutButtonActive = !m_IsDebugLogoutButtonActive;
        if (m_DebugLogoutButtonObject == null) return;
        m_DebugLogoutButtonObject.SetActive(m_IsDebugLogoutButtonActive);
        m_ParentState?.RegisterUICallback(m_DebugLogoutButtonObject, false);
    }

    public void UpdateInfos() => AccountInfos.Show(Root!);

    public override void BackToFront()
    {
        base.BackToFront();
        // The tab can be brought to the front before it has a root, and Show needs one.
        if (Root != null) UpdateInfos();
    }

    public override bool OnUIToggle(Toggle toggle, bool onOff)
    {
        if (base.OnUIToggle(toggle, onOff)) return true;
        if (!toggle.Name.Contains("NotificationsToggle")) return false;
        // The wanted position is not passed on: the answer decides. It is saved first, because
        // SetNotificationsFromSave reads it back to put the toggle where it belongs.
        MainMenuLobbyMenuState.AskForNotificationPermission(answer =>
        {
            MainSave.HasSeenPushNotifcation = answer;
            if (!IPushNotificationSystem.Instance.IsNull()) IPushNotificationSystem.Instance!.SetPushNotificationsEnabled(answer != 0);
            SetNotificationsFromSave();
        });
        return true;
    }

    public override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        string name = button.Name;
        if (name.Contains("CopyUsernameButton")) Copy("AccountNameText", "Copy Username");
        else if (name.Contains("CopyAccountIDButton")) Copy("AccountIdText", "Copy Player ID");
        else if (name.Contains("CopyReferralButton")) Copy("ReferralCodeText", "Copy Referral Code");
        else if (name.Contains("CreditButton")) GoToCreditsScreen();
        else if (name.Contains("ResetSave")) Main.YesNoPopUp(Localization.GetLocalizedText("ResetSave"), title: Localization.GetLocalizedText("ResetProgression"), onValidate: ResetSave, onCancel: static () => { },
            popupVariant: c_ForGoodPopup, yes: Localization.GetLocalizedText("Answer.Reset"), no: Localization.GetLocalizedText("Answer.Keep"));
        else return AccountInfos.Press(name, m_ParentState!);
        return true;
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        FindComponent(out m_NotificationsToggle, "NotificationsToggle");
        // Hidden at first, in step with the flag below; DisplayDebugLogoutButton changes both
        // together.
        FindGameObject(out m_DebugLogoutButtonObject, "DebugLogoutButton", setActive: false);
        m_IsDebugLogoutButtonActive = false;
        UpdateInfos();
    }

    protected override void OnContentSelected()
    {
        base.OnContentSelected();
        SetNotificationsFromSave();
    }

    /// <summary>
    /// Set silently, since an ordinary change would come back through OnUIToggle and ask for the
    /// permission again.
    /// </summary>
    void SetNotificationsFromSave() => m_NotificationsToggle.Live()?.SetSilently(MainSave.HasSeenPushNotifcation == 1);

    void Copy(string text, string notice)
    {
        // Without an interface or the named text nothing is copied, and no notice claims that it
        // was.
        if (UserInterface.Current is not { } ui || !FindComponent(out Text source, text)) return;
        ui.Clipboard = source.Value;
        MenuNotificationManager.Instance.Live()?.ShowNotification(Localization.GetLocalizedText(notice), c_NoticeTime, ECanvasSortingLayer.ImportantUI);
    }

    void GoToCreditsScreen() => m_ParentState!.Fsm?.SetState(EPBAppState.CreditsScreen, FSM.EStack.Push);

    /// <summary>
    /// The work waits until the menu has closed. The scene to load is written before the reload, so
    /// that the reloaded state finds it.
    /// </summary>
    void ResetSave() => m_ParentState?.CloseWithAnim(static () =>
    {
        ProgressionSave.ResetSave();
        FSMState.WriteValue(EStateExchange.SceneToLoad, EGameScene.None);
        GameAppState.ReloadCurrentState();
    });
}
