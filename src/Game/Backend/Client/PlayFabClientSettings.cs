namespace PawBrawl.Backend.Client;

/// <summary>What the account service's client needs to know; set with the environment.</summary>
public static class PlayFabClientSettings
{
    public static string TitleId { get; set; } = "";

    /// <summary>Only on match servers. Never logged or shown.</summary>
    public static string DeveloperSecretKey { get; set; } = "";
}
