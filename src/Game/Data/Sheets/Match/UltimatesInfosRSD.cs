/*
 * Keeps one row per ultimate, found by the ultimate's name as text, in a table that is created on
 * first use and filled through Init.
 */
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Items;

namespace PawBrawl.Data.Sheets.Match;

/// <summary>What each ultimate is for and costs.</summary>
public sealed class UltimatesInfosRSD : BaseRSD, ISheet
{
    static SheetTable<string, UltimatesInfosRSD>? s_Table;

    static string ISheet.Sheet => "UltimatesInfos";

    [Key, AllOf(typeof(EUltimate)), CatalogItem(EItemContentType.Ultimate)] public string Ultimate { get; set; } = "";
    /// <summary>
    /// Starts as an empty array, so a row that sets no category can still be looped over.
    /// </summary>
    public ESpellType[] Categories { get; set; } = [];
    [Within(1, 1000)] public float ChargeCost { get; set; }

    static SheetTable<string, UltimatesInfosRSD> Table => s_Table ??= new(static row => row.Ultimate,
        static _ => "UltimateRSD error, Some EUltimate are missing, please check EUltimate enum and the RSD Excell file");

    public static void Init() => Table.Init();
    /// <summary>
    /// Hands on the table's result without copying it; null means no row.
    /// </summary>
    public static UltimatesInfosRSD? GetConf(string ultimate) => Table.Get(ultimate);
}
