using PawBrawl.Engine.Physics;

namespace PawBrawl.Engine;

/// <summary>
/// What gives a scene object its behaviour. Public settable properties and fields are its settings: content files write
/// them and copies take them over, always before <see cref="OnCreate"/>.
/// </summary>
public abstract class Component : EngineObject
{
    bool m_Enabled = true;
    bool m_Updates = true;
    bool m_Started;
    internal readonly int[] Slots = [-1, -1, -1];

    /// <summary>The object this component sits on. Set before any hook runs.</summary>
    public SceneObject Object { get; internal set; } = null!;

    public string Name => Object.Name;

    /// <summary>Own switch. Hooks for frames arrive only while the object is active as well.</summary>
    public bool Enabled
    {
        get => m_Enabled;
        set
        {
            if (m_Enabled == value) return;
            m_Enabled = value;
            if (value) Wake(); else Sleep();
        }
    }

    public bool EnabledInHierarchy => m_Enabled && Object.ActiveInHierarchy;

    /// <summary>Whether fixed-step, frame and late hooks arrive. All others come regardless.</summary>
    [NotSetting]
    public bool ReceivesUpdates
    {
        get => m_Updates;
        set
        {
            if (m_Updates == value) return;
            m_Updates = value;
            if (!IsAwake || !m_Started) return;
            if (value) World.Loop.Hooks.Add(this); else World.Loop.Hooks.Remove(this);
        }
    }

    internal bool IsCreated { get; private set; }
    internal bool IsAwake { get; private set; }

    /// <summary>Once, inside the call that adds, copies or first activates the object; parents first.</summary>
    protected virtual void OnCreate() { }
    protected virtual void OnEnabled() { }
    /// <summary>Once, after the caller's code and before the first update.</summary>
    protected virtual void OnStart() { }
    protected virtual void OnFixedUpdate() { }
    protected virtual void OnUpdate() { }
    protected virtual void OnLateUpdate() { }
    /// <summary>Inside the call that deactivates, disables or destroys.</summary>
    protected virtual void OnDisabled() { }
    protected virtual void OnDestroyed() { }
    /// <summary>The program was minimised (true) or restored (false).</summary>
    protected virtual void OnPaused(bool paused) { }
    protected virtual void OnQuit() { }

    /// <summary>
    /// The object or one above it was placed anew. Arrives once until the placement is read again, so only note that
    /// something moved here and read it later.
    /// </summary>
    protected internal virtual void OnMoved() { }

    /// <summary>
    /// A trigger and another collider came together, one of them this object's or that of its body. The exit always comes,
    /// also when a side is switched off, destroyed or moved away.
    /// </summary>
    protected virtual void OnTriggerEnter(Collider other) { }
    protected virtual void OnTriggerExit(Collider other) { }

    /// <summary>The body on this object began to lean on another collider, or another body on this collider.</summary>
    protected virtual void OnContactEnter(Collider other) { }
    protected virtual void OnContactExit(Collider other) { }

    /// <summary>The object hangs somewhere else now; its placement is settled already.</summary>
    protected internal virtual void OnParentChanged() { }

    /// <summary>A child came, went, was switched on or off, or changed its place among the others. Only note it here.</summary>
    protected internal virtual void OnChildrenChanged() { }

    public T? Get<T>() where T : class => Object.Get<T>();

    /// <summary>Runs until it ends, this component is destroyed or its object deactivated. It goes on while only the component is disabled.</summary>
    public Routine StartRoutine(System.Collections.IEnumerator steps) => World.Routines.Start(steps, this);

    /// <summary>Removes this component alone at the end of the frame; its disabled hook runs now.</summary>
    public void Destroy()
    {
        if (IsDestroyed) return;
        Enabled = false;
        World.Routines.StopAll(this);
        World.Loop.DestroyLater(this);
    }

    /// <summary>Removes this component alone, at once.</summary>
    public void DestroyNow()
    {
        if (IsDestroyed) return;
        Object.Remove(this);
        End();
    }

    internal void Wake()
    {
        if (IsDestroyed || !Object.ActiveInHierarchy) return;
        if (!IsCreated)
        {
            IsCreated = true;
            Guard(static c => c.OnCreate());
        }
        if (IsAwake || !m_Enabled || IsDestroyed || !Object.ActiveInHierarchy) return;
        IsAwake = true;
        if (m_Started) { if (m_Updates) World.Loop.Hooks.Add(this); }
        else World.Loop.Hooks.AddStart(this);
        Guard(static c => c.OnEnabled());
    }

    internal void Sleep()
    {
        if (IsCreated && !Object.ActiveInHierarchy) World.Routines.StopAll(this);
        if (!IsAwake) return;
        IsAwake = false;
        World.Loop.Hooks.Remove(this);
        Guard(static c => c.OnDisabled());
    }

    internal void End()
    {
        if (IsDestroyed) return;
        Sleep();
        if (IsCreated)
        {
            Guard(static c => c.OnDestroyed());
            World.Routines.StopAll(this);
        }
        IsDestroyed = true;
    }

    internal void Start()
    {
        if (m_Started || !IsAwake) return;
        m_Started = true;
        Guard(static c => c.OnStart());
        if (IsAwake && m_Updates) World.Loop.Hooks.Add(this);
    }

    internal void Touch(Collider other, bool isContact, bool entered)
    {
        if (!IsCreated || !m_Enabled || IsDestroyed) return;
        try
        {
            if (isContact && entered) OnContactEnter(other);
            else if (isContact) OnContactExit(other);
            else if (entered) OnTriggerEnter(other);
            else OnTriggerExit(other);
        }
        catch (Exception e) { Log.Error(e, this); }
    }

    internal void FixedUpdate() => OnFixedUpdate();
    internal void Update() => OnUpdate();
    internal void LateUpdate() => OnLateUpdate();
    internal void Pause(bool paused) => Guard(paused ? static c => c.OnPaused(true) : static c => c.OnPaused(false));
    internal void Quit() => Guard(static c => c.OnQuit());

    /// <summary>An error in a hook is logged with its object and never reaches the caller.</summary>
    void Guard(Action<Component> hook)
    {
        try { hook(this); }
        catch (Exception e) { Log.Error(e, this); }
    }
}
