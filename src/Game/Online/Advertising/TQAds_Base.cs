using PawBrawl.Online.Analytics;
using PawBrawl.Online.Boot;

namespace PawBrawl.Online.Advertising;

/// <summary>One network of advertisements.</summary>
public abstract class TQAds_Base : TQObject
{
    protected bool m_Initialized, m_RewardedLoaded, m_InterstitialLoaded, m_BannerLoaded, m_WantedBannerState, m_CurrentBannerState;
    Action<EAdResult>? m_OnEndAd;
    string m_AdContext = "";
    bool m_RewardedAd;

    public bool IsShowingVideo => m_AdContext.Length > 0;
    public bool IsShowingBanner => m_CurrentBannerState;

    public virtual bool IsInitialized() => m_Initialized;
    public abstract string GetNetworkId();

    /// <summary>What was loaded is used up.</summary>
    public virtual void StartAd(bool rewarded)
    {
        if (rewarded) m_RewardedLoaded = false;
        else m_InterstitialLoaded = false;
    }

    public bool IsLoaded(bool rewarded) => rewarded ? m_RewardedLoaded : m_InterstitialLoaded;

    public void ShowVideo(Action<EAdResult>? onEndAd, string context, bool rewarded)
    {
        if (InternetConnectivityManager.IsConnected != true) onEndAd?.Invoke(EAdResult.Failed_NoInternet);
        else if (!IsInitialized()) onEndAd?.Invoke(EAdResult.Failed_NotInitialized);
        else if (IsShowingVideo)
        {
            TQLog.Error("TQAds_Base.CanShowVideo() failed - an ad is already at watch");
            onEndAd?.Invoke(EAdResult.Failed_AlreadyPlayingAd);
        }
        else if (!IsLoaded(rewarded))
        {
            TQLog.Log(TQAds.c_Tag, "TQAds_Base.ShowVideo() failed - video is not ready");
            onEndAd?.Invoke(EAdResult.Failed_NotReady);
        }
        else
        {
            (m_OnEndAd, m_AdContext, m_RewardedAd) = (onEndAd, context, rewarded);
            TQLog.Log(TQAds.c_Tag, $"{GetNetworkId()} shows an ad at {context}");
            TQAnalytics.AdStart(rewarded, context, GetNetworkId());
            StartAd(rewarded);
        }
    }

    public void ShowBanner(bool show)
    {
        m_WantedBannerState = show;
        if (show) TQLog.Log(TQAds.c_Tag, $"{GetNetworkId()} shows a banner");
    }

    /// <summary>For the network, when its ad has ended.</summary>
    protected void OnEndAd(EAdResult result)
    {
        if (!IsShowingVideo) return;
        if (result == EAdResult.Skipped) TQAnalytics.AdSkip(m_RewardedAd, m_AdContext, GetNetworkId());
        else if (result == EAdResult.Finished) TQAnalytics.AdComplete(m_RewardedAd, m_AdContext, GetNetworkId());
        OnEndAd(result, m_RewardedAd);
        var callback = m_OnEndAd;
        (m_OnEndAd, m_AdContext) = (null, "");
        callback?.Invoke(result);
        TQAds.TellWatched();
    }

    /// <summary>What a network does itself when an advertisement ends.</summary>
    protected virtual void OnEndAd(EAdResult result, bool rewarded) { }
}
