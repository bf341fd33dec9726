namespace PawBrawl.Data.Sheets.Battle;

/// <summary>What tunes the card battle as a whole.</summary>
public sealed class BattleRSD : SingleRowRSD<BattleRSD>, ISheet
{
    static string ISheet.Sheet => "Battle";

    /// <summary>A linked card adds this, times the ratio and the length of the combo, to the ultimate.</summary>
    [Within(0, 1)] public float UltimateFillBaseAmount { get; set; }
    [Within(0, 10)] public float UltimateComboRatio { get; set; }

    /// <summary>What a discarded card adds to the meter for new ones.</summary>
    [Within(0, 1)] public float ReplenishFillAmountOnDiscardCard { get; set; }

    /// <summary>Seconds in which that meter fills by itself.</summary>
    [Within(0.1, 600)] public float ReplenishTime { get; set; }
    [Within(1, 3600)] public float BattleRaidTimer { get; set; }
    [Within(1, 3600)] public float BattlePVPTimer { get; set; }
    public List<EStatusType>? BossDefaultImmunities { get; set; }
}
