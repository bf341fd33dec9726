namespace PawBrawl.Framework.Objects;

/// <summary>Developer settings of which there is one set, placed in the core scene.</summary>
public abstract class DebugComponent<T> : TQBehaviour where T : DebugComponent<T>, new()
{
    static T? s_Instance;

    public static T Inst
    {
        get
        {
            if (s_Instance != null) return s_Instance;
            s_Instance = Finder.FindRoot(Finder.c_CoreSystems).GetOrAdd<T>();
            TQLog.Warning($"Missing DebugComponent '{typeof(T).Name}'");
            return s_Instance;
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        s_Instance = Object.Get<T>();
    }
}
