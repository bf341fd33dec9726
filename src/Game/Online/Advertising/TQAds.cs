using PawBrawl.Data.Sheets.General;

namespace PawBrawl.Online.Advertising;

/// <summary>Advertisements. No network is registered, so none is ever available: whoever asks for one is told so at once.</summary>
public sealed class TQAds : TQObject
{
    public const string c_Tag = "TQAds";

    static readonly List<TQAds_Base> s_TQAds = [];

    /// <summary>After each one that was shown.</summary>
    public static event Action? OnWatchedAd;

    public static bool IsVideoReady(bool rewarded) => s_TQAds is [var first, ..] && first.IsInitialized() && first.IsLoaded(rewarded);

    /// <param name="context">Where in the game it is asked for.</param>
    /// <param name="rewarded">The player gets something for it.</param>
    public static void ShowVideo(Action<EAdResult>? onEndAd, string context, bool rewarded)
    {
        if (s_TQAds is [var first, ..])
        {
            first.ShowVideo(onEndAd, context, rewarded);
            return;
        }
        TQLog.Log(c_Tag, "Advertisements are not available.");
        onEndAd?.Invoke(EAdResult.Failed);
    }

    public static bool IsShowingVideo() => s_TQAds.Exists(static ads => ads.IsInitialized() && ads.IsShowingVideo);

    public static void ShowBanner(bool show)
    {
        if (s_TQAds is [var first, ..] && (!show || MonetizationRSD.CanShowBanner())) first.ShowBanner(show);
    }

    public static bool IsShowingBanner() => s_TQAds.Exists(static ads => ads.IsShowingBanner);

    internal static void TellWatched() => OnWatchedAd?.Invoke();
}
