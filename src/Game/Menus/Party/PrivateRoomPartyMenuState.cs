/*
 * Keeps the screen of a private match in step with the party: seats by side, the room code and the
 * leader's rules. The rules live in the leader's party record; his toggles write them there, and
 * change events and OnMembersChecked bring them back to the screen. Changes of side only set a
 * flag, which Update turns into a redraw by UpdateSlots at a limited rate. A press on Play closes
 * the party first and starts the dedicated game after a short delay.
 */
using PawBrawl.App.Flow;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Photos;
using PawBrawl.Menus.Lobby;
using PawBrawl.Menus.Matching;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Online.Parties;

namespace PawBrawl.Menus.Party;

/// <summary>Up to six friends, in two teams, who play a match of their own. Their leader says how, and begins it.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class PrivateRoomPartyMenuState : BasePartyMenuState
{
    const int c_SlotCount = FusionPartyManager.PrivateRoomSize;

    /// <summary>Seconds that players who are just joining still have.</summary>
    const float c_ClosingTime = 0.5f;

    /// <summary>Seconds from one look at the sides to the next, however often somebody changes his.</summary>
    const double c_SlotsApart = 0.5;

    /// <summary>By player.</summary>
    readonly Dictionary<string, Sprite> m_ThumbnailCache = [];

    /// <summary>
    /// In the order of the prefab's Slot0, Slot1 and so on. Empty before the prefab is loaded and
    /// again after Exit, so loops over it then do nothing.
    /// </summary>
    PrivateRoomSlotRenderer[] m_PlayerSlotRenderers = [];
    Text? m_RoomCodeText;
    Button? m_RoomCodeCopyButton;
    SceneObject? m_TeamVersusIcon, m_FfaIcon;
    Toggle? m_FfaToggle, m_TeamVSToggle, m_BotTicTacToggle;

    /// <summary>The leader has pressed, and the server is not asked for yet.</summary>
    bool m_IsStarting;

    /// <summary>
    /// Set by OnTeamChanged and cleared by UpdateSlots, which also sets the earliest time for the
    /// next redraw. After a redraw at 10.0 s, changes at 10.1 and 10.3 share one redraw, in the
    /// first Update from 10.5 on.
    /// </summary>
    bool m_AreSidesOld;
    double m_NextSlots;

    public PrivateRoomPartyMenuState() : base(EPBAppState.PrivateRoomParty, EPartyType.PrivateRoom) => m_MenuTitleID = "PrivateRoom";

    /// <summary>
    /// Stays false through the closing time, so that a second press cannot begin a second start.
    /// </summary>
    protected override bool CanPlay => base.CanPlay && !m_IsStarting;

    /// <summary>No matchmaking: the leader's server takes all along.</summary>
    public override void ClickPlayAction()
    {
        base.ClickPlayAction();
        m_IsStarting = true;
        SetPlayable(false);
        // The party closes before the delay begins, so that the delay serves those already on
        // their way in and nobody new.
        FusionPartyManager.SetOpen(false);
        CoroutineManager.DelayRealtime(c_ClosingTime, () =>
        {
            // Cleared whether or not a menu manager is there to start the game; without one, Play
            // is no longer held back by this flag.
            m_IsStarting = false;
            PBMainMenuManagerBase.Instance.Live()?.StartDedicatedGame(showLoadingScreen: true);
        });
    }

    public override void Enter()
    {
        m_IsStarting = false;
        base.Enter();
        // These events are static and outlive the screen. Each handler added here needs its
        // counterpart in Exit, or a closed screen would go on reacting, and one entered twice
        // would react twice.
        FusionPartyPlayerData.OnTeamChanged += OnTeamChanged;
        FusionPartyPlayerData.OnSelectedGameModeChanged += ShowGameMode;
        FusionPartyPlayerData.OnBotsEnabledChanged += ShowBots;
        UpdateSlots();
    }

    public override void Exit()
    {
        base.Exit();
        FusionPartyPlayerData.OnTeamChanged -= OnTeamChanged;
        FusionPartyPlayerData.OnSelectedGameModeChanged -= ShowGameMode;
        FusionPartyPlayerData.OnBotsEnabledChanged -= ShowBots;
        // The portraits in m_ThumbnailCache are kept, so this same state can show them at once
        // when it is entered again.
        m_PlayerSlotRenderers = [];
    }

    public override void Update()
    {
        base.Update();
        if (m_AreSidesOld && World.Clock.RealTime >= m_NextSlots) UpdateSlots();
    }

    public void OnInviteFriendButtonClicked() => InvitePartyMenuState.Show(Fsm!, null);

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        (m_RoomCodeCopyButton, m_RoomCodeText) = (m_GuiPrefab!.Find("RoomCodeButton")?.Get<Button>(), m_GuiPrefab.Find("LabelButton")?.Get<Text>());
        (m_TeamVersusIcon, m_FfaIcon) = (m_GuiPrefab.Find("TeamVersusIcon"), m_GuiPrefab.Find("FreeForAllIcon"));
        (m_FfaToggle, m_TeamVSToggle, m_BotTicTacToggle) = (m_GuiPrefab.Find("FreeForAllToggle")?.Get<Toggle>(), m_GuiPrefab.Find("TeamVersusToggle")?.Get<Toggle>(), m_GuiPrefab.Find("TicTacToggle")?.Get<Toggle>());
        m_PlayerSlotRenderers = [.. Enumerable.Range(0, c_SlotCount).Select(i => AddStateRenderer<PrivateRoomSlotRenderer>(m_GuiPrefab, $"Slot{i}"))];
        // False is the first team's side, true the second's. With six seats and teams of three,
        // Slot0 to Slot2 get false and Slot3 to Slot5 true.
        foreach (var (place, slot) in m_PlayerSlotRenderers.Index()) slot.DefaultTeamSlot = place >= FusionPartyManager.TeamSize;
        // Locked until OnMembersChecked finds out whether this player leads.
        SetRulesInteractable(false);
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name != "InviteFriendsButton") return false;
        OnInviteFriendButtonClicked();
        return true;
    }

    protected override bool OnUIToggle(Toggle toggle, bool onOff)
    {
        if (base.OnUIToggle(toggle, onOff)) return true;
        // Only the leader's own program writes the rules, and it writes them to his record, from
        // which ShowGameMode and ShowBots are fed.
        if (FusionPartyManager.Leader is not { } leader || !FusionPartyManager.IsLeader) return false;
        // The bots' toggle counts in both directions. Of the two mode toggles only the one
        // switched on does, since the other going off says nothing new.
        if (toggle == m_BotTicTacToggle) leader.BotsEnabled = onOff;
        else if (onOff && toggle == m_TeamVSToggle) leader.SelectedGameMode = EArenaGameMode.TeamVersus;
        else if (onOff && toggle == m_FfaToggle) leader.SelectedGameMode = EArenaGameMode.FreeForAll;
        else return false;
        return true;
    }

    protected override void OnMembersChecked()
    {
        base.OnMembersChecked();
        // Without a leader there are no rules to show, and the sides are left alone too.
        if (FusionPartyManager.Leader is not { } leader) return;
        MakeRoom();
        foreach (var slot in m_PlayerSlotRenderers) slot.ShowState();
        SetRulesInteractable(FusionPartyManager.IsLeader);
        ShowGameMode(leader.SelectedGameMode);
        ShowBots(leader.BotsEnabled);
    }

    /// <summary>Friends who come at the same moment choose the same side, since they do not see each other yet: the last ones change.</summary>
    static void MakeRoom()
    {
        if (FusionPartyManager.LocalPlayer.Live() is not { IsOtherTeamFull: false } local) return;
        // Each program moves its own player only, and only while the other side has room. With
        // teams of three and four members on one side, the first three in order are skipped and
        // stay; the fourth finds himself among the rest and switches.
        if (FusionPartyManager.OrderedMembers.Where(member => member.Value.Team == local.Team).Skip(FusionPartyManager.TeamSize).Any(member => member.Value == local)) local.SwitchPlayerTeam();
    }

    protected override void ShowRoomCode(string? code)
    {
        base.ShowRoomCode(code);
        // A null code empties the label and locks the copy button, so there is never an old code
        // to copy.
        if (m_RoomCodeText != null) m_RoomCodeText.Value = code != null ? Localization.GetLocalizedText("Party_CopyCode", code) : "";
        if (m_RoomCodeCopyButton != null) m_RoomCodeCopyButton.Interactable = code != null;
    }

    void SetRulesInteractable(bool interactable)
    {
        foreach (var toggle in new[] { m_FfaToggle, m_TeamVSToggle, m_BotTicTacToggle })
            if (toggle != null) toggle.Interactable = interactable;
    }

    void ShowGameMode(EArenaGameMode mode)
    {
        // Any other mode leaves toggles and icons as they were.
        if (mode is not (EArenaGameMode.FreeForAll or EArenaGameMode.TeamVersus)) return;
        bool isTeam = mode == EArenaGameMode.TeamVersus;
        m_TeamVSToggle.Live()?.SetSilently(isTeam);
        m_FfaToggle.Live()?.SetSilently(!isTeam);
        m_TeamVersusIcon.Live()?.SetActive(isTeam);
        m_FfaIcon.Live()?.SetActive(!isTeam);
    }

    void ShowBots(bool enabled) => m_BotTicTacToggle.Live()?.SetSilently(enabled);

    void OnTeamChanged() => m_AreSidesOld = true;

    void UpdateSlots()
    {
        (m_AreSidesOld, m_NextSlots) = (false, World.Clock.RealTime + c_SlotsApart);
        // All seats are emptied first, as a member who left or changed sides would otherwise still
        // be shown in his old one.
        foreach (var slot in m_PlayerSlotRenderers) slot.ClearSlot();
        // Portraits that a screen above this one has asked for are still wanted.
        if (IsTopStateSelf) PhotoBooth.ClearAndInterruptPhotoBoothQueue();
        // Places count from 0 within each side. The second member of the true side has place 1 and
        // gets the second seat of that side, which is Slot4 with teams of three.
        foreach (var team in FusionPartyManager.OrderedMembers.GroupBy(static member => member.Value.Team))
            foreach (var (place, (player, member)) in team.Index())
            {
                // Read now, as the member may have left by the time his portrait comes.
                string id = member.MemberId;
                // With more members on a side than seats, the lookup gives null and the member is
                // only logged. A portrait that comes back as null is not cached, so the next
                // redraw asks for it again.
                if (m_PlayerSlotRenderers.Where(slot => slot.DefaultTeamSlot == team.Key).ElementAtOrDefault(place) is not { } slot) TQLog.Warning($"No seat is left for {member.ShownName}");
                else if (m_ThumbnailCache.GetValueOrDefault(id) is { } known) slot.SetSlot(player, member, known);
                else slot.SetSlotFromPlayerData(player, member, thumbnail => { if (thumbnail != null) m_ThumbnailCache[id] = thumbnail; });
            }
    }
}
