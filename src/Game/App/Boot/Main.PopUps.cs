using PawBrawl.App.Flow;
using PawBrawl.UI.Buttons;

namespace PawBrawl.App.Boot;

public sealed partial class Main
{
    readonly List<PopUps.PopUp> m_PopUps = [];

    /// <summary>
    /// Asks the player something. Before there are any screens, and on a server, the first answer given is taken at once, so
    /// that whoever asks goes on.
    /// </summary>
    /// <param name="onExitPopup">Called last, whatever the answer was.</param>
    /// <param name="popupVariant">A template below "UI/Common/PopUps" in place of the usual one.</param>
    /// <param name="toggleText">Shows a switch with these words.</param>
    /// <param name="yes">What the answers do, in a word or two: nobody has to read a question twice then. Without them they say yes and no.</param>
    public static FSMState? PopUp(string info, string? debugInfo = null, string? title = null, Action? onValidate = null, Action? onRetry = null, Action? onCancel = null,
        Action? onClose = null, Action? onExitPopup = null, string? popupVariant = null, string? toggleText = null, bool toggleState = false, Action<bool>? onToggle = null,
        string? yes = null, string? no = null)
    {
        if (Current is not { } main || Fsm == null || World.Options.IsServer)
        {
            (onValidate ?? onClose ?? onCancel ?? onRetry)?.Invoke();
            onExitPopup?.Invoke();
            return null;
        }
        var state = main.GetPopUpState();
        if (state.Active) return state;
        state.ReceiveData(EPopUpButton.Validate, onValidate);
        state.ReceiveData(EPopUpButton.Retry, onRetry);
        state.ReceiveData(EPopUpButton.Cancel, onCancel);
        state.ReceiveData(EPopUpButton.Close, onClose);
        state.ReceiveData("Answers", yes, no);
        state.ReceiveData("Info", info, onExitPopup, popupVariant);
        if (debugInfo != null) state.ReceiveData("DebugInfo", debugInfo);
        if (title != null) state.ReceiveData("Title", title);
        if (toggleText != null) state.ReceiveData("Toggle", toggleText, onToggle, toggleState);
        return state;
    }

    /// <param name="onClose">The player has closed the question without an answer.</param>
    public static FSMState? YesNoPopUp(string info, string? debugInfo = null, string? title = null, Action? onValidate = null, Action? onCancel = null, string? popupVariant = null,
        string? toggleText = null, bool toggleState = false, Action<bool>? onToggle = null, string? yes = null, string? no = null, Action? onClose = null) =>
        PopUp(info, debugInfo, title, onValidate, null, onCancel, onClose ?? (static () => { }), null, popupVariant, toggleText, toggleState, onToggle, yes, no);

    public static FSMState? PopUpInfo(string info, string? debugInfo = null, string? title = null, Action? onExitPopup = null, string? popupVariant = null) =>
        PopUp(info, debugInfo, title, onClose: static () => { }, onExitPopup: onExitPopup, popupVariant: popupVariant);

    public static FSMState? PopUpWatchAd(string info, Action? onValidate, Action? onCancel, Action? onClose, Action? onExitPopup, string? popupVariant = null) =>
        PopUp(info, null, null, onValidate, null, onCancel, onClose, onExitPopup, popupVariant);

    /// <summary>On a server, where nobody could close a pop-up, the log alone tells of it.</summary>
    public static void PopUpError(string errorFriendly, string? debugError = null)
    {
        // A full disk makes all kinds of things fail, so it is always mentioned.
        if (!World.Options.IsServer && IO.IsDiskFull) errorFriendly += "\n" + Localization.GetLocalizedText("FullDisk");
        if (!World.Options.IsServer && Fsm is { } fsm && fsm.GetState(ECommonState.Error) is var state && state.IsValid("Main.PopUpError().EHelperState.Error"))
        {
            state!.ReceiveData("Error", errorFriendly);
            if (debugError != null) state.ReceiveData("DebugError", debugError);
        }
        TQLog.Error(string.IsNullOrEmpty(debugError) ? errorFriendly : errorFriendly + "\n" + debugError);
    }

    /// <summary>The player is needed elsewhere, and nothing may lie in his way there.</summary>
    public static void DismissPopUps()
    {
        if (Current is not { } main) return;
        foreach (var popUp in main.m_PopUps.ToArray()) popUp.Dismiss();
    }

    /// <summary>One that is free, or a new one. They are used again and never removed.</summary>
    public FSMState GetPopUpState()
    {
        var free = m_PopUps.Find(p => p is { Active: false, IsWaitingForActivation: false });
        if (free != null) return free;
        free = new PopUps.PopUp("PopUp" + m_PopUps.Count);
        m_PopUps.Add(free);
        Fsm!.RegisterState(free);
        return free;
    }
}
