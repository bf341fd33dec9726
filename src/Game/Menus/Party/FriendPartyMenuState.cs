/*
 * Shows a squad's members in three places and keeps these in step with the party. Joins,
 * departures and the checks of members lead to RefreshSlots, which empties the places whose member
 * has changed, asks for profiles and fills the places again. One refresh runs at a time, and a
 * join or departure meanwhile makes it go round once more. The array of slot renderers, made when
 * the prefab is loaded and dropped on exit, also tells a waiting refresh whether its screen is
 * still there.
 */
using PawBrawl.App.Flow;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.League;
using PawBrawl.Menus.Lobby;
using PawBrawl.Menus.Team;
using PawBrawl.Netplay;
using PawBrawl.Online.Session;
using Tarvo.Data.PawBrawl;
using EPartyType = PawBrawl.Online.Parties.EPartyType;

namespace PawBrawl.Menus.Party;

/// <summary>Up to three friends who take on other players together. Their leader begins the search.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class FriendPartyMenuState : BasePartyMenuState
{
    const int c_SlotCount = FusionPartyManager.SquadSize;
    const string c_RemovePlayerButton = "RemovePlayerButton";

    FriendSlotRenderer[] m_FriendSlotRenderers = [];

    /// <summary>Members who were ready at the last refresh.</summary>
    HashSet<string> m_ReadyMembers = [];

    /// <summary>The places are being filled; somebody has come or gone meanwhile.</summary>
    bool m_IsRefreshing, m_BufferRefreshForLater;

    public FriendPartyMenuState() : base(EPBAppState.FriendParty, EPartyType.Squad, "FriendPartyMenu") => m_MenuTitleID = "FriendsParty";

    protected override bool CanPlay => base.CanPlay && !m_IsRefreshing;

    protected override bool IsBusy(FusionPartyPlayerData member) => base.IsBusy(member) || member.IsInMatchmakingScreen;

    public override void ClickPlayAction()
    {
        base.ClickPlayAction();
        CloseWithAnim(() => Fsm?.SetState(EPBAppState.MainMenuLobbyMatching, FSM.EStack.Clear));
    }

    public override void Enter()
    {
        // A refresh that gives up after Exit leaves its flag set, which would block play and
        // further refreshes on the next visit.
        m_IsRefreshing = m_BufferRefreshForLater = false;
        m_ReadyMembers = [];
        base.Enter();
        FusionPartyManager.OnPlayerJoined += OnPlayerJoined;
        FusionPartyManager.OnPlayerLeft += OnPlayerLeft;
        if (FusionPartyManager.IsActive) RefreshSlots();
    }

    public override void Exit()
    {
        // A refresh that still waits for a friend to fade out must not fill his place any more.
        m_FriendSlotRenderers = [];
        base.Exit();
        FusionPartyManager.OnPlayerJoined -= OnPlayerJoined;
        FusionPartyManager.OnPlayerLeft -= OnPlayerLeft;
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        AddStateRenderer<PlayerRankPanelRenderer>(m_GuiPrefab, "RankPanel");
        // Needs FriendSlot0 to FriendSlot2 in the prefab. The index is the place in
        // OrderedMembers, so slot 0 is the leader's.
        m_FriendSlotRenderers = [.. Enumerable.Range(0, c_SlotCount).Select(i => AddStateRenderer<FriendSlotRenderer>(m_GuiPrefab, $"FriendSlot{i}"))];
        m_FriendSlotRenderers[0].IsFirst = true;
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name == "LoadoutButton") CloseWithAnim(() => { if (Fsm is { } fsm) BuddiesSelectionTeamMenuState.Show(fsm, EPBAppState.FriendParty); });
        else if (button.Name.Contains(c_RemovePlayerButton) && char.IsAsciiDigit(button.Name[^1])) AskToKick(button.Name[^1] - '0');
        else return false;
        return true;
    }

    protected override void OnMembersChecked()
    {
        var members = FusionPartyManager.OrderedMembers.ConvertAll(static member => member.Value);
        // Only becoming ready counts as a change: from {A} to {A, B} the places are refreshed,
        // from {A, B} to {A} they are not.
        var ready = members.Where(static member => member.IsReady).Select(static member => member.MemberId).ToHashSet();
        // Such as a friend whose name came late, a new leader, or who may come back with other buddies.
        bool isOld = !ready.IsSubsetOf(m_ReadyMembers) || !m_FriendSlotRenderers.Select(static slot => slot.MemberId).TakeWhile(static id => id != null).SequenceEqual(members.Select(static member => member.MemberId));
        if (isOld && !m_IsRefreshing) RefreshSlots();
        m_ReadyMembers = ready;
        // Matched by id, not by index, because during a refresh a place can still show somebody
        // else.
        foreach (var slot in m_FriendSlotRenderers)
            if (slot.MemberId is { } id && members.Find(member => member.MemberId == id) is { } member) slot.ShowState(member);
        base.OnMembersChecked();
    }

    protected override void ShowRoomCode(string? code)
    {
        base.ShowRoomCode(code);
        m_GuiPrefab.Live()?.Find("CodePlate")?.SetActive(code != null);
        if (m_GuiPrefab.Live()?.Find("CodeText") is not { } text) return;
        text.SetActive(code != null);
        if (text.Get<Text>() is { } words) words.Value = Localization.GetLocalizedText("RoomCode:", code);
    }

    /// <summary>
    /// The number is a place in OrderedMembers: "RemovePlayerButton2" asks about the third member.
    /// Past the end the pair found has a null Value, and nothing is asked.
    /// </summary>
    void AskToKick(int slot)
    {
        TQLog.Info($"Slot number: {slot}");
        // The player is kept, as another one may have the place when the answer comes.
        if (FusionPartyManager.OrderedMembers.ElementAtOrDefault(slot) is { Value: { } member, Key: var player })
            RemoveFriendPopupMenuState.Show(Fsm!, member.ShownName, () => FusionPartyManager.Instance.Live()?.KickPlayer(player));
    }

    /// <summary>The newcomer's id comes with the next message.</summary>
    void OnPlayerJoined(PlayerRef player) => CoroutineManager.DelayUntil(() => FusionPartyManager.CurrentMembers.GetValueOrDefault(player).Live() is not { MemberId.Length: 0 }, RefreshSlots);
    void OnPlayerLeft(PlayerRef player) => RefreshSlots();

    /// <summary>
    /// With A, B and C shown and B gone, the members are A and C. Place 1 (B, not C) and place 2
    /// (C, now nobody) are emptied, A stays, and C is then put into place 1.
    /// </summary>
    async void RefreshSlots()
    {
        var slots = m_FriendSlotRenderers;
        if (slots.Length == 0 || !World.IsRunning) return;
        if (m_IsRefreshing)
        {
            m_BufferRefreshForLater = true;
            return;
        }
        do
        {
            (m_IsRefreshing, m_BufferRefreshForLater) = (true, false);
            SetPlayable(false);
            // Stops at the first member without an id, so that places have no gaps: of A, "" and C
            // only A is shown for now.
            var members = FusionPartyManager.OrderedMembers.TakeWhile(static member => member.Value.MemberId.Length > 0).Select(static member => new PublicProfileData { PlayFabId = member.Value.MemberId, PlayFabDisplayName = member.Value.ShownName }).ToList();
            // Only places that change are emptied.
            foreach (var (place, slot) in slots.Index())
                if (slot.MemberId != members.ElementAtOrDefault(place)?.PlayFabId) await slot.UnlockSlot();
            var profiles = members.Count > 0 ? await AskProfiles(members) : [];
            if (slots != m_FriendSlotRenderers || !World.IsRunning) return;
            foreach (var (place, member) in members.Take(c_SlotCount).Index())
            {
                var profile = profiles.Find(profile => profile.PlayFabId == member.PlayFabId);
                // A kept place takes only a changed loadout here, since LockSlot ignores it. An
                // emptied one skips this and is filled by LockSlot, from the party's record if no
                // profile was found.
                if (slots[place].IsLocked && profile != null) slots[place].UpdateLoadout(profile);
                slots[place].LockSlot(profile ?? member);
                // Must follow LockSlot, which finds the leader's icon in the new copy of the
                // avatar.
                slots[place].SetLeadingAndKickIcon(place == 0);
            }
            m_IsRefreshing = false;
        }
        while (m_BufferRefreshForLater);
    }

    /// <summary>Empty when the services do not answer: then the party's own records have to do.</summary>
    static Task<List<PublicProfileData>> AskProfiles(List<PublicProfileData> members)
    {
        var answer = new TaskCompletionSource<List<PublicProfileData>>();
        // Both callbacks use TrySetResult, as a second SetResult on the same task would throw. An
        // error gives an empty list, so the refresh goes on.
        MainLobbyGraphQLRequestsManager.QueryGetPublicProfile([.. members.Select(static member => member.PlayFabId!)], found => answer.TrySetResult(found), hasLoadingScreen: false, onError: () => answer.TrySetResult([]));
        return answer.Task;
    }
}
