using System.Diagnostics.CodeAnalysis;

namespace PawBrawl.Engine;

/// <summary>
/// A named node with ordered children, components and a placement. An object without a parent stands in the active scene.
/// </summary>
public sealed partial class SceneObject : EngineObject
{
    readonly List<SceneObject> m_Children = [];
    readonly List<Component> m_Components = [];
    SceneObject? m_Parent;
    Scene? m_Scene;
    bool m_Active = true;
    bool m_Dying;
    bool m_HasTreeHooks;

    public SceneObject(string name, SceneObject? parent = null)
    {
        Name = name;
        if (parent != null) { m_Parent = parent; m_Scene = parent.m_Scene; }
        else m_Scene = World.Scenes.Active;
        Siblings.Add(this);
        ActiveInHierarchy = parent != null ? parent.ActiveInHierarchy : m_Scene!.IsLive;
        TellChildrenChanged(parent);
    }

    SceneObject(string name, Scene? scene)
    {
        Name = name;
        m_Scene = scene;
    }

    /// <summary>An object outside of all scenes, to be filled and copied. Nothing on or below it ever runs.</summary>
    public static SceneObject NewTemplate(string name) => new(name, scene: null);

    public string Name { get; set; }

    /// <summary>0 to 31; see <see cref="LayerTable"/>.</summary>
    public int Layer { get; set; }

    public string Tag { get; set; } = "";

    /// <summary>None for templates and what hangs below them.</summary>
    public Scene? Scene => m_Scene;

    public SceneObject? Parent { get => m_Parent; set => SetParent(value); }
    public IReadOnlyList<SceneObject> Children => m_Children;
    public IReadOnlyList<Component> Components => m_Components;

    /// <summary>Own flag; see <see cref="ActiveInHierarchy"/>.</summary>
    public bool Active { get => m_Active; set => SetActive(value); }

    /// <summary>Active itself and all above it, in a loaded scene.</summary>
    public bool ActiveInHierarchy { get; private set; }

    /// <summary>It or one above it is on its way out, and its components with it.</summary>
    public bool IsDying => m_Dying || m_Parent is { IsDying: true };

    public SceneObject Root => m_Parent != null ? m_Parent.Root : this;

    public int SiblingIndex
    {
        get => m_Parent == null && m_Scene == null ? 0 : Siblings.IndexOf(this);
        set
        {
            if (m_Parent == null && m_Scene == null) return;
            var siblings = Siblings;
            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            TellChildrenChanged(m_Parent);
        }
    }

    List<SceneObject> Siblings => m_Parent != null ? m_Parent.m_Children : m_Scene!.Roots;

    /// <summary>Hooks of the whole tree run before this returns.</summary>
    public void SetActive(bool active)
    {
        if (m_Active == active) return;
        m_Active = active;
        Refresh();
        TellChildrenChanged(m_Parent);
    }

    /// <summary>Moves this object under another one, or to the top of its scene.</summary>
    /// <param name="keepWorld">Whether it stays where it is in the world, or keeps its placement relative to the parent.</param>
    public void SetParent(SceneObject? parent, bool keepWorld = true)
    {
        if (ReferenceEquals(parent, m_Parent)) return;
        for (var p = parent; p != null; p = p.m_Parent)
            if (ReferenceEquals(p, this)) throw new ArgumentException($"'{Name}' cannot hang below itself.");

        var (position, rotation, scale) = (Position, Rotation, Scale);
        var old = m_Parent;
        if (m_Parent != null || m_Scene != null) Siblings.Remove(this);
        m_Parent = parent;
        SetScene(parent != null ? parent.m_Scene : m_Scene ?? World.Scenes.Active);
        Siblings.Add(this);
        Touch();
        if (keepWorld) Place(position, rotation, scale);
        if (m_HasTreeHooks)
            for (int i = 0; i < m_Components.Count; i++) m_Components[i].OnParentChanged();
        Refresh();
        TellChildrenChanged(old);
        TellChildrenChanged(parent);
    }

    public T Add<T>() where T : Component, new() => (T)Add(new T());

    /// <summary>Adds a component whose settings are made before its creation hook runs.</summary>
    public T Add<T>(Action<T> setUp) where T : Component, new()
    {
        var c = new T { Object = this };
        setUp(c);
        return (T)Add(c);
    }

    public Component Add(Type type) => Add((Component)Activator.CreateInstance(type)!);

