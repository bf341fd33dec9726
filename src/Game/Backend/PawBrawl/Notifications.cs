using PawBrawl.Backend.Requests;

namespace Tarvo.Data.PawBrawl;

/// <summary>The newest notification of each kind that this client has seen.</summary>
public sealed class LastNotificationUpdatesData
{
    public DateTimeOffset? Mail { get; set; }
    public DateTimeOffset? Party { get; set; }
    public DateTimeOffset? FriendRequest { get; set; }
    public DateTimeOffset? FriendAccept { get; set; }
    public DateTimeOffset? FriendRefuse { get; set; }
    public DateTimeOffset? FriendDelete { get; set; }
}

public sealed class PingNotificationData
{
    public ENotificationType? Type { get; set; }
    public DateTimeOffset? LastUpdate { get; set; }
}

/// <summary>Which of the lobby's red dots to show; never sent.</summary>
public sealed class MainLobbyAvailableActionsData
{
    public bool Mail { get; set; }
    public bool Adventure { get; set; }
    public bool FriendRequest { get; set; }
}

/// <summary>An invitation; its id names the party's session.</summary>
public sealed class PartyInviteData : Entity
{
    public PartyInviteData() { }

    public PartyInviteData(ID id) : base(id) { }

    public EPartyType? PartyType { get; set; }
    public PublicProfileData? PlayerInvited { get; set; }
    public PublicProfileData? InvitedBy { get; set; }
    public DateTimeOffset? CreatedAt { get; set; }
    public DateTimeOffset? ExpiresAt { get; set; }
}

public enum ENotificationType { PARTY_INVITE, MAIL, ADVENTURE, FRIEND_REQUEST, FRIEND_ACCEPT, FRIEND_REFUSE, FRIEND_DELETE, COUNT }

public enum EPartyType { None, Squad, PrivateRoom, COUNT }
