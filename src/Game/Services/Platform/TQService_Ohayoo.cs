namespace PawBrawl.Services.Platform;

/// <summary>What the kit of a publisher tells about the player and its places for advertisements. Waits for its first user.</summary>
public sealed class TQService_Ohayoo : Component
{
    public static string? OpenUserId { get; set; }
    public static string? BannerAdUnit { get; set; }
    public static string? InterstitialAdUnit { get; set; }
    public static string? RewardedAdUnit { get; set; }
}
