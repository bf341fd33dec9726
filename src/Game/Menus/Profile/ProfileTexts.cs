using PawBrawl.Backend.Client;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Profile;

/// <summary>What cards and profiles say of a player in the same words.</summary>
public static class ProfileTexts
{
    /// <summary>Nothing for whom nobody has ever seen.</summary>
    public static string LastSeen(PublicProfileData player)
    {
        if (player.Online == true) return Localization.GetLocalizedText("PublicProfileOnline");
        var seen = player.LastSeenAt is { } at && at != default ? at : player.LastLoginDate;
        if (seen is not { } last) return "";
        var ago = ServicesClock.Now - last;
        return Localization.GetLocalizedText("PublicProfileLastLogin", DisplayHelper.DisplayTimeSpanHighestUnit(ago > TimeSpan.Zero ? ago : TimeSpan.Zero));
    }
}
