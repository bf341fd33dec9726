namespace PawBrawl.Framework.Extensions;

public static partial class ExtensionMethods
{
    /// <summary>The nearest component of a kind on an object or above it.</summary>
    public static T? GetComponentInParent<T>(this SceneObject obj, bool includeInactive = false) where T : class => obj.GetAbove<T>(includeInactive);
    public static T? GetComponentInParent<T>(this Component component, bool includeInactive = false) where T : class => component.Object.GetComponentInParent<T>(includeInactive);

    /// <summary>All components of a kind below an object, and on it all but the first.</summary>
    public static T[] GetComponentsOnlyInChildren<T>(this SceneObject obj, bool includeInactive = false) where T : class
    {
        var found = obj.GetAll<T>(includeInactive);
        if (obj.Get<T>() is { } own) found.Remove(own);
        return [.. found];
    }
}
