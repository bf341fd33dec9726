namespace PawBrawl.Data.Sheets.Exploration;

/// <summary>How often a capture may be tried, by how common the buddy is. Bands in rising order; the last one ends at 1.</summary>
public sealed class CaptureTryCountRSD : BaseRSD, ISheet, ISheetRules
{
    static SheetTable<float, CaptureTryCountRSD>? s_CaptureTryCountRSD;

    static string ISheet.Sheet => "CaptureTryCount";

    /// <summary>The band's upper end.</summary>
    [Key, Within(0, 1)] public float BuddySpawnRate { get; set; }
    [Within(1, 100)] public int BuddyTryCount { get; set; }

    static SheetTable<float, CaptureTryCountRSD> Table => s_CaptureTryCountRSD ??= new(static row => row.BuddySpawnRate, static rate => $"CaptureTryCountRSD error, the spawn rate {rate} is there twice");

    public static void Init() => Table.Init();

    /// <summary>The first band that reaches up to the rate, else the one that ends at 1.</summary>
    public static CaptureTryCountRSD? GetTryCountRSDInfo(float spawnRate) => Table.Rows.Values.FirstOrDefault(row => row.BuddySpawnRate >= spawnRate) ?? Table.Get(1);

    /// <summary>0 for a rate without a band.</summary>
    public static int GetTryCount(float spawnRate) => GetTryCountRSDInfo(spawnRate)?.BuddyTryCount ?? 0;

    static IEnumerable<SheetFault> ISheetRules.Faults(GameContent content)
    {
        var bands = content.Rows<CaptureTryCountRSD>().ConvertAll(static row => row.BuddySpawnRate);
        if (bands.Count > 0 && (!GameContent.IsRising(bands) || bands[^1] != 1)) yield return "the rates must rise from row to row and end at 1";
    }
}
