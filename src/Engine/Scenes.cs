using PawBrawl.Engine.Content;

namespace PawBrawl.Engine;

/// <summary>Where scenes come from, by name.</summary>
public interface ISceneSource
{
    bool Knows(string scene);

    /// <summary>Reads what the scene needs on other threads.</summary>
    Task Prepare(string scene);

    /// <summary>An object whose children are the scene's top objects. Called on the main thread once prepared.</summary>
    SceneObject Template(string scene);
}

/// <summary>A scene on its way in.</summary>
public sealed class SceneLoad
{
    internal SceneLoad(string name, bool additive, Task ready) => (Name, IsAdditive, Ready) = (name, additive, ready);

    public string Name { get; }
    public bool IsAdditive { get; }

    /// <summary>0 to 1.</summary>
    public float Progress => IsDone ? 1 : Ready.IsCompleted ? 0.9f : 0.5f;

    /// <summary>Loaded, or given up (then <see cref="Scene"/> is none).</summary>
    public bool IsDone { get; internal set; }
    public Scene? Scene { get; internal set; }

    internal Task Ready { get; }

    /// <summary>Its objects, from when its files have been read.</summary>
    internal Copier? Objects { get; set; }
}

/// <summary>The loaded scenes. Objects put into <see cref="Kept"/> and all below a top object "CoreSystems" survive scene changes.</summary>
public sealed class Scenes
{
    const string c_KeptRoot = "CoreSystems";

    readonly List<Scene> m_Loaded = [];
    readonly List<SceneLoad> m_Loads = [];

    internal Scenes()
    {
        Kept = new Scene("Kept");
        Kept.Open();
        Active = Create("Empty");
    }

    /// <summary>After a scene's objects are destroyed, whether it was replaced or unloaded.</summary>
    public event Action<Scene>? Unloaded;

    /// <summary>After the new objects' creation hooks, before their first-frame hooks.</summary>
    public event Action<Scene>? Loaded;

    /// <summary>From the old active scene to the new one.</summary>
    public event Action<Scene, Scene>? ActiveChanged;

    public ISceneSource? Source { get; set; }

    /// <summary>Where new objects without a parent go.</summary>
    public Scene Active { get; private set; }

    /// <summary>Objects that outlive all scenes.</summary>
    public Scene Kept { get; }

    public IReadOnlyList<Scene> All => m_Loaded;

    public Scene? Get(string name) => m_Loaded.Find(s => s.Name == name);

    /// <summary>Starts to load a scene in place of all others or beside them. None when no scene has that name.</summary>
    public SceneLoad? Load(string name, bool additive = false)
    {
        if (Source == null || !Source.Knows(name)) return null;
        var load = new SceneLoad(name, additive, Source.Prepare(name));
        m_Loads.Add(load);
        return load;
    }

    /// <summary>A new, empty scene beside the others.</summary>
    public Scene Create(string name)
    {
        var scene = new Scene(name);
        m_Loaded.Add(scene);
        scene.Open();
        return scene;
    }

    public void SetActive(Scene scene)
    {
        if (scene == Active) return;
        var old = Active;
        Active = scene;
        Tell(ActiveChanged, changed => changed(old, scene));
    }

    /// <summary>Unloads one scene; false for an unknown name and for the last one.</summary>
    public bool Unload(string name)
    {
        if (Get(name) is not { } scene || m_Loaded.Count == 1) return false;
        Close(scene, m_Loaded[^1] != scene ? m_Loaded[^1] : m_Loaded[^2]);
        return true;
    }

    /// <summary>What is still being loaded does not come any more.</summary>
    public void StopLoading()
    {
        foreach (var load in m_Loads) (load.IsDone, load.Objects) = (true, null);
        m_Loads.Clear();
    }

    /// <summary>Moves an object to the top, out of every scene's reach. It stays where it is in the world.</summary>
    public void Keep(SceneObject o) => Move(o, Kept);

    public void Move(SceneObject o, Scene scene)
    {
        o.SetParent(null);
        o.MoveTo(scene);
    }

    public SceneObject? Find(string nameOrPath)
    {
        foreach (var root in Roots())
            if (FindActive(root, nameOrPath) is { } found) return found;
        return null;
    }

    /// <summary>The first active component of a kind in any scene.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var root in Roots())
            if (root.GetBelow<T>() is { } found) return found;
        return null;
    }

    public IEnumerable<SceneObject> Roots() => m_Loaded.Prepend(Kept).SelectMany(s => s.Roots);

    internal List<Component> ActiveComponents() => [.. Roots().SelectMany(r => r.GetAll<Component>()).Where(c => c.IsCreated)];

    /// <summary>Goes on with loads whose files are read, in the order in which they were asked for. Large scenes take several frames.</summary>
    internal void Advance()
    {
        while (m_Loads.Count > 0 && m_Loads[0].Ready.IsCompleted)
        {
            var load = m_Loads[0];
            try
            {
                load.Ready.GetAwaiter().GetResult();
                if (load.Objects == null)
                {
                    // To put a scene together from its files, which happens once, takes a frame of its own.
                    load.Objects = Source!.Template(load.Name).CopyChildren();
                    return;
                }
                if (!load.Objects.GoOn(SlowCopy.c_FrameShare) || load.Objects.Components.OfType<IComesReady>().Any(static part => !part.GetReady())) return;
                m_Loads.RemoveAt(0);
                Finish(load, load.Objects.Copies);
            }
            catch (Exception e)
            {
                m_Loads.Remove(load);
                Log.Error(e, $"Scene '{load.Name}'");
            }
            (load.IsDone, load.Objects) = (true, null);
        }
    }

    internal void DestroyAll()
    {
        foreach (var scene in ActiveLast()) Close(scene, Kept);
        Kept.Close();
    }

    void Finish(SceneLoad load, List<SceneObject> objects)
    {
        var scene = new Scene(load.Name);
        var old = load.IsAdditive ? [] : ActiveLast();
        m_Loaded.Add(scene);
        if (!load.IsAdditive)
        {
            foreach (var gone in old) Close(gone, scene);
            World.Clock.SceneLoaded();
        }
        foreach (var o in objects) o.MoveTo(scene);
        load.Scene = scene;
        scene.Open();
        Tell(Loaded, loaded => loaded(scene));
    }

    /// <summary>In the order in which they go: what dying objects still create lands in the active one and must go with it.</summary>
    Scene[] ActiveLast() => [.. m_Loaded.OrderBy(s => s == Active)];

    void Close(Scene scene, Scene next)
    {
        foreach (var core in scene.Roots.Where(r => r.Name == c_KeptRoot).ToArray()) Keep(core);
        m_Loaded.Remove(scene);
        scene.Close();
        if (scene == Active) SetActive(next);
        Tell(Unloaded, unloaded => unloaded(scene));
    }

    /// <summary>An error of one listener keeps neither the others nor the next scene from coming.</summary>
    static void Tell<T>(T? listeners, Action<T> call) where T : Delegate
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try { call(listener); }
            catch (Exception e) { Log.Error(e, listener.Target); }
        }
    }

    static SceneObject? FindActive(SceneObject o, string nameOrPath)
    {
        if (!o.ActiveInHierarchy) return null;
        if (o.Name == nameOrPath) return o;
        if (nameOrPath.StartsWith(o.Name + "/") && o.FindPath(nameOrPath[(o.Name.Length + 1)..]) is { ActiveInHierarchy: true } found) return found;
        foreach (var child in o.Children)
            if (FindActive(child, nameOrPath) is { } deeper) return deeper;
        return null;
    }
}
