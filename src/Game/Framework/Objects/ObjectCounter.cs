using System.Collections.Concurrent;
using System.Text;

namespace PawBrawl.Framework.Objects;

/// <summary>Counts live framework objects by type, to hunt leaks. Costs nothing while inactive.</summary>
public static class ObjectCounter
{
    const string c_Tag = "Object";

    static readonly Dictionary<Type, int> s_Counters = [];
    static readonly Dictionary<object, Dictionary<Type, int>> s_RefCounters = [];
    static readonly ConcurrentQueue<Type> s_Collected = [];

    /// <summary>Objects made while this was off are never counted.</summary>
    public static bool Active { get; set; }

    public static void AddInstance(Type type)
    {
        if (Active) s_Counters[type] = s_Counters.GetValueOrDefault(type) + 1;
    }

    public static void RemoveInstance(Type type)
    {
        if (Active && s_Counters.TryGetValue(type, out int count)) s_Counters[type] = count - 1;
    }

    public static int GetObjectCount()
    {
        TakeCollected();
        return s_Counters.Values.Sum();
    }

    /// <summary>Logs how the counts changed since the last call with the same reference; without one, all counts.</summary>
    public static void DisplayCountersSinceLastCall(object? reference, bool log)
    {
        if (!Active)
        {
            TQLog.Log(c_Tag, "ObjectCounter is not activated");
            return;
        }
        TakeCollected();
        if (log) TQLog.Log(c_Tag, Describe(reference, reference != null ? s_RefCounters.GetValueOrDefault(reference) : null));
        if (reference != null) s_RefCounters[reference] = new(s_Counters);
    }

    static string Describe(object? reference, Dictionary<Type, int>? before)
    {
        var lines = new StringBuilder();
        int total = 0, changes = 0;
        foreach (var (type, count) in s_Counters)
        {
            int change = count - (before?.GetValueOrDefault(type) ?? 0);
            total += count;
            changes += change;
            if (change != 0) lines.Append($"ObjCount: {change}, \t\t Type :{type}\n");
        }
        return $"Counters for {reference} - Total:{total} - Diff:{changes}\n{lines}";
    }

    /// <summary>Counts an object until the memory is taken back that it and the result share.</summary>
    internal static object? CountWhileAlive(TQObject o)
    {
        if (!Active) return null;
        AddInstance(o.GetType());
        return new Mark(o.GetType());
    }

    static void TakeCollected()
    {
        while (s_Collected.TryDequeue(out var type)) RemoveInstance(type);
    }

    /// <summary>Ends together with the object that holds it, on a thread of the runtime.</summary>
    sealed class Mark(Type type)
    {
        ~Mark() => s_Collected.Enqueue(type);
    }
}
