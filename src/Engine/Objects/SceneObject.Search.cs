namespace PawBrawl.Engine;

public sealed partial class SceneObject
{
    /// <summary>
    /// The first object below this one with that name, depth first, or the one at a path such as "Panel/Button".
    /// Inactive ones count.
    /// </summary>
    public SceneObject? Find(string nameOrPath)
    {
        if (nameOrPath.Contains('/') && FindPath(nameOrPath) is { } found) return found;
        foreach (var child in m_Children)
        {
            if (child.Name == nameOrPath) return child;
            if (child.Find(nameOrPath) is { } deeper) return deeper;
        }
        return null;
    }

    /// <summary>The object at a path of names, starting with a direct child.</summary>
    public SceneObject? FindPath(string path)
    {
        int slash = path.IndexOf('/');
        var name = slash < 0 ? path.AsSpan() : path.AsSpan(0, slash);
        foreach (var child in m_Children)
        {
            if (!name.SequenceEqual(child.Name)) continue;
            if (slash < 0) return child;
            if (child.FindPath(path[(slash + 1)..]) is { } found) return found;
        }
        return null;
    }

    /// <summary>Every object below this one whose name holds the text, in hierarchy order.</summary>
    public IEnumerable<SceneObject> FindAll(string partOfName) => Descendants().Where(o => o.Name.Contains(partOfName));

    /// <summary>Everything below this object, parents before their children. Walks the tree as it is at each step.</summary>
    public IEnumerable<SceneObject> Descendants()
    {
        for (int i = 0; i < m_Children.Count; i++)
        {
            var child = m_Children[i];
            yield return child;
            foreach (var deeper in child.Descendants()) yield return deeper;
        }
    }

    /// <summary>Components on this object and below it, in hierarchy order.</summary>
    public List<T> GetAll<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        Collect(found, includeInactive);
        return found;
    }

    /// <summary>The first component of this kind on this object or below it.</summary>
    public T? GetBelow<T>(bool includeInactive = false) where T : class
    {
        if (!includeInactive && !ActiveInHierarchy) return null;
        if (Get<T>() is { } own) return own;
        foreach (var child in m_Children)
            if (child.GetBelow<T>(includeInactive) is { } found) return found;
        return null;
    }

    /// <summary>The nearest component of this kind on this object or above it.</summary>
    public T? GetAbove<T>(bool includeInactive = true) where T : class
    {
        for (var o = this; o != null; o = o.m_Parent)
            if ((includeInactive || o.ActiveInHierarchy) && o.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>Whether this object hangs below another one, however deep.</summary>
    public bool IsBelow(SceneObject other)
    {
        for (var o = m_Parent; o != null; o = o.m_Parent)
            if (ReferenceEquals(o, other)) return true;
        return false;
    }

    void Collect<T>(List<T> found, bool includeInactive) where T : class
    {
        if (!includeInactive && !ActiveInHierarchy) return;
        foreach (var c in m_Components)
            if (c is T match) found.Add(match);
        foreach (var child in m_Children) child.Collect(found, includeInactive);
    }
}
