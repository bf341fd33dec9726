using PawBrawl.Data.Items;

namespace PawBrawl.Data.Saves;

/// <summary>A record for each currency, made when first asked for.</summary>
public sealed class CollectablesData<T> : Dictionary<ECollectableType, T> where T : CollectableData, new()
{
    /// <summary>The record, and how much was added.</summary>
    public event Action<T, double>? OnCollected;

    public T Collectable(ECollectableType type)
    {
        if (!TryGetValue(type, out var record)) Add(type, record = new T { Type = type });
        return record;
    }

    public double Collected(ECollectableType type) => Collectable(type).Collected;

    public void Collect(ECollectableType type, double quantity)
    {
        var record = Collectable(type);
        record.Collected += quantity;
        OnCollected?.Invoke(record, quantity);
    }
}
