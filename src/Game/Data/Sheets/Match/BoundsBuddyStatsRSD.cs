namespace PawBrawl.Data.Sheets.Match;

/// <summary>The least and the most that any buddy has, for bars that compare them.</summary>
public sealed class BoundsBuddyStatsRSD : SingleRowRSD<BoundsBuddyStatsRSD>, ISheet
{
    static string ISheet.Sheet => "BoundsBuddyStats";

    public float HealthMax { get; set; }
    public float HealthMin { get; set; }
    public float HarvestRateMax { get; set; }
    public float HarvestRateMin { get; set; }
    public float DamagesMax { get; set; }
    public float DamagesMin { get; set; }
    public float KnockoutTimeMin { get; set; }
    public float KnockoutTimeMax { get; set; }
}
