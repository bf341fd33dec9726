namespace PawBrawl.Data.Sheets.Match;

/// <summary>What a match pays in crystals and rating, and the scores that each grade takes.</summary>
public sealed class BattleSettleRSD : SingleRowRSD<BattleSettleRSD>, ISheet, ISheetRules
{
    static string ISheet.Sheet => "BattleSettle";

    [Within(0, 10000)] public float VictoryCrystalBonus { get; set; }

    /// <summary>The best player's bonus, as a share of the crystals.</summary>
    [Within(0, 1)] public float MVPCrystalFactorBonus { get; set; }

    /// <summary>Rating when everyone plays alone: a base, for each place, and for each grade above B.</summary>
    public float FFABaseMMR { get; set; }
    public float FFAMMRStep { get; set; }
    public float FFAMMRScoreFactor { get; set; }

    /// <summary>Rating in teams; winners gain and losers lose at least so much.</summary>
    public float TeamBaseMMR { get; set; }
    public float TeamMMRScoreFactor { get; set; }
    [Within(0, 100)] public float TeamWinMin { get; set; }
    [Within(-100, 0)] public float TeamLoseMin { get; set; }

    /// <summary>The least score of each grade, from S+ down to F.</summary>
    public int RankS2 { get; set; }
    public int RankS1 { get; set; }
    public int RankS0 { get; set; }
    public int RankA2 { get; set; }
    public int RankA1 { get; set; }
    public int RankA0 { get; set; }
    public int RankB2 { get; set; }
    public int RankB1 { get; set; }
    public int RankB0 { get; set; }
    public int RankC2 { get; set; }
    public int RankC1 { get; set; }
    public int RankC0 { get; set; }
    public int RankD { get; set; }
    public int RankF { get; set; }

    static IEnumerable<SheetFault> ISheetRules.Faults(GameContent content)
    {
        foreach (var row in content.Rows<BattleSettleRSD>())
            if (!GameContent.IsRising([row.RankF, row.RankD, row.RankC0, row.RankC1, row.RankC2, row.RankB0, row.RankB1, row.RankB2, row.RankA0, row.RankA1, row.RankA2, row.RankS0, row.RankS1, row.RankS2]))
                yield return new("each grade must take a higher score than the one below it", row);
    }
}
