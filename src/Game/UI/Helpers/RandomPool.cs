namespace PawBrawl.UI.Helpers;

/// <summary>Draws objects by chance, each as often as its quantity says. They may be used up.</summary>
public sealed class RandomPool : TQBehaviour
{
    readonly OrderedDictionary<object, int> m_Pool = [];
    int m_Total;

    /// <param name="replaceQuantity">Instead of adding to what is there.</param>
    public void AddObject(object reference, int quantity, bool replaceQuantity = false)
    {
        if (replaceQuantity) RemoveObject(reference);
        m_Total += quantity;
        m_Pool[reference] = m_Pool.GetValueOrDefault(reference) + quantity;
    }

    public void RemoveObject(object reference)
    {
        if (m_Pool.Remove(reference, out int quantity)) m_Total -= quantity;
    }

    public void Substract(object reference, int quantity)
    {
        if (!m_Pool.TryGetValue(reference, out int before)) return;
        if (before - quantity < 1)
        {
            RemoveObject(reference);
            return;
        }
        m_Pool[reference] = before - quantity;
        m_Total -= quantity;
    }

    /// <summary>None when the pool is empty.</summary>
    public object? GetRandomReference(bool substractOneObjectFromPool)
    {
        int drawn = m_Total > 0 ? Lehmer.Range(0, m_Total) : 0;
        foreach (var (reference, quantity) in m_Pool)
        {
            if ((drawn -= quantity) >= 0) continue;
            if (substractOneObjectFromPool) Substract(reference, 1);
            return reference;
        }
        return null;
    }
}
