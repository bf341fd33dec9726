using PawBrawl.Data.Items;
using PawBrawl.Data.Saves;

namespace PawBrawl.Data.Sheets.General;

/// <summary>Advertisements, of which there are none, and when to ask for a rating.</summary>
public sealed class MonetizationRSD : SingleRowRSD<MonetizationRSD>, ISheet
{
    static string ISheet.Sheet => "Monetization";

    public bool SkipAds { get; set; }
    public bool SkipBannerAds { get; set; }
    public int Reward_WatchAd { get; set; }
    public int Reward_Pack_01 { get; set; }
    public int Reward_Pack_02 { get; set; }
    public int Reward_Pack_03 { get; set; }
    public int Reward_MegaPack { get; set; }
    public List<EProduct>? InAppOrder { get; set; }
    public float NoThanksTime { get; set; }
    public float StoreNoThanksTime { get; set; }

    /// <summary>At which counts of asking the rating is really asked for.</summary>
    public List<int>? RateGameFrequency { get; set; }

    /// <summary>Stars set at first, and from how many on the store page opens.</summary>
    [Within(1, 5)] public int RateGameDefaultValue { get; set; }
    [Within(1, 5)] public int RateGameStoreThreshold { get; set; }

    /// <summary>Counts one more occasion and tells whether to ask now.</summary>
    public static bool RateGame()
    {
        if (MainSave.Rate == -1) return false;
        MainSave.Rate++;
        return Instance?.RateGameFrequency?.Contains(MainSave.Rate) ?? false;
    }

    public static bool CanPlayAds(bool considerNoAds) => !considerNoAds && Instance is { SkipAds: false };
    public static bool CanShowBanner() => false;
}
