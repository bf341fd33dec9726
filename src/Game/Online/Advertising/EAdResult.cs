namespace PawBrawl.Online.Advertising;

/// <summary>How an advertisement ended, or why there was none.</summary>
public enum EAdResult
{
    Failed_NoInternet, Failed_NotInitialized, Failed_NotReady, Failed_NoPlacementId, Failed_AlreadyPlayingAd, Failed, Skipped, Finished,
}
