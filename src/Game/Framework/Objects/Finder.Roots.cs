namespace PawBrawl.Framework.Objects;

/// <summary>Named roots under which managers and states park their objects.</summary>
public static partial class Finder
{
    /// <summary>Everything below the object of this name outlives scene changes.</summary>
    public const string c_CoreSystems = "CoreSystems";

    static readonly Dictionary<object, SceneObject> s_RootObjects = [];

    public static void AddRoot(object rootRef, SceneObject root) => s_RootObjects[rootRef] = root;

    public static void RemoveRoot(object rootRef)
    {
        if (!rootRef.IsValid("Finder.RemoveRoot.rootRef")) return;
        if (!s_RootObjects.Remove(rootRef)) TQLog.Error($"RemoveRoot({rootRef}): Root is not referenced");
    }

    /// <summary>The root of a reference: the registered one, else an object named after it, else a new one.</summary>
    public static SceneObject FindRoot(object rootRef)
    {
        if (!rootRef.IsValid("Finder.FindRoot.rootRef")) return null!;
        if (s_RootObjects.TryGetValue(rootRef, out var root) && root != null) return root;
        root = World.Find(rootRef.ToString()!);
        return root == null ? CreateRoot(rootRef) : s_RootObjects[rootRef] = root;
    }

    public static bool IsRoot(object rootRef, SceneObject obj) => s_RootObjects.TryGetValue(rootRef, out var root) && ReferenceEquals(root, obj);

    public static void ClearRoots() => s_RootObjects.Clear();

    /// <summary>Moves an object below a root; its placement relative to the parent stays.</summary>
    public static SceneObject PushToRoot(object rootRef, SceneObject obj)
    {
        var root = FindRoot(rootRef);
        obj.SetParent(root, keepWorld: false);
        return root;
    }

    public static SceneObject CreateRoot(object rootRef)
    {
        var root = new SceneObject(rootRef.ToString()!);
        AddRoot(rootRef, root);
        return root;
    }

    public static void DestroyRoot(object rootRef)
    {
        FindRoot(rootRef).Destroy();
        RemoveRoot(rootRef);
    }

    public static void DestroyRootImmediate(object rootRef)
    {
        FindRoot(rootRef).DestroyNow();
        RemoveRoot(rootRef);
    }
}
