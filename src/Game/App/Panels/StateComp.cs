using PawBrawl.App.Screens;

namespace PawBrawl.App.Panels;

/// <summary>A part of a state, which may have renderers of its own.</summary>
public abstract class StateComp : TQObject
{
    private protected readonly List<StateRenderer> m_StateRenderers = [];

    /// <summary>The state around it; none for parts of an interface that looks after itself.</summary>
    public ProjectAppState? AppState { get; private set; }

    public override void Initialize()
    {
        base.Initialize();
        if (TQParent?.TQBehaviourRoot is BaseUI) return;
        AppState = FindTQParent<ProjectAppState>();
        AppState.IsValid("StateComp.AppState");
    }

    public override void Shutdown()
    {
        AppState = null;
        base.Shutdown();
    }

    public virtual void SetActive(bool active) => TQActive = active;

    protected T AddStateComp<T>() where T : TQObject, new() => AddTQComponent<T>();
    protected T AddStateRenderer<T>(SceneObject? root) where T : StateRenderer, new() => m_StateRenderers.Add<T>(this, root);
    protected void RemoveStateRenderer(StateRenderer renderer) => m_StateRenderers.Remove(this, renderer);
    protected void RemoveStateRenderer<T>(ref T? renderer) where T : StateRenderer => m_StateRenderers.Remove(this, ref renderer);
    protected void RemoveStateRenderers() => m_StateRenderers.Clear(this);
}
