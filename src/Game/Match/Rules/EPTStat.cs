namespace PawBrawl.Match.Rules;

/// <summary>What a match is graded by.</summary>
public enum EPTStat
{
    None = -1,
    CrystalsGainedFromAllSources,
    Kills,
    DamageDealt,
    DurationHardCC,
    DurationDebuff,
    Heal,
    DurationBuff,
    DamageAbsorbed,
    Deaths,
    DCCount,
    DurationAFK,
    TotalScore,
    Count,
}
