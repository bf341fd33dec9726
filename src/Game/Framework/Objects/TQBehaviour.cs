namespace PawBrawl.Framework.Objects;

/// <summary>
/// Base of the game's components on scene objects, and the way into a tree of <see cref="TQObject"/>s. Whoever overrides
/// a hook calls the base version: through it the container gets its updates.
/// </summary>
public abstract class TQBehaviour : Component
{
    TQObject? m_ComponentContainer;
    bool m_IsCounted;

    /// <summary>Holds this behaviour's plain components; made on first use.</summary>
    public TQObject ComponentContainer => m_ComponentContainer ??= new TQObject { TQBehaviourRoot = this };

    public bool HasTQComponents => m_ComponentContainer != null;

    /// <summary>The object's name without the marks of copies.</summary>
    public string CleanedName => CleanObjectName(Name);

    /// <summary>A mark counts wherever it stands; what is cut off is always the end of the name.</summary>
    public static string CleanObjectName(string name)
    {
        foreach (string mark in (ReadOnlySpan<string>)[" (Instance)", "(Clone)", "_iDevice"])
            if (name.Contains(mark)) name = name[..^mark.Length];
        return name;
    }

    public void CleanGameObjectName() => Object.Name = CleanedName;

    /// <summary>The object of that name below the root, by default below this one, switched on or off if asked. A miss is logged.</summary>
    public bool FindGameObject(out SceneObject obj, string objectName, bool? setActive = null, SceneObject? root = null, bool logError = true) =>
        Finder.FindGameObject(out obj, root != null ? root : Object, objectName, setActive, logError);

    /// <summary>The component on the object of that name below the root, by default below this one. A miss is logged.</summary>
    public bool FindComponent<T>(out T comp, string objectName, bool? setActive = null, SceneObject? root = null, bool considerRoot = false, bool logError = true) where T : class =>
        Finder.FindComponent(out comp, root != null ? root : Object, objectName, setActive, considerRoot, logError);

    /// <summary>All components of a kind on and below the object of that name.</summary>
    public T[] FindComponent<T>(string objectName, SceneObject? root = null, bool considerRoot = false, bool includeInactive = false) where T : class =>
        Finder.FindComponents<T>(root != null ? root : Object, objectName, considerRoot, includeInactive);

    protected override void OnCreate()
    {
        m_IsCounted = World.IsRunning;
        if (m_IsCounted) ObjectCounter.AddInstance(GetType());
    }

    protected override void OnFixedUpdate() => m_ComponentContainer?.FixedUpdate();
    protected override void OnUpdate() => m_ComponentContainer?.Update();
    protected override void OnLateUpdate() => m_ComponentContainer?.LateUpdate();

    protected override void OnDestroyed()
    {
        if (m_IsCounted) ObjectCounter.RemoveInstance(GetType());
        m_ComponentContainer?.Shutdown();
        m_ComponentContainer = null;
    }
}
