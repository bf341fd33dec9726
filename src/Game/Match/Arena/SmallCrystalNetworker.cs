using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Arena;

/// <summary>A deposit that is there from the start.</summary>
public sealed class SmallCrystalNetworker : CrystalBaseNetworker
{
    protected override void InitStats()
    {
        base.InitStats();
        Fill(MatchSettingsRSD.Instance.SmallCrystalDeposit + CrystalPlayerIncreaser);
        Team = EPawBrawlTeam.Neutral;
    }
}
