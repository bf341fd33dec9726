namespace PawBrawl.Backend.Hosted;

/// <summary>What a match server that is on call is started with, in its environment: others can read a command line.</summary>
public static class ServerVariables
{
    /// <summary>Opens the services to it.</summary>
    public const string c_Token = "PAWBRAWL_SERVER_TOKEN";

    /// <summary>Proves who its players are, in Base64.</summary>
    public const string c_TicketKey = "PAWBRAWL_TICKET_KEY";

    /// <summary>A folder that stays: what one server could not report before its end, the next one reports from there.</summary>
    public const string c_Battles = "PAWBRAWL_BATTLES";
}
