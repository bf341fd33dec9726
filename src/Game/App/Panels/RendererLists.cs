namespace PawBrawl.App.Panels;

/// <summary>
/// What states, their parts and interfaces that look after themselves do with the renderers they have added. Each renderer
/// is a component of its owner.
/// </summary>
public static class RendererLists
{
    /// <summary>Asks those that are shown, the first added first, until one has dealt with the event. They may add others meanwhile.</summary>
    public static bool Ask(this List<StateRenderer> renderers, Func<StateRenderer, bool> handles)
    {
        for (int i = 0; i < renderers.Count; i++)
            if (renderers[i].IsActive && handles(renderers[i])) return true;
        return false;
    }

    /// <summary>A renderer for the object of that name below the root, or for the root itself without a name.</summary>
    public static T Add<T>(this List<StateRenderer> renderers, TQObject owner, SceneObject? root, string rootName = "") where T : StateRenderer, new()
    {
        var renderer = owner.AddTQComponent<T>();
        if (rootName.Length > 0)
        {
            root = Finder.FindGameObject(root, rootName);
            root.IsValid($"AppState.AddStateRenderer().{rootName}");
        }
        renderer.SetRoot(root);
        renderers.Add(renderer);
        return renderer;
    }

    public static void Remove(this List<StateRenderer> renderers, TQObject owner, StateRenderer renderer)
    {
        renderers.Remove(renderer);
        owner.RemoveTQComponent(renderer);
    }

    /// <summary>The same, and clears the caller's variable.</summary>
    public static void Remove<T>(this List<StateRenderer> renderers, TQObject owner, ref T? renderer) where T : StateRenderer
    {
        if (renderer != null) renderers.Remove(owner, renderer);
        renderer = null;
    }

    /// <summary>Removes all, the last added first.</summary>
    public static void Clear(this List<StateRenderer> renderers, TQObject owner)
    {
        while (renderers.Count > 0) renderers.Remove(owner, renderers[^1]);
    }
}