    Component Add(Component c)
    {
        c.Object = this;
        m_Components.Add(c);
        m_HasMoveHooks |= WantsMoves(c);
        m_HasTreeHooks |= WantsTree(c);
        c.Wake();
        return c;
    }

    internal void Remove(Component c) => m_Components.Remove(c);

    /// <summary>Destroys this object and all below it at the end of the frame. It is switched off at once.</summary>
    public void Destroy()
    {
        if (IsDestroyed || m_Dying) return;
        m_Dying = true;
        Refresh();
        TellChildrenChanged(m_Parent);
        if (m_Scene != null) World.Loop.DestroyLater(this); else DestroyNow();
    }

    /// <summary>Destroys after so many seconds of game time.</summary>
    public void Destroy(float seconds)
    {
        if (seconds <= 0) Destroy();
        else World.Routines.After(seconds, Destroy);
    }

    /// <summary>Destroys this object and all below it before this returns.</summary>
    public void DestroyNow()
    {
        if (IsDestroyed) return;
        m_Dying = true;
        Refresh();
        End();
        if (m_Parent != null || m_Scene != null) Siblings.Remove(this);
        var old = m_Parent;
        m_Parent = null;
        m_Scene = null;
        TellChildrenChanged(old);
    }

    static void TellChildrenChanged(SceneObject? parent)
    {
        if (parent == null || !parent.m_HasTreeHooks) return;
        foreach (var c in parent.m_Components) c.OnChildrenChanged();
    }

    void End()
    {
        while (m_Components.Count + m_Children.Count > 0)
        {
            if (m_Components.Count > 0)
            {
                var c = m_Components[0];
                m_Components.RemoveAt(0);
                c.End();
                continue;
            }
            var child = m_Children[0];
            m_Children.RemoveAt(0);
            child.End();
        }
        // Only now: the hooks below still ask where they are in the world.
        IsDestroyed = true;
    }

    void SetScene(Scene? scene)
    {
        if (m_Scene == scene) return;
        m_Scene = scene;
        foreach (var child in m_Children) child.SetScene(scene);
    }

    /// <summary>Moves an object that has no parent into another scene.</summary>
    internal void MoveTo(Scene scene)
    {
        if (m_Parent != null || m_Scene != null) Siblings.Remove(this);
        m_Parent = null;
        SetScene(scene);
        scene.Roots.Add(this);
        Refresh();
    }

    /// <summary>Brings the tree's hooks in line after an own flag, the parent or the scene changed.</summary>
    internal void Refresh()
    {
        bool active = m_Active && !m_Dying && (m_Parent != null ? m_Parent.ActiveInHierarchy : m_Scene is { IsLive: true });
        if (active == ActiveInHierarchy) return;
        Spread(active);
        if (active) Wake(); else Sleep();
    }

    void Spread(bool active)
    {
        ActiveInHierarchy = active;
        foreach (var child in m_Children)
            if (child.m_Active && !child.m_Dying) child.Spread(active);
    }

    /// <summary>Hooks may change the tree meanwhile; waking twice does nothing, so the walk starts again if it was disturbed.</summary>
    void Wake()
    {
        for (int i = 0; i < m_Components.Count; i++)
        {
            var c = m_Components[i];
            c.Wake();
            if (i >= m_Components.Count || !ReferenceEquals(m_Components[i], c)) i = -1;
        }
        for (int i = 0; i < m_Children.Count; i++)
        {
            var child = m_Children[i];
            if (child.ActiveInHierarchy) child.Wake();
            if (i >= m_Children.Count || !ReferenceEquals(m_Children[i], child)) i = -1;
        }
    }

    void Sleep()
    {
        for (int i = 0; i < m_Components.Count; i++)
        {
            var c = m_Components[i];
            c.Sleep();
            if (i >= m_Components.Count || !ReferenceEquals(m_Components[i], c)) i = -1;
        }
        for (int i = 0; i < m_Children.Count; i++)
        {
            var child = m_Children[i];
            if (!child.ActiveInHierarchy) child.Sleep();
            if (i >= m_Children.Count || !ReferenceEquals(m_Children[i], child)) i = -1;
        }
    }

    public override string ToString() => m_Parent != null ? $"{m_Parent}/{Name}" : Name;

    /// <summary>The first component of this kind on this object; interfaces count too.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var c in m_Components)
            if (c is T found) return found;
        return null;
    }

    public bool TryGet<T>([NotNullWhen(true)] out T? component) where T : class => (component = Get<T>()) != null;

    public T GetOrAdd<T>() where T : Component, new() => TryGet<T>(out var found) ? found : Add<T>();
}
