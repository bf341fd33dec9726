namespace PawBrawl.Data.Items;

/// <summary>What the store sells for money.</summary>
public enum EProduct
{
    Pack_01, Pack_02, Pack_03, MegaPack = 4, WatchAd,
}
