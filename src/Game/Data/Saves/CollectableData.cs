/*
 * Holds an amount for one currency type and passes the new total, not the difference, to its
 * listeners whenever the amount is set.
 */
using Newtonsoft.Json;
using PawBrawl.Data.Items;

namespace PawBrawl.Data.Saves;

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
            // Stored before the event, so a listener that reads Collected sees the new amount.
            // Adding 5 to 10 raises it with 15.
            m_Collected = value;
            OnCollected?.Invoke(value);
        }
    }

    public string DisplayCollectedFriendly(string format, string intFormat, string unitSeparator) => DisplayHelper.DisplayWithUnit(Collected, format, intFormat, unitSeparator);
    public string DisplayCollectedFriendly(double minValueWithUnit) => DisplayHelper.DisplayWithUnit(Collected, minValueWithUnit);
}
