using System.Text;

namespace PawBrawl.Framework.Objects;

/// <summary>
/// Base of the framework's and the game's plain classes: a node in a tree of components that passes its lifecycle calls
/// down. Lists are walked by live index: components added meanwhile take part, one that removes itself hides the next.
/// </summary>
public class TQObject
{
    // Null when a serialiser made the object without calling its constructor.
    readonly List<TQObject>? m_Components = [];
    readonly object? m_CountMark;
    bool m_Active = true;

    public TQObject() => m_CountMark = ObjectCounter.CountWhileAlive(this);

    /// <summary>The object whose component this is; none for a root.</summary>
    public TQObject? TQParent { get; set; }

    /// <summary>The behaviour at the root of the tree.</summary>
    public TQBehaviour? TQBehaviourRoot { get; internal set; }

    /// <summary>Own flag: an inactive object gets no updates, and nothing below it does.</summary>
    public bool TQActive
    {
        get => m_Active;
        set
        {
            if (m_Active == value) return;
            m_Active = value;
            AnnounceActive(this);
        }
    }

    public bool TQActiveInHierarchy => m_Active && (TQParent == null || TQParent.TQActiveInHierarchy);

    public static implicit operator bool(TQObject? o) => o is not null;

    public virtual void Initialize() { }

    /// <summary>Shuts down and removes all components, last first, and leaves the tree.</summary>
    public virtual void Shutdown()
    {
        while (m_Components is { Count: > 0 })
        {
            var last = m_Components[^1];
            last.Shutdown();
            m_Components.Remove(last);
        }
        TQParent = null;
        TQBehaviourRoot = null;
    }

    public virtual void Reset()
    {
        for (int i = 0; i < m_Components?.Count; i++) m_Components[i].Reset();
    }

    public virtual void Recycle()
    {
        for (int i = 0; i < m_Components?.Count; i++) m_Components[i].Recycle();
    }

    public virtual void FixedUpdate()
    {
        for (int i = 0; i < m_Components?.Count; i++)
            if (m_Components[i].m_Active) m_Components[i].FixedUpdate();
    }

    public virtual void Update()
    {
        for (int i = 0; i < m_Components?.Count; i++)
            if (m_Components[i].m_Active) m_Components[i].Update();
    }

    public virtual void LateUpdate()
    {
        for (int i = 0; i < m_Components?.Count; i++)
            if (m_Components[i].m_Active) m_Components[i].LateUpdate();
    }

    /// <summary>Developer overlays; inactive components take part.</summary>
    public virtual void DrawGui()
    {
        for (int i = 0; i < m_Components?.Count; i++) m_Components[i].DrawGui();
    }

    /// <summary>Developer marks in the world; inactive components take part.</summary>
    public virtual void DrawGizmos()
    {
        for (int i = 0; i < m_Components?.Count; i++) m_Components[i].DrawGizmos();
    }

    /// <summary>Takes data from whoever created or drives this object.</summary>
    public virtual void ReceiveData(object? reference, params object?[] args) { }

    /// <summary>The own flag of this object or of one above it changed.</summary>
    public virtual void OnSetTQActive(TQObject affected) { }

    /// <summary>Creates, attaches and initialises a component.</summary>
    public T AddTQComponent<T>(bool tqActive = true) where T : TQObject, new()
    {
        if (!CanChange("add")) return null!;
        var component = new T { TQParent = this };
        component.TQActive = tqActive;
        Attach(component);
        component.Initialize();
        return component;
    }

    /// <summary>Attaches without initialising.</summary>
    public T AddExistingTQComponent<T>(T component) where T : TQObject
    {
        if (!CanChange("add")) return null!;
        component.TQParent = this;
        Attach(component);
        return component;
    }

    /// <summary>Removes and shuts down a component of this object.</summary>
    public void RemoveTQComponent(TQObject? component) => TryRemove(component);

    /// <summary>The same, and clears the caller's variable.</summary>
    public void RemoveTQComponent<T>(ref T? component) where T : TQObject
    {
        if (TryRemove(component)) component = null;
    }

    /// <summary>Removes and shuts down every component of a kind.</summary>
    public void RemoveTQComponents<T>() where T : TQObject
    {
        if (!CanChange("remove")) return;
        for (int i = 0; i < m_Components!.Count;)
        {
            if (m_Components[i] is not T found) { i++; continue; }
            found.Shutdown();
            m_Components.Remove(found);
        }
    }

