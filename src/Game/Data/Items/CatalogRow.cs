using PawBrawl.Data.Sheets.Match;
using PawBrawl.Data.Skins;

namespace PawBrawl.Data.Items;

/// <summary>A row of the catalog that the services sell from. The game gets its items from them, not from this file.</summary>
sealed class CatalogRow : BaseRSD
{
    [Key] public Guid Id { get; set; }
    [Key, TextId("MG_Item_{0}")] public string FriendlyId { get; set; } = "";
    public EItemContentType ContentType { get; set; } = EItemContentType.None;
    public EItemType ItemType { get; set; }
    public EItemRarity Rarity { get; set; } = EItemRarity.None;

    /// <summary>{0} in it is the level that unlocks the item, or the buddy that wears it.</summary>
    [TextId] public string Description { get; set; } = "";
    public List<string> Tags { get; set; } = [];

    [Within(0, 1_000_000)] public int? Price { get; set; }
    [CatalogItem(EItemContentType.IGC, EItemContentType.PGC)] public string Currency { get; set; } = "";
    [Within(0, 1_000_000)] public int? SalePrice { get; set; }

    /// <summary>The shops that sell it, or the rewards that give it away.</summary>
    [CatalogItem(EItemContentType.Store, EItemContentType.EssentialShop, EItemContentType.FashionShop, EItemContentType.BuddySkinShop, EItemContentType.HiddenShop, EItemContentType.LevelRewards)]
    public List<string> Shops { get; set; } = [];
    public List<ItemAmount> Contents { get; set; } = [];

    public string UIEffect { get; set; } = "";
    public string UIProjectileSize { get; set; } = "";

    public string SkinName { get; set; } = "";
    [CatalogItem(EItemContentType.Buddy)] public string Buddy { get; set; } = "";
    public EAvatarSkinGender Gender { get; set; }
    public EAvatarSkinBodyPart BodyPart { get; set; }
    public EAvatarSkinAnchor Anchor { get; set; }
    public EAvatarSkinOrigin Origin { get; set; }
    public List<EAvatarSkinBodyPart> HiddenBodyParts { get; set; } = [];
    public EInGameCommunicationType CommunicationType { get; set; }
    public int? SortingOrder { get; set; }
    [Within(0, 100)] public int? UnlockLevel { get; set; }
    public bool UniqueUnlock { get; set; }
    [TextId] public string UnlockConditionDetail { get; set; } = "";

    /// <summary>For whoever makes its picture.</summary>
    public string Look { get; set; } = "";
}

enum EItemType { Item, Currency, Bundle, Shop }

/// <summary>So many of an item, written "{Item=Crystal; Amount=100}".</summary>
readonly record struct ItemAmount(string Item, int Amount) : IParsable<ItemAmount>
{
    public static ItemAmount Parse(string s, IFormatProvider? provider) => TryParse(s, provider, out var value) ? value : throw new FormatException();

    public static bool TryParse(string? s, IFormatProvider? provider, out ItemAmount result)
    {
        result = default;
        if (s is not ['{', .., '}'] || s[1..^1].Split(';', StringSplitOptions.TrimEntries) is not [var item, var amount]) return false;
        if (!item.StartsWith("Item=") || !amount.StartsWith("Amount=") || !int.TryParse(amount["Amount=".Length..], provider, out int count)) return false;
        result = new ItemAmount(item["Item=".Length..], count);
        return true;
    }
}
