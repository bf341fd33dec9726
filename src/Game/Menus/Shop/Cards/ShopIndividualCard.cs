using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Shop;

/// <summary>One thing for sale, in the frame of its rarity. What costs Lumite has a frame of its own.</summary>
public sealed class ShopIndividualCard : BaseEssentialShopCardRenderer
{
    /// <summary>Buddies that can be had again count as owned from here on.</summary>
    const int c_MinPlayableLevel = 5;

    const string c_Once = "NonConsumable";

    public bool IsOwnItem { get; private set; }

    /// <summary>Nobody needs what he has: the services would refuse it, too.</summary>
    public void CheckIsOwnItem() => IsOwnItem = Data.ContentType == EItemContentType.AvatarSkin && ClientPlayFabManager.SkinInventory?.HasItemByFriendlyID(Data.FriendlyID) == true
        || Data.CheckIfTagExists(c_Once) && OwnedItems.Has(Data)
        || Data.ContentType == EItemContentType.Buddy && ClientPlayFabManager.InventoryItemManager?.GetItemByFriendlyID(Data.FriendlyID) is BuddyInventoryItemData { Level: >= c_MinPlayableLevel };

    /// <summary>The object of the frame that a card for this shows.</summary>
    public string GetItemRarityContainerName(ECollectableType currency)
    {
        bool isPremium = currency == ECollectableType.CoinPremium;
        string rarity = Data.Rarity is EItemRarity.None or EItemRarity.Count ? "Generic" : Data.Rarity.ToString();
        return $"{(isPremium ? "Premium_" : "")}{rarity}_{(isPremium ? EShopCurrencyType.Lumite : EShopCurrencyType.Crystal)}";
    }

    public void ActivatePremiumFrame()
    {
        foreach (string part in (ReadOnlySpan<string>)["PremiumContainer", "PremiumBorder", "PremiumGlow"]) Root!.Find(part)?.SetActive(true);
    }

    protected override bool IsOwned()
    {
        CheckIsOwnItem();
        return IsOwnItem;
    }

    protected override void ApplyShopItemData()
    {
        var currency = Data.GetCurrencyType();
        if (currency == ECollectableType.CoinPremium) ActivatePremiumFrame();
        Root!.Find(GetItemRarityContainerName(currency))?.SetActive(true);
        if (IsOwned())
        {
            DisableCard(Localization.GetLocalizedText("Owned"));
            return;
        }
        ShowPrice();
        ShowDiscount("Tag", "TagTitleLabel");
        if (Data.ContentType != EItemContentType.CurrencyExchange || Part<Text>("TotalItemQtyLabel") is not { } amount) return;
        amount.Value = $"+{Data.ItemReferences.Values.Sum(static part => part.Amount ?? 0)}";
        Root.Find("TotalItemQtyPanel")?.SetActive(true);
    }
}