    /// <summary>Shuts down every component, first to last, and lets go of them.</summary>
    public void ClearTQComponents()
    {
        if (!CanChange("clear")) return;
        for (int i = 0; i < m_Components!.Count; i++) m_Components[i].Shutdown();
        m_Components.Clear();
    }

    /// <summary>The first own component of a kind.</summary>
    public T? GetTQComponent<T>() where T : TQObject
    {
        if (!HasComponents()) return null;
        foreach (var c in m_Components!)
            if (c is T found) return found;
        return null;
    }

    public T[] GetTQComponents<T>() where T : TQObject => HasComponents() ? [.. m_Components!.OfType<T>()] : [];

    /// <summary>The nearest object of a kind above this one, or this one if it may count.</summary>
    public T? FindTQParent<T>(bool logError = true, bool considerSelf = false) where T : TQObject
    {
        var found = FindUpward<T>(considerSelf ? this : TQParent);
        if (found == null && logError) TQLog.LogRed($"{GetTypeName()}.{typeof(T).Name}");
        return found;
    }

    /// <summary>The nearest object above this one of a class or an interface.</summary>
    public T? FindTQObjectParent<T>(bool logError = true) where T : class
    {
        var found = FindUpward<T>(TQParent);
        if (found == null && logError) TQLog.Error($"{GetTypeName()}.{typeof(T).Name} is invalid");
        return found;
    }

    public TQObject FindTopTQParent() => TQParent?.FindTopTQParent() ?? this;

    /// <summary>The parent's first component of a kind. The object must have a parent.</summary>
    public T? FindTQBrother<T>() where T : TQObject => TQParent!.GetTQComponent<T>();

    public T[] FindTQBrothers<T>() where T : TQObject => TQParent!.GetTQComponents<T>();

    /// <summary>Takes one value out of a list of arguments; reports a missing one and one of another type.</summary>
    public static bool GetArgument<T>(int idx, object?[] args, out T value)
    {
        if (idx >= 0 && idx < args.Length && args[idx] is T found)
        {
            value = found;
            return true;
        }
        value = default!;
        TQLog.LogRed($"Unable to extract Argument from args at idx: {idx}");
        return false;
    }

    public string GetTypeName() => GetType().Name;
    public string GetFullTypeName() => GetType().FullName!;

    /// <summary>Logs the tree of components, one a line.</summary>
    public void LogTQComps(bool startFromTopParent, bool logInactiveChildren, string logCat)
    {
        if (!TQLog.CanLog(logCat)) return;
        var text = new StringBuilder("TQObject Component Hierarchy:\n");
        (startFromTopParent ? FindTopTQParent() : this).Describe(text, 0, logInactiveChildren);
        TQLog.Log(logCat, text.ToString());
    }

    void Describe(StringBuilder text, int depth, bool logInactiveChildren)
    {
        text.Append('\t', depth).Append(m_Active ? "+ " : "- ").Append($"{GetTypeName()} ({m_Components?.Count ?? 0})\n");
        if (!m_Active && !logInactiveChildren) return;
        for (int i = 0; i < m_Components?.Count; i++) m_Components[i].Describe(text, depth + 1, logInactiveChildren);
    }

    void Attach(TQObject component)
    {
        component.TQBehaviourRoot = TQBehaviourRoot;
        m_Components!.Add(component);
    }

    bool TryRemove(TQObject? component)
    {
        if (component == null || !CanChange("remove")) return false;
        if (!m_Components!.Remove(component))
        {
            TQLog.Error($"The component 'cpnt<{component.GetTypeName()}>' does not belong ot this object");
            return false;
        }
        component.Shutdown();
        return true;
    }

    void AnnounceActive(TQObject affected)
    {
        OnSetTQActive(affected);
        for (int i = 0; i < m_Components?.Count; i++) m_Components[i].AnnounceActive(affected);
    }

    static T? FindUpward<T>(TQObject? from) where T : class
    {
        for (var o = from; o != null; o = o.TQParent)
            if (o is T found) return found;
        return null;
    }

    bool CanChange(string how)
    {
        if (m_Components == null) TQLog.Error($"Serializaed TQObjects cannot {how} components");
        return m_Components != null;
    }

    bool HasComponents()
    {
        if (m_Components == null) TQLog.Error($"{GetTypeName()} has no component list");
        return m_Components != null;
    }
}
