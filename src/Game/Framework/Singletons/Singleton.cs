namespace PawBrawl.Framework.Singletons;

/// <summary>A plain object of which there is one, made on first use.</summary>
public abstract class Singleton<T> : TQObject where T : Singleton<T>, new()
{
    /// <summary>None when nobody registered how to make it.</summary>
    public static T Instance => (SingletonConstructor.GetInstanceTable(typeof(T)) as T)!;

    public static void GetInstance(out T instance) => instance = Instance;

    public static void KillInstance() => SingletonConstructor.KillInstanceTable(typeof(T));

    /// <summary>What <see cref="SingletonConstructor"/> calls; everyone else uses <see cref="Instance"/>.</summary>
    public static TQObject CreateInstance()
    {
        if (SingletonConstructor.ContainsInstance(typeof(T))) return SingletonConstructor.GetInstanceTable(typeof(T))!;
        if (!SingletonConstructor.ContainsConstructor(typeof(T)))
        {
            TQLog.Warning($"{typeof(T).Name}.CreateInstance() was called without being defined in SingletonCreator tables. This function is not meant to be used directly!");
            SingletonConstructor.PushCreatorTable(typeof(T), CreateInstance);
        }
        return new T();
    }
}
