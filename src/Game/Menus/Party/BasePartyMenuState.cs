using System.Collections;
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.App.Timing;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Parties;
using PawBrawl.Services.Screens;
using PawBrawl.UI.Controls;
using PawBrawl.UI.Layout;
using PawBrawl.UI.Motion;

namespace PawBrawl.Menus.Party;

/// <summary>
/// Base of the two screens that show a party. At most one is open. A player who enters without a party begins one; he stays in it when he
/// goes on to other screens.
/// </summary>
public abstract class BasePartyMenuState(object reference, EPartyType type, string? folderName = null) : BaseMainLobbyMenuState(reference, folderName)
{
    const float c_NoticeTime = 2;
    const int c_LongestBusy = 10;

    /// <summary>Seconds between two questions whether a match goes on.</summary>
    const float c_AskAgainAfter = 4;

    static BasePartyMenuState? s_Current;

    protected Button? m_PlayButton;
    Text? m_LeaderText;
    TimeLimiter m_MembersCheck = null!;
    Routine? m_MatchCheck;
    bool m_ComesTooLate;

    /// <summary>The leader has let newcomers in since this screen was entered: a room that has gone into its match is still closed.</summary>
    bool m_IsOpen;

    /// <summary>The player has left his party's match, and the others are not done with it.</summary>
    PartyTrip.EDelay m_Delay;
    int m_SecondsBusy;

    /// <summary>Opened because the player has joined a party, not to begin one.</summary>
    internal static bool FollowsParty { get; set; }

    /// <summary>Nothing is going on that the play button would disturb. Who is on his way elsewhere is there within seconds: a member who says so for longer holds nobody up.</summary>
    protected virtual bool CanPlay => !AreFriendsAway && m_SecondsBusy is 0 or > c_LongestBusy;

    protected virtual bool IsBusy(FusionPartyPlayerData member) => member.IsInGame;

    /// <summary>None of them has come back from the match yet: the player would begin the next one alone.</summary>
    bool AreFriendsAway => m_Delay != PartyTrip.EDelay.None && FusionPartyManager.CurrentMembers.Count == 1;

    /// <summary>The leader's program presses the open screen's button once all who play again are back.</summary>
    public static void TriggerClickPlayAction()
    {
        if (s_Current is not { m_PlayButton: { Interactable: true } } screen) return;
        TQLog.Info("Triggering click play action");
        screen.ClickPlayAction();
    }

    public virtual void ClickPlayAction() => FusionPartyPlayerData.PlayingAgainCount = 0;

    public override void Enter()
    {
        base.Enter();
        // A player who joins on his way into the lobby skips the hub, which would have lifted the black.
        if (BlackFader.IsCovering) LockedBlackFadeOut();
        s_Current ??= this;
        FollowedMember.TellHome();
        FusionPartyInitializer.Init();
        FusionPartyManager.OnPartyCreated += OnPartyReady;
        FusionPartyManager.OnPartyJoined += OnPartyReady;
        FusionPartyManager.OnPartyLeft += OnPartyLeft;
        FusionPartyManager.OnPartyError += OnPartyError;
        // The player may have been sent away before the screen stood.
        m_ComesTooLate = FollowsParty && !FusionPartyManager.IsActive && FusionPartyManager.CurrentSessionName == null;
        FollowsParty = false;
        if (!FusionPartyManager.IsActive && !m_ComesTooLate) BeginParty();
        SetPlayable(false);
        m_MembersCheck = new(CheckMembers, 1);
        m_MembersCheck.SetGetTimeFunction(static () => World.Clock.RealTime);
        ShowRoomCode();
        FusionPartyManager.UpdatePlayerGameStateForParty(false);
        (m_Delay, m_IsOpen) = (PartyTrip.EDelay.None, false);
        m_MatchCheck = CoroutineManager.StartCoroutine(FollowMatch());
        // Whoever comes back to his party has not stopped in the hub.
        LobbyNotice.Show();
    }

    public override void Exit()
    {
        base.Exit();
        FollowsParty = false;
        if (s_Current == this) s_Current = null;
        CoroutineManager.StopCoroutine(m_MatchCheck);
        FusionPartyManager.UpdatePlayerReadyForParty(false);
        FusionPartyUI.Refresh(false);
        FusionPartyManager.OnPartyCreated -= OnPartyReady;
        FusionPartyManager.OnPartyJoined -= OnPartyReady;
        FusionPartyManager.OnPartyLeft -= OnPartyLeft;
        FusionPartyManager.OnPartyError -= OnPartyError;
    }

    public override void OnTopStateChanged(FSMState topState)
    {
        base.OnTopStateChanged(topState);
        FusionPartyUI.Refresh(isInParty: true, isCovered: topState != this);
    }

    public override void Update()
    {
        base.Update();
        if (IsOver()) return;
        if (m_ComesTooLate && !FusionPartyManager.IsActive && FusionPartyManager.Instance.Live() is not { IsLoading: true })
        {
            m_ComesTooLate = false;
            GoToPreviousState();
        }
        else m_MembersCheck.TryAction();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        m_PlayButton = m_GuiPrefab!.Find("PlayButton")?.Get<Button>();
        m_LeaderText = m_GuiPrefab.Find("LeaderText")?.Get<Text>();
    }

