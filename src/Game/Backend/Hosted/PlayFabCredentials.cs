namespace PawBrawl.Backend.Hosted;

/// <summary>Who this program is to the hosted service: a signed-in player, a match server, or nobody. Never logged or shown.</summary>
public static class PlayFabCredentials
{
    /// <summary>A player's.</summary>
    public static string SessionTicket { get; private set; } = "";

    /// <summary>A player's, or a match server's own.</summary>
    public static string EntityToken { get; private set; } = "";

    public static void Use(string sessionTicket, string entityToken) => (SessionTicket, EntityToken) = (sessionTicket, entityToken);

    public static void ForgetAllCredentials() => Use("", "");
}
