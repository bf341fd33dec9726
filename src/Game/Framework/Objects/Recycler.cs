namespace PawBrawl.Framework.Objects;

/// <summary>Pools of objects by type, for temporary ones that are needed often. They come back as they were returned.</summary>
public static class Recycler
{
    static readonly Dictionary<Type, Stack<object>> s_RecycledObjects = [];
    static readonly Dictionary<Type, int> s_CreatedObjects = [];

    public static T Create<T>() where T : class, new()
    {
        if (s_RecycledObjects.TryGetValue(typeof(T), out var pool) && pool.TryPop(out var last) && last is T found) return found;
        s_CreatedObjects[typeof(T)] = s_CreatedObjects.GetValueOrDefault(typeof(T)) + 1;
        return new T();
    }

    public static void Return<T>(T obj) where T : class
    {
        if (!s_RecycledObjects.TryGetValue(typeof(T), out var pool)) s_RecycledObjects[typeof(T)] = pool = new Stack<object>();
        pool.Push(obj);
    }

    /// <summary>Lets the object recycle itself first.</summary>
    public static void ReturnTQ<T>(T obj) where T : TQObject
    {
        obj.Recycle();
        Return(obj);
    }

    /// <summary>Empties a list, after returning its elements if asked, and returns the list itself if asked.</summary>
    public static void ReturnList<T>(List<T> list, bool recycleContent, bool recycleList) where T : class
    {
        if (recycleContent)
            foreach (var item in list) Return(item);
        list.Clear();
        if (recycleList) Return(list);
    }

    public static void ReturnListTQ<T>(List<T> list, bool recycleContent, bool recycleList) where T : TQObject
    {
        if (recycleContent)
            foreach (var item in list) item.Recycle();
        ReturnList(list, recycleContent, recycleList);
    }

    /// <summary>Logs how many objects of each type had to be made.</summary>
    public static void Log()
    {
        foreach (var (type, count) in s_CreatedObjects) TQLog.Info($"{type.Name} = {count}");
    }
}
