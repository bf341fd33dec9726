namespace PawBrawl.Backend.Client;

/// <summary>Which application matches and parties belong to; set with the environment.</summary>
public static class FusionAppSettings
{
    public static string AppId { get; set; } = "";
}
