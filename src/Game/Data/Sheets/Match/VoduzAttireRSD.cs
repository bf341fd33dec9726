using PawBrawl.Data.Items;

namespace PawBrawl.Data.Sheets.Match;

/// <summary>Outfits of the avatar, each a list of skin items. "Default" is what everybody starts with.</summary>
public sealed class VoduzAttireRSD : BaseRSD, ISheet, ISheetRules
{
    static Dictionary<string, VoduzAttireRSD>? s_Conf;

    static string ISheet.Sheet => "VoduzAttire";

    [Key, TextId] public string NameTextId { get; set; } = "";
    [CatalogItem(EItemContentType.AvatarSkin)] public List<string> ItemList { get; set; } = [];

    public static List<VoduzAttireRSD> AttireList
    {
        get
        {
            Init();
            return [.. s_Conf!.Values];
        }
    }

    public static void Init()
    {
        if (s_Conf != null) return;
        FetchLines();
        RSD.RegisterOnPullSuccess(FetchLines, isRsdObject: true);
    }

    public static VoduzAttireRSD? GetAttire(string nameTextId)
    {
        Init();
        return s_Conf!.GetValueOrDefault(nameTextId);
    }

    static void FetchLines()
    {
        s_Conf = [];
        foreach (var row in RSD.GetSheet<VoduzAttireRSD>("VoduzAttire")) s_Conf.TryAdd(row.NameTextId, row);
    }

    static IEnumerable<SheetFault> ISheetRules.Faults(GameContent content) => content.Missing<VoduzAttireRSD>("Default", "which new players wear");
}
