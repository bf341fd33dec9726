/*
 * Stores outfits by their name's text id, from which Attire and the avatar's default looks are put
 * together.
 */
using PawBrawl.Data.Items;

namespace PawBrawl.Data.Sheets.Match;

/// <summary>Outfits of the avatar, each a list of skin items. "Default" is what everybody starts with.</summary>
public sealed class VoduzAttireRSD : BaseRSD, ISheet, ISheetRules
{
    static SheetTable<string, VoduzAttireRSD>? s_Conf;

    static string ISheet.Sheet => "VoduzAttire";

    [Key, TextId] public string NameTextId { get; set; } = "";
    /// <summary>
    /// Order matters if two items share a body part: Attire keeps the first, GenerateDefaultSkin
    /// the last.
    /// </summary>
    [CatalogItem(EItemContentType.AvatarSkin)] public List<string> ItemList { get; set; } = [];

    public static List<VoduzAttireRSD> AttireList => [.. Table.Rows.Values];

    static SheetTable<string, VoduzAttireRSD> Table => s_Conf ??= new(static row => row.NameTextId);

    public static void Init() => Table.Init();
    public static VoduzAttireRSD? GetAttire(string nameTextId) => Table.Get(nameTextId);

    /// <summary>
    /// GenerateDefaultSkin asks for this very name and falls back to random looks without it.
    /// </summary>
    static IEnumerable<SheetFault> ISheetRules.Faults(GameContent content) => content.Missing<VoduzAttireRSD>("Default", "which new players wear");
}
