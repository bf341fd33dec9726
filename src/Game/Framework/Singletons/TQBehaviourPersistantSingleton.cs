namespace PawBrawl.Framework.Singletons;

/// <summary>A behaviour of which there is one: the one a scene holds, or one made on first use.</summary>
public abstract class TQBehaviourPersistantSingleton<T> : TQBehaviour where T : TQBehaviourPersistantSingleton<T>
{
    static T? s_Instance;
    static bool s_GameObjectCreated;

    /// <summary>An instance is awake. Late callers ask this first, since asking for <see cref="Instance"/> makes one.</summary>
    public static bool IsInstanciated { get; private set; }

    /// <summary>Made when missing; none while the program quits and for abstract classes.</summary>
    public static T Instance
    {
        get
        {
            if (s_Instance == null && World.IsRunning && !typeof(T).IsAbstract) Create();
            return s_Instance!;
        }
    }

    public static void GetInstance(out T instance) => instance = Instance;

    /// <summary>Whether one that was made on first use survives scene changes.</summary>
    protected virtual bool IsPersitantAcrossScene => true;

    protected bool IsRegistered => ReferenceEquals(s_Instance, this);

    protected override void OnCreate()
    {
        if (s_Instance != null && s_Instance.Object != Object)
        {
            if (s_GameObjectCreated) throw new InvalidOperationException("Must wait behaviour awoken : " + typeof(T).Name);
            if (Object.Components.Count > 1) DestroyNow(); else Object.DestroyNow();
            return;
        }
        if (s_Instance == null)
        {
            base.OnCreate();
            s_Instance = Object.Get<T>();
            IsInstanciated = true;
            if (s_Instance == null) throw new InvalidOperationException("Component not found : " + typeof(T).Name);
        }
        if (s_GameObjectCreated && IsPersitantAcrossScene) World.Scenes.Keep(Object);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (!IsRegistered) return;
        s_Instance = null;
        IsInstanciated = false;
        s_GameObjectCreated = false;
    }

    static void Create()
    {
        var holder = new SceneObject(typeof(T).FullName!);
        s_GameObjectCreated = true;
        s_Instance = (T)holder.Add(typeof(T));
        TQLog.LogWithContext("Singleton", "GameObject created for singleton use : " + holder.Name, holder);
    }
}
