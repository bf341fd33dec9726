/*
 * Drives one panel with a way out of the party and a way back to its screen. The first live panel
 * registers itself as Instance in OnCreate, and the static ShowPartyInfos and Refresh act on that
 * one, doing nothing while there is none. Button presses come in through OnUIButton: one puts a
 * question and hands the answer on through events, the other changes the lobby's state to suit the
 * party's type.
 */
using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Panels;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Lobby;
using PawBrawl.Online.Parties;
using PawBrawl.UI.Motion;

namespace PawBrawl.Menus.Party;

/// <summary>Stays on the lobby's screens while the player is in a party: leads back to its screen, or out of it.</summary>
public sealed class FusionPartyUI : BaseUI
{
    const string c_Open = "OpenPartyInfos", c_Quit = "QuitPartyBtn", c_Return = "ReturnToPartyBtn";

    Button? m_QuitPartyButton, m_ReturnToPartyButton;
    bool m_IsShown;

    /// <summary>The player leaves his party.</summary>
    public static event Action? OnValidate;
    public event Action? OnButtonClicked, OnCancel;

    public static FusionPartyUI? Instance { get; private set; }

    public static void ShowPartyInfos(bool isEnable)
    {
        // The closing animation of a closed panel would show it once more.
        if (Instance.Live() is not { } panel || panel.m_IsShown == isEnable) return;
        // Set before the animation runs, so a repeated call with the same value returns early
        // instead of starting it again.
        panel.m_IsShown = isEnable;
        if (isEnable) panel.Object.SetActive(true);
        // Closing deactivates the object only when the animation has ended, and only if no party
        // is active by then. A party that begins meanwhile keeps it.
        AnimActivator.PlayAnimations(panel.Object, c_Open, !isEnable, () => { if (!isEnable && !FusionPartyManager.IsActive) panel.Object.Live()?.SetActive(false); });
    }

    /// <param name="isInParty">The party's own screen is open.</param>
    /// <param name="isCovered">Another one lies over it, such as the league, and has its money where the way out is.</param>
    public static void Refresh(bool isInParty, bool isCovered = false)
    {
        if (Instance.Live() is not { } panel) return;
        // The way back depends on isInParty alone, so Refresh(true, true) hides both buttons.
        SetActive(panel.m_QuitPartyButton, isInParty && !isCovered);
        SetActive(panel.m_ReturnToPartyButton, !isInParty);
    }

    public void SetQuitButtonInteractable(bool interactable) => SetInteractable(m_QuitPartyButton, interactable);
    public void SetReturnToPartyButtonInteractable(bool interactable) => SetInteractable(m_ReturnToPartyButton, interactable);

    protected override void OnCreate()
    {
        base.OnCreate();
        if (Instance.Live() == null)
        {
            Instance = this;
            // Matches m_IsShown, which starts as false; otherwise the first ShowPartyInfos(false)
            // would return early and leave the panel visible.
            Object.SetActive(false);
        }
        m_QuitPartyButton = Object.Find(c_Quit)?.Get<Button>();
        m_ReturnToPartyButton = Object.Find(c_Return)?.Get<Button>();
        SetActive(m_ReturnToPartyButton, false);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // A second panel never took the place of the first, so its end must not clear it.
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name.Contains(c_Quit)) AskToQuit();
        else if (button.Name.Contains(c_Return)) ReturnToParty();
        else return false;
        return true;
    }

    static void SetInteractable(Button? button, bool interactable)
    {
        if (button != null) button.Interactable = interactable;
    }

    void AskToQuit()
    {
        OnButtonClicked?.Invoke();
        // Closing the question counts as staying: it raises OnCancel just as the refusal does.
        Main.YesNoPopUp(Localization.GetLocalizedText("Party_LeavePartyQuestion"), title: Localization.GetLocalizedText("Leave"), onValidate: () => Answer(OnValidate), onCancel: () => Answer(OnCancel),
            yes: Localization.GetLocalizedText("Answer.Leave"), no: Localization.GetLocalizedText("Answer.Stay"), onClose: () => Answer(OnCancel));
        EnableButtons(false);

        // Listeners hear the answer first; then both buttons, locked while the question is open,
        // work again.
        void Answer(Action? answer)
        {
            answer?.Invoke();
            EnableButtons(true);
        }
    }

    void EnableButtons(bool enable)
    {
        SetQuitButtonInteractable(enable);
        SetReturnToPartyButtonInteractable(enable);
    }

    static void ReturnToParty()
    {
        // Without a live manager, or with another type of party, this is null and the lobby stays
        // where it is.
        EPBAppState? screen = FusionPartyManager.Instance.Live()?.PartyType switch { EPartyType.PrivateRoom => EPBAppState.PrivateRoomParty, EPartyType.Squad => EPBAppState.FriendParty, _ => null };
        if (screen is { } known) PBMainLobbyPlayAppState.Instance?.StateMachine?.ChangeState(known);
    }
}
