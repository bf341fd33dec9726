/*
 * Turns a press on one of this menu's two buttons into a popup with two answers, and the answer
 * into the next screen. OnUIButton picks the title and the state for hosting, and Ask shows the
 * popup. Both answers end in Leave, which closes the menu and then hands the state machine to the
 * step that was chosen.
 */
using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Lobby;
using PawBrawl.Online.Parties;
using PawBrawl.UI.Motion;

namespace PawBrawl.Menus.Party;

/// <summary>Two ways to play with friends: against others, or against each other.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class PartySelectionMenuState : BaseMainLobbyMenuState
{
    const string c_HostOrJoin = "PawBrawl/Common/PrivateRoomBluePopup";

    public PartySelectionMenuState() : base(EPBAppState.PartySelection) => m_MenuTitleID = "PlayWithFriends";

    public static void Show(FSM fsm, Action? onExit) => Open<PartySelectionMenuState>(fsm, EPBAppState.PartySelection, onExit);

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        // Cancel is the popup's answer for hosting and goes to the state given here; validate is
        // the one for joining. This button passes no join action, the other one passes GoToJoin.
        if (button.Name.Contains("CreatePartyButton")) Ask("PartySelect_Party", EPBAppState.FriendParty);
        else if (button.Name.Contains("PrivateRoomButton")) Ask("PartySelect_Custom", EPBAppState.PrivateRoomParty, GoToJoin);
        else return false;
        return true;
    }

    protected override void OnEnterAnimationHasEnded()
    {
        base.OnEnterAnimationHasEnded();
        AnimActivator.PlayAnimations(m_GuiPrefab, "Enter");
    }

    protected override void GoToPreviousState() => GoTo(EPBAppState.MainMenuLobby);

    /// <param name="onJoin">None where friends come by invitation alone.</param>
    void Ask(string title, EPBAppState host, Action? onJoin = null) =>
        Main.YesNoPopUp(Localization.GetLocalizedText("HostJoinPopup"), title: Localization.GetLocalizedText(title), onValidate: onJoin, onCancel: () => Leave(fsm => fsm.SetState(host, FSM.EStack.Clear)), popupVariant: c_HostOrJoin);

    void GoToJoin() => Leave(static fsm => MainMenuLobbyJoinPartyMenuState.Show(fsm, EPartyType.PrivateRoom, null));

    void Leave(Action<FSM> next)
    {
        // Fsm is read in the callback, not now: if it is null by then, no state follows.
        CloseAllStackedBackgroundStates(true);
        CloseWithAnim(() => { if (Fsm is { } fsm) next(fsm); });
    }
}
