using PawBrawl.App.Scenes;
using PawBrawl.Data.Saves;

namespace PawBrawl.App.Collectables;

/// <summary>How much of one currency a level gave, which also knows how much there is to collect.</summary>
public sealed class LevelCollectableData : CollectableData
{
    public double Total { get; set; }

    public override double Collected
    {
        get => ScoreManager.Instance.Live() is { FakePerfectScore: true } ? Math.Max(base.Collected, Total) : base.Collected;
        set => base.Collected = value;
    }

    public string DisplayTotalFriendly() => DisplayHelper.DisplayWithUnit(Total, "F1", "", "");
}
