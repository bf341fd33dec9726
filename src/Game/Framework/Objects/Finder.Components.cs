namespace PawBrawl.Framework.Objects;

public static partial class Finder
{
    /// <summary>A component on the object of that name, anywhere in the scene or below a root.</summary>
    public static T? FindComponent<T>(string objName) where T : class => On<T>(World.Find(objName));
    public static T? FindComponent<T>(SceneObject? root, string objName, bool considerRoot = false) where T : class => On<T>(FindGameObject(root, objName, considerRoot));
    public static T? FindComponentC<T>(SceneObject? root, string objName) where T : class => On<T>(FindGameObjectC(root, objName));

    /// <summary>Finds a component and switches its object on or off if asked. A miss is logged.</summary>
    public static bool FindComponent<T>(out T comp, SceneObject? root, string objName, bool? setActive = null, bool considerRoot = false, bool logError = true) where T : class
    {
        var holder = FindGameObject(root, objName, considerRoot);
        comp = On<T>(holder)!;
        if (comp.IsNull())
        {
            // The name is only put together for a miss: a menu finds hundreds of components.
            return comp.IsValid($"{objName}.{typeof(T).FullName}", logError: logError);
        }
        if (setActive is { } active) holder!.SetActive(active);
        return true;
    }

    /// <summary>The nearest component of a kind on an object or its ancestors.</summary>
    public static T? FindComponentInDirectParents<T>(SceneObject child) where T : class => child.GetAbove<T>();

    /// <summary>All components of a kind on and below the object of that name.</summary>
    public static T[] FindComponents<T>(SceneObject? root, string objName, bool considerRoot = false, bool includeInactive = false) where T : class
    {
        var found = FindGameObject(root, objName, considerRoot);
        return found != null ? [.. found.GetAll<T>(includeInactive)] : [];
    }

    /// <summary>Components of a kind down to a depth, level by level.</summary>
    public static T[] FindComponents<T>(SceneObject? root, int maxDepth = 1, bool considerRoot = false) where T : class
    {
        if (root == null) return [];
        var res = new List<T>();
        if (considerRoot) AddComponentsRange(root, res);
        var level = Recycler.Create<List<SceneObject>>();
        var next = Recycler.Create<List<SceneObject>>();
        level.Add(root);
        for (int depth = 1; depth <= maxDepth && level.Count > 0; depth++)
        {
            foreach (var node in level)
                foreach (var child in node.Children)
                {
                    AddComponentsRange(child, res);
                    next.Add(child);
                }
            level.Clear();
            (level, next) = (next, level);
        }
        Recycler.ReturnList(level, recycleContent: false, recycleList: true);
        Recycler.ReturnList(next, recycleContent: false, recycleList: true);
        return [.. res];
    }

    public static void AddComponentsRange<T>(SceneObject root, List<T> res) where T : class
    {
        foreach (var component in root.Components)
            if (component is T found) res.Add(found);
    }

    static T? On<T>(SceneObject? o) where T : class => o != null ? o.Get<T>() : null;
}
