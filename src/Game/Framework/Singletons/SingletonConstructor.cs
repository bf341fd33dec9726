/*
 * Keeps two tables by type, one of factory delegates and one of finished instances. The first
 * GetInstanceTable call fills the factories by reflection unless InitializeTables ran before. A
 * type without an instance is then built by CreateInstanceTable, stored and initialised.
 * Singleton<T> gets its Instance from here and supplies the CreateInstance method that serves as
 * factory.
 */
using System.Reflection;

namespace PawBrawl.Framework.Singletons;

/// <summary>How each plain singleton is made, and the ones that were.</summary>
public static class SingletonConstructor
{
    public delegate TQObject Construct();

    static readonly Dictionary<Type, Construct> s_CreatorTable = [];
    static readonly Dictionary<Type, TQObject> s_InstanceTable = [];
    static bool s_Initialized;
    static bool s_Log;

    /// <summary>Registers every singleton class of the program.</summary>
    public static void InitializeTables()
    {
        s_Initialized = true;
        // CreateInstance is a static method of the base Singleton<T>, so FlattenHierarchy is
        // needed to find it from the derived class. A creator pushed earlier for a scanned type is
        // replaced.
        foreach (var type in typeof(SingletonConstructor).Assembly.GetTypes())
            if (!type.IsAbstract && typeof(TQObject).IsAssignableFrom(type) && IsSingleton(type))
                PushCreatorTable(type, type.GetMethod("CreateInstance", BindingFlags.Public | BindingFlags.Static | BindingFlags.FlattenHierarchy)!.CreateDelegate<Construct>());
    }

    public static void PushCreatorTable(Type type, Construct construct)
    {
        bool isNew = !s_CreatorTable.ContainsKey(type);
        s_CreatorTable[type] = construct;
        if (s_Log) TQLog.Log("Info", $"SingletonConstructor : '{type.Name}' constructor {(isNew ? "added" : "updated")}.");
    }

    public static void CreateInstanceTable(Type type)
    {
        if (!s_CreatorTable.TryGetValue(type, out var construct))
        {
            TQLog.Error($"Contructor of type '{type.Name}' has not been defined into SingletonConstructor tables. You may need to use function PushCreatorTable().");
            TQLog.Error(Environment.StackTrace);
            return;
        }
        // Stored only once construct returns, so a constructor must not ask for its own instance:
        // it would start another construction.
        s_InstanceTable[type] = construct();
        if (s_Log) TQLog.Info($"SingletonConstructor : '{type.Name}' instance created.");
    }

    /// <summary>The instance of a type, created and initialised on first use. None when nobody said how.</summary>
    public static TQObject? GetInstanceTable(Type type)
    {
        if (!s_Initialized) InitializeTables();
        if (s_InstanceTable.TryGetValue(type, out var instance)) return instance;
        CreateInstanceTable(type);
        s_InstanceTable.TryGetValue(type, out instance);
        // Runs after storing, so an Initialize that asks for its own instance gets this one.
        // Calling CreateInstanceTable directly skips this step.
        instance?.Initialize();
        return instance;
    }

    /// <summary>Forgets an instance without shutting it down.</summary>
    public static void KillInstanceTable(Type type) => s_InstanceTable.Remove(type);

    public static bool ContainsInstance(Type type) => s_InstanceTable.ContainsKey(type);
    public static bool ContainsConstructor(Type type) => s_CreatorTable.ContainsKey(type);
    public static void EnableLog(bool log) => s_Log = log;

    static bool IsSingleton(Type? type)
    {
        // Walks up the base types comparing open definitions, since IsAssignableFrom does not
        // match Singleton<> with a closed Singleton<T>.
        for (; type != null; type = type.BaseType)
            if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Singleton<>)) return true;
        return false;
    }
}
