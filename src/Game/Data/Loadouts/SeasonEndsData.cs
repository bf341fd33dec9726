namespace PawBrawl.Data.Loadouts;

/// <summary>Which ends of a season the player has been told of.</summary>
public sealed class SeasonEndsData : PlayFabData
{
    public bool ZenithLeagueEnded { get; set; }
    public bool BattlePassEnded { get; set; }

    public override int CurrentDataVersion => 0;

    protected override void OnVersionChanged() { }
}
