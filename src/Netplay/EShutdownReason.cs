namespace PawBrawl.Netplay;

/// <summary>Why a session ended or could not be joined. The names are also parts of text keys.</summary>
public enum EShutdownReason
{
    Ok,
    Error,
    /// <summary>There is no session of that name.</summary>
    GameNotFound,
    /// <summary>The session takes nobody in any more.</summary>
    GameClosed,
    GameIsFull,
    /// <summary>Nobody answered, or no longer; or the player has come and gone too often of late.</summary>
    ConnectionTimeout,
    /// <summary>The ticket was missing, forged or out of date.</summary>
    InvalidAuthentication,
    /// <summary>The other end was built differently.</summary>
    IncompatibleVersion,
    /// <summary>A session of that name exists already.</summary>
    SessionExists,
    /// <summary>The host ended the session.</summary>
    HostLeft,
    /// <summary>The host sent this player away.</summary>
    Disconnected,
}
