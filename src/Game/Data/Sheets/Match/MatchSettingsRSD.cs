namespace PawBrawl.Data.Sheets.Match;

/// <summary>What every match is set up with.</summary>
public sealed class MatchSettingsRSD : SingleRowRSD<MatchSettingsRSD>, ISheet, ISheetRules
{
    static string ISheet.Sheet => "MatchSettings";

    /// <summary>Seconds to wait for the connection to a match.</summary>
    [Within(1, 120)] public int FusionStartTimeOut { get; set; }

    /// <summary>Milliseconds from which on a failed connection is put down to the player's line.</summary>
    [Within(1, 2000)] public int FusionPingErrorLimit { get; set; }

    /// <summary>Crystals in a deposit, before <see cref="CrystalDepositMultiplier"/> is added for each player.</summary>
    [Within(1, 10000)] public int SmallCrystalDeposit { get; set; }
    [Within(1, 10000)] public int BigCrystalDeposit { get; set; }
    [Within(1, 10000)] public int FTUECrystalDeposit { get; set; }
    [Within(0, 1000)] public int CrystalDepositMultiplier { get; set; }

    /// <summary>Broken deposits come back, after so many seconds.</summary>
    public bool CrystalRespawn { get; set; }
    [Within(0, 600)] public float CrystalRespawnTime { get; set; }

    /// <summary>Deposits never run out.</summary>
    public bool CrystalEndlessCapacity { get; set; }

    public bool GameAnouncement { get; set; }
    public float GameAnouncementDelay { get; set; }

    /// <summary>RRGGBB or RRGGBBAA.</summary>
    public string CrunchTimeScreenColor { get; set; } = "";

    static IEnumerable<SheetFault> ISheetRules.Faults(GameContent content)
    {
        foreach (var row in content.Rows<MatchSettingsRSD>())
            if (!Color.TryParse(row.CrunchTimeScreenColor, out _)) yield return new($"CrunchTimeScreenColor: '{row.CrunchTimeScreenColor}' is no colour (RRGGBB or RRGGBBAA)", row);
    }
}
