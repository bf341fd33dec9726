/*
 * Takes a typed party code and joins the party it names. Each change of the input field runs
 * OnRoomNameChanged, which unlocks the play button once the cleaned code is long enough. The
 * button and the field's submission both end in OnPlayButtonPressed, which readies the party
 * manager and passes it Code and PartyType. The derived screens differ in that type: one is told
 * it by its caller, the other keeps the private room.
 */
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Lobby;
using PawBrawl.Online.Parties;
using PawBrawl.UI.Motion;

namespace PawBrawl.Menus.Party;

/// <summary>Base of the screens where a player types the code of his friends' party. Once he is in, the party's own screen opens.</summary>
public abstract class MainMenuLobbyPrivateGameMenuState : BaseMainLobbyMenuState
{
    const string c_PlayButtonName = "PlayButton", c_RoomNameInputField = "RoomNameInputField";

    InputField? m_RoomNameInputField;
    Button? m_PlayButton;

    protected MainMenuLobbyPrivateGameMenuState(EPBAppState reference) : base(reference) => (m_HasCollectables, m_HasMailButton, m_HasHomeButton, m_MenuTitleID) = (true, false, false, "Join");

    protected virtual EPartyType PartyType => EPartyType.PrivateRoom;

    /// <summary>Without the blanks that come along when it is copied.</summary>
    string Code => m_RoomNameInputField.Live()?.Value.Trim().ToUpperInvariant() ?? "";

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        m_PlayButton = m_GuiPrefab!.Find(c_PlayButtonName)?.Get<Button>();
        m_RoomNameInputField = m_GuiPrefab.Find(c_RoomNameInputField)?.Get<InputField>();
        if (m_RoomNameInputField != null)
        {
            m_RoomNameInputField.Changed += OnRoomNameChanged;
            // Submitting goes through the button's own press, so both ways share one handler.
            m_RoomNameInputField.Submitted += _ => SimulateButtonPress(c_PlayButtonName);
        }
        // No change has been reported yet, so the button's first state is set by hand. The
        // argument does not matter, since Code reads the field itself.
        OnRoomNameChanged("");
    }

    protected override void OnEnterAnimationHasEnded()
    {
        base.OnEnterAnimationHasEnded();
        AnimActivator.PlayAnimations(m_GuiPrefab, "AfterFading");
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name != c_PlayButtonName) return false;
        OnPlayButtonPressed();
        return true;
    }

    /// <summary>
    /// The lobby's main screen is set only after the closing animation, with the stack of states
    /// cleared.
    /// </summary>
    protected override void GoToPreviousState() => CloseWithAnim(() => Fsm?.SetState(EPBAppState.MainMenuLobby, FSM.EStack.Clear));

    protected virtual void OnPlayButtonPressed()
    {
        // Has to come before Instance is read, which may have no live manager until then. If there
        // still is none, the press does nothing.
        FusionPartyInitializer.Init();
        FusionPartyManager.Instance.Live()?.JoinByCode(Code, PartyType);
    }

    void OnRoomNameChanged(string text)
    {
        // Blanks at the ends do not count: " ab12 " is four characters long, not six. The length
        // is a minimum, so a longer code also unlocks the button.
        if (m_PlayButton != null) m_PlayButton.Interactable = Code.Length >= FusionPartyManager.RoomCodeLength;
    }
}

/// <summary>For the kind of party that the player was asked about.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class MainMenuLobbyJoinPartyMenuState() : MainMenuLobbyPrivateGameMenuState(EPBAppState.MainMenuLobbyJoinParty)
{
    EPartyType m_PartyType = EPartyType.PrivateRoom;

    protected override EPartyType PartyType => m_PartyType;

    public static void Show(FSM fsm, EPartyType type, Action? onExit)
    {
        // Open may return no screen, and then the type is dropped.
        if (Open<MainMenuLobbyJoinPartyMenuState>(fsm, EPBAppState.MainMenuLobbyJoinParty, onExit) is { } screen) screen.m_PartyType = type;
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        // The title follows m_PartyType as it stands when the prefab loads; every type but the
        // private room gets the general party title.
        if (m_GuiPrefab!.Find("TitleText")?.Get<Text>() is { } title) title.Value = Localization.GetLocalizedText(m_PartyType == EPartyType.PrivateRoom ? "PartySelect_Custom" : "PartySelect_Party");
    }
}

/// <summary>For private rooms alone.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class MainMenuLobbyJoinPrivateGameMenuState() : MainMenuLobbyPrivateGameMenuState(EPBAppState.MainMenuLobbyJoinPrivateGame);
