/*
 * Keeps one GameObjectPool for each key and passes Get and Release on to it. A key must be
 * registered before Get can answer with an object. Removing a key or disposing destroys the copies
 * lying in the pools, while objects that are out stay and meet an unknown key when they are
 * released.
 */
namespace PawBrawl.UI.Helpers;

/// <summary>Pools by key.</summary>
public sealed class GameObjectPoolManager : TQBehaviourManager<GameObjectPoolManager>, IDisposable
{
    readonly Dictionary<string, GameObjectPool> m_MultiPool = [];

    /// <summary>None when the key is taken.</summary>
    public GameObjectPool? RegisterGameObject(string key, SceneObject reference, SceneObject? parent, int capacity)
    {
        // The first pool stays; replacing it would leave its inactive copies with nobody to clear
        // them.
        if (m_MultiPool.ContainsKey(key))
        {
            TQLog.Log($"Key \"{key}\" already exist in the GameObjectPoolManager");
            return null;
        }
        return m_MultiPool[key] = new GameObjectPool(reference, parent, capacity);
    }

    public SceneObject? Get(string key, bool logError = true)
    {
        // An empty pool makes a new copy, so null tells of an unknown key.
        if (m_MultiPool.TryGetValue(key, out var pool)) return pool.Get(key);
        if (logError) TQLog.Log($"Key \"{key}\" not found in m_MultiPool");
        return null;
    }

    /// <summary>Without a pool of that key the object is destroyed, unless errors are logged.</summary>
    public void Release(string key, SceneObject o, bool logError = true)
    {
        if (m_MultiPool.TryGetValue(key, out var pool)) pool.Release(o);
        else if (logError) TQLog.Log($"Key \"{key}\" not found in m_MultiPool, can't release the GameObject");
        else o.Destroy();
    }

    public void RemoveGameObject(string key)
    {
        if (m_MultiPool.Remove(key, out var pool)) pool.Clear();
    }

    public void Dispose()
    {
        foreach (var pool in m_MultiPool.Values) pool.Clear();
        // Emptied so that a second call, such as the one from OnDestroyed, finds nothing to do.
        m_MultiPool.Clear();
    }

    protected override void OnDestroyed()
    {
        Dispose();
        base.OnDestroyed();
    }
}
