namespace PawBrawl.Engine;

/// <summary>A set of objects that come and go together.</summary>
public sealed class Scene
{
    internal readonly List<SceneObject> Roots = [];

    internal Scene(string name) => Name = name;

    public string Name { get; }

    /// <summary>Top objects in order.</summary>
    public IReadOnlyList<SceneObject> Objects => Roots;

    /// <summary>False while it is being filled and once it is unloaded: nothing in it runs.</summary>
    public bool IsLive { get; private set; }

    internal void Open()
    {
        IsLive = true;
        for (int i = 0; i < Roots.Count; i++)
        {
            var root = Roots[i];
            root.Refresh();
            if (i >= Roots.Count || !ReferenceEquals(Roots[i], root)) i = -1;
        }
    }

    /// <summary>Destroys everything in it. Hooks find no living scene to put new objects into.</summary>
    internal void Close()
    {
        IsLive = false;
        while (Roots.Count > 0) Roots[^1].DestroyNow();
    }
}
