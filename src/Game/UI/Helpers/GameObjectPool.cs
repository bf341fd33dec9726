/*
 * Fills a stack with inactive copies at construction, hands them out through Get and takes them
 * back through Release. An empty stack is no failure: Get logs a warning and makes another copy.
 * Release keeps no more than Capacity and destroys the surplus. Clear sets Capacity to 0, so
 * objects that come back afterwards are destroyed too.
 */
namespace PawBrawl.UI.Helpers;

/// <summary>Keeps inactive copies of a template at hand for objects that come and go often.</summary>
public sealed class GameObjectPool : IDisposable
{
    readonly Stack<SceneObject> m_Stack = new();
    readonly SceneObject m_ReferenceGameObject;
    readonly SceneObject? m_ParentTransform;
    /// <summary>
    /// True saves a search through the stack at each release, but callers must then release an
    /// object only once, or it could be handed out twice.
    /// </summary>
    readonly bool m_SkipCollectionCheckOnRelease;

    /// <param name="capacity">Copies made at once, and the most that are kept.</param>
    public GameObjectPool(SceneObject reference, SceneObject? parent, int capacity, bool skipCollectionCheckOnRelease = false)
    {
        if (capacity < 1) throw new ArgumentException("Capacity must be greater than 0.", nameof(capacity));
        (m_ReferenceGameObject, m_ParentTransform, Capacity, m_SkipCollectionCheckOnRelease) = (reference, parent, capacity, skipCollectionCheckOnRelease);
        for (int i = 0; i < capacity; i++)
        {
            var copy = Create();
            copy.SetActive(false);
            m_Stack.Push(copy);
        }
    }

    public event Action<SceneObject>? OnGot;
    public event Action<SceneObject>? OnReleased;
    /// <summary>
    /// Tells only of copies made by Get; those of the constructor exist before anyone can
    /// subscribe.
    /// </summary>
    public event Action<SceneObject>? OnCreated;
    public event Action<SceneObject>? OnDestroyed;

    /// <summary>
    /// Lowering it removes nothing already kept; it only limits later releases.
    /// </summary>
    public int Capacity { get; set; }
    public int CountInactive => m_Stack.Count;

    /// <summary>An estimate: copies made beyond the capacity are not counted.</summary>
    public int CountActive => Capacity - CountInactive;

    /// <param name="key">Appears in the warning about an empty pool.</param>
    public SceneObject Get(string key)
    {
        SceneObject? o = null;
        // Passes over entries that equal null, until one is usable or the stack is empty.
        while (o == null && m_Stack.TryPop(out o)) { }
        if (o == null)
        {
            TQLog.Warning(key + " => No more GameObject in pool, instantiating a new GameObject.");
            o = Create();
        }
        o.SetActive(true);
        OnGot?.Invoke(o);
        return o;
    }

    public void Release(SceneObject o)
    {
        if (!m_SkipCollectionCheckOnRelease && m_Stack.Contains(o))
        {
            TQLog.Warning("Trying to release a GameObject that has already been released to the pool.");
            TQLog.Warning($"gameObject.name: {o.Name} will be destroyed.");
            o.Destroy();
            // A stack is read from the top, so it is reversed before pushing to keep the order: C,
            // B, A without B is pushed as A, C.
            var kept = m_Stack.Where(k => !ReferenceEquals(k, o)).Reverse().ToArray();
            m_Stack.Clear();
            foreach (var k in kept) m_Stack.Push(k);
        }
        else if (CountInactive < Capacity)
        {
            o.SetActive(false);
            o.SetParent(m_ParentTransform, keepWorld: false);
            m_Stack.Push(o);
        }
        else
        {
            TQLog.Warning("No more space in pool, destroying the GameObject.");
            o.Destroy();
        }
        // Raised on each path, so listeners may receive an object that was just destroyed.
        OnReleased?.Invoke(o);
    }

    /// <summary>
    /// For objects that are out: the stack is not searched. Only this method raises OnDestroyed,
    /// while the object still exists.
    /// </summary>
    public void Destroy(SceneObject o)
    {
        OnDestroyed?.Invoke(o);
        o.Destroy();
    }

    /// <summary>Objects that are out stay.</summary>
    public void Clear()
    {
        foreach (var o in m_Stack)
            if (o) o.Destroy();
        m_Stack.Clear();
        Capacity = 0;
    }

    public void Dispose() => Clear();

    SceneObject Create()
    {
        var copy = m_ReferenceGameObject.Copy(m_ParentTransform);
        OnCreated?.Invoke(copy);
        return copy;
    }
}
