using PawBrawl.Backend.Requests;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Items;

namespace PawBrawl.Data.Sheets.Exploration;

/// <summary>The biology of the buddy species. A variant's name leads to its species' row.</summary>
public sealed class BuddiesRSD : BaseRSD, ISheet
{
    static SheetList<BuddiesRSD>? s_Buddies;

    EBuddy? m_BuddyEnum;

    static string ISheet.Sheet => "Buddies";

    /// <summary>The species' name, which is also its friendly id and the id of its text.</summary>
    [Key, AllOf(typeof(EBuddy)), CatalogItem(EItemContentType.Buddy), TextId]
    public string Buddy { get; set; } = "";

    /// <summary>The species that this one derives from, if any.</summary>
    [NamesOf(typeof(EBuddy))] public string RootSpecies { get; set; } = "";
    public EBuddyFamilly Familly { get; set; }
    public EBuddyDiet Diet { get; set; }
    public EBuddyMovement Movement { get; set; }
    [Within(1, 1000)] public int StaminaMax { get; set; }

    /// <summary>Names of its variants, parted by commas.</summary>
    [NamesOf(typeof(ECharacter))] public string Skins { get; set; } = "";

    public EBuddy BuddyEnum => m_BuddyEnum ??= Misc.ParseEnum(Buddy, EBuddy.None);

    /// <summary>Every row once for its species and once for each variant.</summary>
    public static List<BuddiesRSD> Buddies => [.. Table.Rows];

    static SheetList<BuddiesRSD> Table => s_Buddies ??= new() { Arrange = OnceForEachName };

    IEnumerable<string> Names => [Buddy, .. Skins.IndexOf(',') > 0 ? Skins.Split(',') : Skins.Length > 0 ? [Skins] : []];

    public static void Init() => Table.Init();

    public static BuddiesRSD? GetBuddy(FriendlyID? buddy) => buddy != null ? FindRootBuddy(buddy) : null;
    public static BuddiesRSD? GetBuddy(EBuddy buddy) => FindRootBuddy(buddy.ToString());

    /// <summary>The first species of that name, or with a variant whose name contains it.</summary>
    public static BuddiesRSD? FindRootBuddy(string key) => Table.Rows.FirstOrDefault(row => row.Buddy == key || row.Skins.Contains(key));

    /// <summary>The species named as the root, or the species itself.</summary>
    public static EBuddy GetRootSpecies(EBuddy species, string? root) => string.IsNullOrEmpty(root) ? species : Misc.ParseEnum(root, species);

    /// <summary>A name that came before leads to the earlier row.</summary>
    static IEnumerable<BuddiesRSD> OnceForEachName(IEnumerable<BuddiesRSD> rows) =>
        rows.Where(static row => row.BuddyEnum != EBuddy.None).SelectMany(static row => row.Names, static (row, name) => (row, name)).DistinctBy(static r => r.name).Select(static r => r.row);
}
