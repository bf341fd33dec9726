namespace PawBrawl.Netplay;

/// <summary>How a session is started. The numbers are also stored and sent.</summary>
public enum EGameMode
{
    None = 0,
    /// <summary>Alone, without any line.</summary>
    Single = 1,
    /// <summary>Every player decides the state of what it spawns.</summary>
    Shared = 2,
    /// <summary>Decides everything and is no player itself.</summary>
    Server = 3,
    /// <summary>Decides everything and plays along.</summary>
    Host = 4,
    Client = 5,
    /// <summary>Joins the session if there is one, else hosts it.</summary>
    AutoHostOrClient = 6,
}
