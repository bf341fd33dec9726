using Newtonsoft.Json;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Items;
using PawBrawl.UI.Controls;

namespace PawBrawl.App.Collectables;

/// <summary>How much of one currency somebody has.</summary>
public class CollectableData
{
    double m_Collected;

    /// <summary>After every write, also of the same amount.</summary>
    public event Action<double>? OnCollected;

    [JsonProperty(Order = 1)] public ECollectableType Type { get; set; }

    [JsonProperty(Order = 2)]
    public virtual double Collected
    {
        get => m_Collected;
        set
        {
            m_Collected = value;
            OnCollected?.Invoke(value);
        }
    }

    public string DisplayCollectedFriendly(string format, string intFormat, string unitSeparator) => DisplayHelper.DisplayWithUnit(Collected, format, intFormat, unitSeparator);
    public string DisplayCollectedFriendly(double minValueWithUnit) => DisplayHelper.DisplayWithUnit(Collected, minValueWithUnit);
}

/// <summary>The same for a level, which also knows how much there is to collect.</summary>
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
