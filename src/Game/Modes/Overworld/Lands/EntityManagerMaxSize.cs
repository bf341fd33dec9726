using PawBrawl.Backend.Requests;

namespace PawBrawl.Modes.Overworld.Lands;

/// <summary>Keeps no more than so many records of a class and lets go of the least wanted.</summary>
/// <typeparam name="T2">What decides which are wanted.</typeparam>
public class EntityManagerMaxSize<T1, T2>(int maxCacheSize) : EntityManager<T1> where T1 : Entity
{
    public void CleanCache() => CleanCache(default!);

    public void CleanCache(T2 param)
    {
        int surplus = ExistingEntities.Count - maxCacheSize;
        if (surplus <= 0) return;
        foreach (var entity in OrderByRule([.. ExistingEntities.Values], param).Take(surplus).ToList()) entity.Dispose();
    }

    /// <summary>The first go first: here the oldest.</summary>
    protected virtual IEnumerable<T1> OrderByRule(IReadOnlyList<T1> entries, T2 param) => entries.OrderBy(static entry => entry.UpdatedDate);
}
