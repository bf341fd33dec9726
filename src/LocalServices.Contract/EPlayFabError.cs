namespace PawBrawl.Backend.Hosted;

/// <summary>The kinds of errors that the game tells apart, by the hosted service's numbers.</summary>
public enum EPlayFabError
{
    /// <summary>There was no answer, or one that makes no sense.</summary>
    ConnectionError = 2,

    /// <summary>Data that is stored makes no sense.</summary>
    JsonParseError = 3,
    InvalidParams = 1000,
    InvalidEmailAddress = 1005,
    InvalidUsername = 1007,
    NameNotAvailable = 1009,
    DeviceLoginFailed = 1039,
    MultiplayerServerError = 1379,
    SocialLoginRefused = 1533,

    // Of searches for a match.
    InvalidEntity = 2001,
    InvalidPlayerAttributes = 2002,
    QueueNotFound = 2016,
    MatchNotFound = 2017,
    TicketNotFound = 2018,
    AlreadyJoinedTicket = 2028,
    TicketAlreadyCompleted = 2029,
    InvalidMemberProfile = 2032,
    AttributesTooLarge = 2043,
    TooManyPlayersInTicket = 2044,
    InvalidAttribute = 2046,
    MembershipLimitExceeded = 2055,
    Unauthorized = 2056,
    RequestTypeMismatch = 2058,
    BadRequest = 2059,

    /// <summary>No match server would let this program in.</summary>
    IncompatibleVersion = 2100,
    CatalogBadRequest = 4013,
}
