using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace PawBrawl.Backend.Requests;

/// <summary>
/// Every registered entity by class and id. One is found under its own class and under each base class of it, except
/// <see cref="Entity"/> itself.
/// </summary>
public abstract class EntityManager
{
    static readonly Dictionary<Type, Dictionary<ID, Entity>> s_ExistingEntities = [];
    static readonly Dictionary<Type, EntityManager> s_Managers = [];

    protected abstract void OnEntityAddedInternal(Entity entity);
    protected abstract void OnEntityRemovedInternal(Entity entity);

    /// <summary>An id that one of its classes knows already is an error; the classes before it keep the entity.</summary>
    public static void Add(Entity entity)
    {
        foreach (var type in ChainOf(entity.GetType()))
        {
            if (!s_ExistingEntities.TryGetValue(type, out var table)) s_ExistingEntities.Add(type, table = []);
            table.Add(entity.Id, entity);
            if (s_Managers.TryGetValue(type, out var manager)) manager.OnEntityAddedInternal(entity);
        }
    }

    /// <summary>False when it is not registered under its present id.</summary>
    public static bool Remove(Entity entity)
    {
        foreach (var type in ChainOf(entity.GetType()))
        {
            if (!s_ExistingEntities.TryGetValue(type, out var table) || !table.Remove(entity.Id)) return false;
            if (s_Managers.TryGetValue(type, out var manager)) manager.OnEntityRemovedInternal(entity);
        }
        return true;
    }

    public static bool TryGetValue(ID id, Type type, [NotNullWhen(true)] out Entity? entity)
    {
        entity = null;
        return s_ExistingEntities.TryGetValue(type, out var table) && table.TryGetValue(id, out entity);
    }

    public static bool TryGetValue<T>(ID id, [NotNullWhen(true)] out T? entity) where T : Entity
    {
        bool found = TryGetValue(id, typeof(T), out var any);
        entity = any as T;
        return found;
    }

    /// <summary>Tells the manager of all entities of its class that exist already.</summary>
    protected static void RegisterManager<T>(EntityManager manager) where T : Entity
    {
        s_Managers.Add(typeof(T), manager);
        foreach (var entity in Existing(typeof(T))) manager.OnEntityAddedInternal(entity);
    }

    protected static void UnregisterManager<T>(EntityManager manager) where T : Entity
    {
        foreach (var entity in Existing(typeof(T))) manager.OnEntityRemovedInternal(entity);
        s_Managers.Remove(typeof(T));
    }

    static Entity[] Existing(Type type) => s_ExistingEntities.TryGetValue(type, out var table) ? [.. table.Values] : [];

    static IEnumerable<Type> ChainOf(Type type)
    {
        for (var t = type; t != null && t != typeof(Entity); t = t.BaseType) yield return t;
    }
}

/// <summary>Keeps the entities of one class at hand and tells when they come, change and go. One per class.</summary>
public class EntityManager<T> : EntityManager, IDisposable where T : Entity
{
    readonly Dictionary<ID, T> m_ExistingEntities = [];

    // Removed entities still report: who deletes a record takes it out first and announces the change when the backend agrees.
    readonly ConditionalWeakTable<T, object?> m_Heard = [];

    public EntityManager() => RegisterManager<T>(this);

    public event Action<T>? OnEntityAdded;
    public event Action<T>? OnEntityRemoved;
    public event Action<T>? OnEntityUpdated;

    public IReadOnlyDictionary<ID, T> ExistingEntities => m_ExistingEntities;

    public bool TryGetValue(ID id, [NotNullWhen(true)] out T? entity) => m_ExistingEntities.TryGetValue(id, out entity);

    public virtual void Dispose()
    {
        UnregisterManager<T>(this);
        foreach (var (entity, _) in m_Heard) entity.OnUpdated -= Updated;
        m_Heard.Clear();
    }

    protected override void OnEntityAddedInternal(Entity entity)
    {
        if (entity is not T added) return;
        m_ExistingEntities.Add(added.Id, added);
        added.OnUpdated -= Updated;
        added.OnUpdated += Updated;
        m_Heard.AddOrUpdate(added, null);
        OnEntityAdded?.Invoke(added);
    }

    protected override void OnEntityRemovedInternal(Entity entity)
    {
        m_ExistingEntities.Remove(entity.Id);
        if (entity is T removed) OnEntityRemoved?.Invoke(removed);
    }

    void Updated(Entity entity) => OnEntityUpdated?.Invoke((T)entity);
}
