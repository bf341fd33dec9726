namespace PawBrawl.Services.Platform;

/// <summary>
/// The places for advertisements. Their identifiers belong to an account, so the scene brings them. Waits for its first user.
/// </summary>
public sealed class TQService_MoPub : Component
{
    public enum ESetup { TQ = 0, Demo = 1 }

    [Setting] ESetup m_Setup = ESetup.TQ;

    public static string[] BannerAdUnits { get; private set; } = [];
    public static string[] InterstitialAdUnits { get; private set; } = [];
    public static string[] RewardedAdUnits { get; private set; } = [];

    public string[] Demo_BannerAdUnits { get; set; } = [];
    public string[] Demo_InterstitialAdUnits { get; set; } = [];
    public string[] Demo_RewardedAdUnits { get; set; } = [];
    public string[] TQ_BannerAdUnits { get; set; } = [];
    public string[] TQ_InterstitialAdUnits { get; set; } = [];
    public string[] TQ_RewardedAdUnits { get; set; } = [];

    protected override void OnCreate()
    {
        (BannerAdUnits, InterstitialAdUnits, RewardedAdUnits) = m_Setup == ESetup.Demo
            ? (Demo_BannerAdUnits, Demo_InterstitialAdUnits, Demo_RewardedAdUnits)
            : (TQ_BannerAdUnits, TQ_InterstitialAdUnits, TQ_RewardedAdUnits);
    }
}
