namespace PawBrawl.Data.Items;

/// <summary>The two currencies: crystals and Lumite.</summary>
public enum ECollectableType
{
    None = -1, Coin, CoinPremium, Count,
}