    protected override void OnEnterAnimationHasEnded()
    {
        base.OnEnterAnimationHasEnded();
        AnimActivator.PlayAnimations(m_GuiPrefab, "AfterFading");
        if (FusionPartyManager.IsActive) AnimActivator.PlayAnimations(m_GuiPrefab, "RoomCodeBtn");
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name == "RoomCodeButton") CopyRoomCode();
        else if (button.Name == "PlayButton") ClickPlayAction();
        else return false;
        return true;
    }

    protected override void GoToPreviousState() => GoTo(EPBAppState.MainMenuLobby);

    protected void SetPlayable(bool playable)
    {
        if (m_PlayButton != null) m_PlayButton.Interactable = playable;
    }

    /// <summary>Once a second, also while another screen lies over this one.</summary>
    protected virtual void OnMembersChecked()
    {
        m_SecondsBusy = FusionPartyManager.LocalPlayer is { } own && IsBusy(own) ? 1 : FusionPartyManager.CurrentMembers.Values.Any(IsBusy) ? m_SecondsBusy + 1 : 0;
        SetPlayable(CanPlay && FusionPartyManager.CurrentMembers.Count > 0 && FusionPartyManager.IsLeader);
        FusionPartyManager.UpdatePlayerReadyForParty(true);
        ShowWhatPlayWaitsFor();
        if (m_IsOpen || FusionPartyManager.CurrentMembers.Count == 0 || !FusionPartyManager.IsLeader) return;
        m_IsOpen = true;
        FusionPartyManager.SetOpen(true);
    }

    /// <summary>Above the play button, while it is dead because of others.</summary>
    void ShowWhatPlayWaitsFor()
    {
        if (m_LeaderText.Live() is not { } text) return;
        string? leader = FusionPartyManager.CurrentMembers.Count > 0 && !FusionPartyManager.IsLeader ? FusionPartyManager.Leader.Live()?.ShownName : null;
        text.Object.SetActive(AreFriendsAway || !string.IsNullOrEmpty(leader));
        if (text.Object.Active) text.Value = AreFriendsAway ? Localization.GetLocalizedText(m_Delay == PartyTrip.EDelay.Match ? "Party_MatchGoesOn" : "Party_SeesResults") : Localization.GetLocalizedText("Party_LeaderStarts", leader);
    }

    IEnumerator FollowMatch()
    {
        while (PartyTrip.Last is { } trip)
        {
            var delay = trip.AskDelay();
            yield return delay;
            m_Delay = delay.Result;
            if (m_Delay == PartyTrip.EDelay.None) yield break;
            yield return Wait.RealSeconds(c_AskAgainAfter);
        }
    }

    protected virtual void OnPartyReady(PartySession session)
    {
        TQLog.Info($"Party {session.Name} in {session.Region}");
        ShowRoomCode();
    }

    void ShowRoomCode() => ShowRoomCode(FusionPartyManager.IsActive ? FusionPartyManager.CurrentSessionName : null);

    /// <summary>Shows the code, and where friends type it.</summary>
    /// <param name="code">None as long as there is no party.</param>
    protected virtual void ShowRoomCode(string? code)
    {
        if (m_GuiPrefab.Live()?.Find("CodeWay") is not { } way) return;
        way.SetActive(code != null);
        if (way.Get<Text>() is { } text) text.Value = Localization.GetLocalizedText("Party_CodeWay", Localization.GetLocalizedText("MainMenuLobby.PrivateRoomButton"), Localization.GetLocalizedText("PartySelection.PrivateRoomButton"), Localization.GetLocalizedText("PrivateRoomBluePopup.Validate"));
    }

    void BeginParty()
    {
        string? name = FusionPartyManager.CurrentSessionName;
        TQLog.Info(string.IsNullOrEmpty(name) ? $"Creating a party ({type})" : $"Joining party {name} ({type})");
        if (string.IsNullOrEmpty(name)) FusionPartyManager.Instance.Live()?.CreateParty(type);
        else FusionPartyManager.Instance.Live()?.ComeBack(name, type);
    }

    void CheckMembers()
    {
        if (FusionPartyManager.Instance.Live() != null) OnMembersChecked();
        else
        {
            TQLog.Warning("The party manager is gone, so the party is left");
            FusionPartyUI.ShowPartyInfos(false);
            CloseWithAnim(() => Fsm?.SetState(EPBAppState.MainMenuLobby, FSM.EStack.Clear));
        }
    }

    /// <summary>A party that goes into a match keeps its name and meets here again.</summary>
    void OnPartyLeft()
    {
        TQLog.Info("Party left");
        if (FusionPartyManager.CurrentSessionName == null && !IsOver()) GoToPreviousState();
    }

    static void OnPartyError(string error) => TQLog.Warning($"Party error: {error}");

    static void CopyRoomCode()
    {
        if (FusionPartyManager.CurrentSessionName is not { } code || UserInterface.Current is not { } ui) return;
        ui.Clipboard = code;
        TQLog.Info($"Room code copied to clipboard ({code})");
        MenuNotificationManager.Instance.Live()?.ShowNotification(Localization.GetLocalizedText("Party_CodeCopied"), c_NoticeTime, ECanvasSortingLayer.ImportantUI);
    }
}
