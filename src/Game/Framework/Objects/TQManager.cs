namespace PawBrawl.Framework.Objects;

/// <summary>A singleton service with a scene object of its own below "CoreSystems".</summary>
public abstract class TQManager<T> : Singleton<T>, IManager where T : TQManager<T>, new()
{
    public SceneObject? GameObject { get; private set; }

    public override void Initialize()
    {
        GameObject = new SceneObject(typeof(T).Name);
        Finder.PushToRoot(Finder.c_CoreSystems, GameObject);
        Finder.AddRoot(typeof(T).Name, GameObject);
    }

    /// <summary>Removes the scene object; the components are left to whoever ends them.</summary>
    public override void Shutdown()
    {
        if (GameObject == null) return;
        Finder.RemoveRoot(typeof(T).Name);
        GameObject.Destroy();
        GameObject = null;
    }

    public virtual void Clear() { }
}
