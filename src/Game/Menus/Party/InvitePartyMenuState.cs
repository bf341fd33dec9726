/*
 * Lists the player's friends and sends party invitations to those he marks. Enter asks for the
 * friends behind a loading screen, and ShowFriends fills the card list that OnPrefabLoaded has
 * built, leaving out present members. Each change of selection runs Refresh, which updates the
 * count and the send button. Sending runs on after the screen has closed, and leaving the party
 * closes the screen too.
 */
using PawBrawl.App.Cards;
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Friends;
using PawBrawl.Menus.Lobby;
using PawBrawl.Online.Friends;
using PawBrawl.Online.Session;
using PawBrawl.Services.Screens;
using PawBrawl.UI.Controls;
using PawBrawl.UI.Layout;
using PawBrawl.UI.Motion;
using Tarvo.Data.PawBrawl;
using EPartyType = PawBrawl.Online.Parties.EPartyType;

namespace PawBrawl.Menus.Party;

/// <summary>The friends who are not in the party yet. Those whom the player marks are invited.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class InvitePartyMenuState : BaseMainLobbyMenuState
{
    const string c_SendInviteButton = "SendInviteButton";
    const float c_NoticeTime = 2;

    FriendSlotListRenderer? m_FriendSlotListRdr;
    Text? m_FriendCountText;
    Button? m_SendInviteButton;

    public InvitePartyMenuState() : base(EPBAppState.InviteParty) => (m_MenuTitleID, m_SortingOrder) = ("InvitePartyTitle", 10);

    public static void Show(FSM fsm, Action? onExit) => Open<InvitePartyMenuState>(fsm, EPBAppState.InviteParty, onExit);

    public override void Enter()
    {
        base.Enter();
        // The event belongs to the manager's type and outlives this screen, so Exit has to take
        // the handler off again.
        FusionPartyManager.OnPartyLeft += GoToPreviousState;
        LoadingScreen.Instance.Show();
        // Both outcomes hide the loading screen; a failed query also leaves this screen.
        FriendPlayFabManager.Instance.QuerySendGetFriends(ShowFriends, () =>
        {
            LoadingScreen.Instance.Hide();
            LeaveWithoutAnswer();
        });
        FriendPlayFabManager.Instance.QuerySendGetSentRequests(null, null);
    }

    public override void Exit()
    {
        base.Exit();
        FusionPartyManager.OnPartyLeft -= GoToPreviousState;
        // ShowFriends takes null as the sign that its answer has come too late.
        m_FriendSlotListRdr = null;
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        (m_FriendCountText, m_SendInviteButton) = (m_GuiPrefab!.Find("FriendCountText")?.Get<Text>(), m_GuiPrefab.Find(c_SendInviteButton)?.Get<Button>());
        m_FriendSlotListRdr = AddStateRenderer<FriendSlotListRenderer>(m_GuiPrefab);
        m_FriendSlotListRdr.Initialize([], mode: ESelectionMode.Multiple);
        m_FriendSlotListRdr.OnCardSelectionChanged += (_, _) => Refresh();
        // Nothing is marked yet, so this shows 0/0 and locks the send button.
        Refresh();
    }

    protected override void OnEnterAnimationHasEnded()
    {
        base.OnEnterAnimationHasEnded();
        AnimActivator.PlayAnimations(m_GuiPrefab, "AfterFading");
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (!button.Name.Contains(c_SendInviteButton)) return false;
        // The marked cards are copied into a list of their own, as sending goes on while the
        // screen closes. If the party is gone nothing is sent, but the screen closes all the same.
        if (FusionPartyManager.Instance.Live() is { } party) SendInvites([.. m_FriendSlotListRdr!.SelectedCards], party.PartyType);
        GoToPreviousState();
        return true;
    }

    /// <summary>The screen does not wait for it; a notice tells what came of it.</summary>
    static async void SendInvites(List<PublicProfileData> friends, EPartyType type)
    {
        // Missing services count as not sent. The ids are present because ShowFriends lists no
        // friend without one.
        bool isSent = GraphQLManagerPawBrawl.Instance is { } services && await services.SendPartyInvites([.. friends.Select(static friend => friend.PlayFabId!)], type);
        // An invitation waits for who is not playing, but not for long.
        bool isLater = isSent && friends.Exists(static friend => friend.Online != true);
        // One friend who is not known to be online is enough for the waiting text: of two invited,
        // one with Online true and one with null, the notice says that invitations wait. A failed
        // sending gives the error text whoever was invited.
        MenuNotificationManager.Instance.Live()?.ShowNotification(Localization.GetLocalizedText(isLater ? "Party_InvitesWait" : isSent ? "Party_InvitesSent" : "Party_Error_InvitesNotSent"), c_NoticeTime, ECanvasSortingLayer.ImportantUI);
    }

    /// <summary>The party's screen lies below.</summary>
    protected override void GoToPreviousState()
    {
        // Both the send button and the party's end lead here, so a screen that is already over is
        // not closed again.
        if (!IsOver()) CloseWithAnim();
    }

    void ShowFriends(List<PublicProfileData> friends)
    {
        LoadingScreen.Instance.Hide();
        if (m_FriendSlotListRdr == null) return;
        // Read when the answer arrives, so whoever joined during the query is left out too. With
        // five friends, two of them members, three cards remain.
        var members = FusionPartyManager.CurrentMembers.Values.Select(static member => member.MemberId).ToHashSet();
        m_FriendSlotListRdr.Cards = [.. friends.Where(friend => friend.PlayFabId is { } id && !members.Contains(id))];
        m_FriendSlotListRdr.SetAvatarImages();
        // Also shown when there are friends but all of them are in the party already.
        m_GuiPrefab.Live()?.Find("EmptyListText")?.SetActive(m_FriendSlotListRdr.Cards.Count == 0);
        Refresh();
    }

    void Refresh()
    {
        // Counts as zero until the list exists. Two marked out of seven read 2/7, and one is
        // enough to unlock the button.
        int chosen = m_FriendSlotListRdr?.SelectedCards.Count ?? 0;
        if (m_FriendCountText != null) m_FriendCountText.Value = $"{chosen}/{m_FriendSlotListRdr?.Cards.Count ?? 0}";
        if (m_SendInviteButton != null) m_SendInviteButton.Interactable = chosen > 0;
    }
}
