using PawBrawl.Data.Sheets.Battle;

namespace PawBrawl.Data.Sheets.Exploration;

/// <summary>The nets to capture wild buddies with. Which ages a net catches, and how hard that is, stands in four lists.</summary>
public sealed class CaptureNetRSD : BaseRSD, ISheet
{
    static SheetTable<ENetType, CaptureNetRSD>? s_CaptureNet;

    readonly Dictionary<int, EDifficultyQTE> m_Difficulties = [];

    static string ISheet.Sheet => "CaptureNet";

    [Key, AllOf(typeof(ENetType)), TextId("ItemTitleTQGame.CaptureNetData_{0}"), TextId("ItemDescriptionTQGame.CaptureNetData_{0}")]
    public ENetType Net { get; set; }
    public EItemUsage NetUsage { get; set; }

    /// <summary>Strength: multiplies what every hit takes off.</summary>
    [Within(0.1, 100)] public float Abilty { get; set; }

    /// <summary>Tries on top of those that the buddy allows.</summary>
    [Within(0, 100)] public int TryCount { get; set; }

    /// <summary>Knowledge that the market takes for one; 0 for nets that are not sold.</summary>
    [Within(0, 10000)] public int Price { get; set; }
    public List<int>? EasyRange { get; set; }
    public List<int>? NormalRange { get; set; }
    public List<int>? HardRange { get; set; }
    public List<int>? ImpossibleRange { get; set; }

    static SheetTable<ENetType, CaptureNetRSD> Table => s_CaptureNet ??= new(static row => row.Net,
        static _ => "CaptureNetRSD error, Some ECaptureNet are missing, please check ECaptureNet and the RSD Excell file")
    {
        Added = static row => row.GenerateNetDifficulty(),
    };

    /// <summary>The oldest age of the hardest list that names any.</summary>
    int MaxRangeNet => new[] { ImpossibleRange, HardRange, NormalRange, EasyRange }.FirstOrDefault(range => range is { Count: > 0 })?.Max() ?? 0;

    public static void Init() => Table.Init();
    public static CaptureNetRSD? GetNetInfo(ENetType netType) => Table.Get(netType);

    public bool IsBubbyCatchable(int buddyAge) => MaxRangeNet >= buddyAge;

    public EDifficultyQTE GetBuddyDifficulty(int buddyAge) => IsBubbyCatchable(buddyAge) ? m_Difficulties.GetValueOrDefault(buddyAge, EDifficultyQTE.Impossible) : EDifficultyQTE.Impossible;

    void GenerateNetDifficulty()
    {
        foreach (var (range, difficulty) in new[] { (EasyRange, EDifficultyQTE.Easy), (NormalRange, EDifficultyQTE.Medium), (HardRange, EDifficultyQTE.Hard), (ImpossibleRange, EDifficultyQTE.Impossible) })
            foreach (int age in range ?? [])
                if (!m_Difficulties.TryAdd(age, difficulty)) TQLog.Error("Key in array of difficulty must be unique. Please check CaptureNetRSD excel");
    }
}
