namespace PawBrawl.App.Panels;

public static class RendererLists
{
    /// <summary>Asks those that are shown, the first added first, until one has dealt with the event. They may add others meanwhile.</summary>
    public static bool Ask(this List<StateRenderer> renderers, Func<StateRenderer, bool> handles)
    {
        for (int i = 0; i < renderers.Count; i++)
            if (renderers[i].IsActive && handles(renderers[i])) return true;
        return false;
    }
}
