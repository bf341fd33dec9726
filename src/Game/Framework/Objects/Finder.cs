namespace PawBrawl.Framework.Objects;

/// <summary>
/// Looks scene objects up by name: below an object, up its ancestors, or in the whole scene when no start is given (then
/// only active ones). Operations that end in C accept any name that contains the text. Look up once and keep the result.
/// </summary>
public static partial class Finder
{
    /// <summary>The first object of that name or relative path; children come before what lies deeper below them.</summary>
    public static SceneObject? FindGameObject(SceneObject? root, string objName, bool considerRoot = false)
    {
        if (root == null) return World.Find(objName);
        return considerRoot && root.Name == objName ? root : FindBelow(root, objName);
    }

    /// <summary>The first object whose name contains the text, depth first. The root itself must match exactly.</summary>
    public static SceneObject? FindGameObjectC(SceneObject? root, string objName, bool considerRoot = false)
    {
        if (root == null) return World.Find(objName);
        return considerRoot && root.Name == objName ? root : FindBelowC(root, objName);
    }

    /// <summary>Looks among an object's siblings and all below them.</summary>
    public static SceneObject? FindBrother(SceneObject obj, string objName) => FindGameObject(obj.Parent, objName);
    public static SceneObject? FindBrotherC(SceneObject obj, string objName) => FindGameObjectC(obj.Parent, objName);

    /// <summary>The object itself, one of its siblings, or the same from its parent upward.</summary>
    public static SceneObject? FindGameObjectUpward(SceneObject? root, string objName) => FindUpward(root, objName, Is);
    public static SceneObject? FindGameObjectUpwardC(SceneObject? root, string objName) => FindUpward(root, objName, Contains);

    /// <summary>The nearest ancestor of that name.</summary>
    public static SceneObject? FindGameObjectUpwardStraight(SceneObject? root, string objName, bool considerRoot) =>
        root == null ? World.Find(objName) : FindObjectsUpwardStraight(root, objName, considerRoot, Is).FirstOrDefault();

    public static SceneObject? FindGameObjectUpwardStraightC(SceneObject? root, string objName, bool considerRoot) =>
        root == null ? World.Find(objName) : FindObjectsUpwardStraight(root, objName, considerRoot, Contains).FirstOrDefault();

    /// <summary>Every object of that name, depth first; none without a start.</summary>
    public static SceneObject[] FindGameObjects(SceneObject? root, string objName, bool considerRoot) => All(root, objName, considerRoot, Is);
    public static SceneObject[] FindGameObjectsC(SceneObject? root, string objName, bool considerRoot) => All(root, objName, considerRoot, Contains);

    /// <summary>As <see cref="FindGameObjectsC"/>, without objects that are switched off and what lies below them.</summary>
    public static SceneObject[] FindGameObjectsCA(SceneObject? root, string objName, bool considerRoot) => All(root, objName, considerRoot, Contains, activeOnly: true);

    /// <summary>Every ancestor of that name, nearest first.</summary>
    public static SceneObject[] FindGameObjectsUpward(SceneObject? root, string objName, bool considerRoot) => [.. FindObjectsUpwardStraight(root, objName, considerRoot, Is)];
    public static SceneObject[] FindGameObjectsUpwardC(SceneObject? root, string objName, bool considerRoot) => [.. FindObjectsUpwardStraight(root, objName, considerRoot, Contains)];

    /// <summary>Finds an object and switches it on or off if asked. A miss is logged.</summary>
    public static bool FindGameObject(out SceneObject obj, SceneObject? root, string objectName, bool? setActive = null, bool logError = true)
    {
        obj = FindGameObject(root, objectName)!;
        if (!obj.IsValid(objectName, logError: logError)) return false;
        if (setActive is { } active) obj.SetActive(active);
        return true;
    }

    /// <summary>A direct child or the object at a relative path. A miss is logged.</summary>
    public static SceneObject? FindInChildren(SceneObject? root, string objName)
    {
        if (root == null)
        {
            TQLog.Error("Finder :: FindInChildren -> The given parent is null");
            return null;
        }
        var found = root.FindPath(objName);
        if (found == null) TQLog.Error($"Finder :: FindInChildren -> Cannot find any object of name {objName} in {root.Name} children");
        return found;
    }

    /// <summary>All active objects of a tree, the root first.</summary>
    public static SceneObject[]? FindAllGameObjectsIn(SceneObject? root)
    {
        if (root != null) return root.ActiveInHierarchy ? [root, .. root.Descendants().Where(static o => o.ActiveInHierarchy)] : [];
        TQLog.Error("Finder :: FindInAllChildren -> The given root is null");
        return null;
    }

    /// <summary>The object and its ancestors, nearest first.</summary>
    public static SceneObject[] FindParents(SceneObject? root) => [.. FindObjectsUpwardStraight(root, "", considerRoot: true, static (_, _) => true)];

    public static SceneObject FindRootParent(SceneObject child) => child.Root;

    public static int CountNodesRecursively(SceneObject root) => 1 + root.Children.Sum(CountNodesRecursively);

    static SceneObject? FindBelow(SceneObject o, string name)
    {
        var found = o.FindPath(name);
        for (int i = 0; found == null && i < o.Children.Count; i++) found = FindBelow(o.Children[i], name);
        return found;
    }

    static SceneObject? FindBelowC(SceneObject o, string part)
    {
        foreach (var child in o.Children)
        {
            var found = Contains(child, part) ? child : FindBelowC(child, part);
            if (found != null) return found;
        }
        return null;
    }

    static SceneObject? FindUpward(SceneObject? root, string name, Func<SceneObject, string, bool> matches)
    {
        if (root == null) return World.Find(name);
        for (var o = root; o != null; o = o.Parent)
        {
            if (matches(o, name)) return o;
            if (o.Parent == null) break;
            foreach (var sibling in o.Parent.Children)
                if (matches(sibling, name)) return sibling;
        }
        return null;
    }

    static IEnumerable<SceneObject> FindObjectsUpwardStraight(SceneObject? root, string name, bool considerRoot, Func<SceneObject, string, bool> matches)
    {
        for (var o = root; o != null; o = o.Parent)
            if ((considerRoot || o != root) && matches(o, name)) yield return o;
    }

    static SceneObject[] All(SceneObject? root, string name, bool considerRoot, Func<SceneObject, string, bool> matches, bool activeOnly = false)
    {
        if (root == null || activeOnly && !root.Active) return [];
        var found = Recycler.Create<List<SceneObject>>();
        if (considerRoot && matches(root, name)) found.Add(root);
        Collect(root);
        SceneObject[] all = [.. found];
        Recycler.ReturnList(found, recycleContent: false, recycleList: true);
        return all;

        void Collect(SceneObject o)
        {
            foreach (var child in o.Children)
            {
                if (activeOnly && !child.Active) continue;
                if (matches(child, name)) found.Add(child);
                Collect(child);
            }
        }
    }

    static bool Is(SceneObject o, string name) => o.Name == name;
    static bool Contains(SceneObject o, string part) => o.Name.Contains(part, StringComparison.Ordinal);
}
