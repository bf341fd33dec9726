namespace PawBrawl.Engine.Animation;

/// <summary>
/// Moves the parts below its object by clips, as the states of a controller ask for. Parts are found by name. Disabled,
/// it keeps pose and state and goes on from there. It runs after all other frame hooks.
/// </summary>
[UpdateOrder(c_Order)]
public sealed class Animator : Component
{
    public const int c_Order = 1000;

    readonly Dictionary<int, float> m_Numbers = [];
    readonly HashSet<int> m_Bools = [];
    readonly HashSet<int> m_Triggers = [];
    readonly List<int> m_UsedTriggers = [];
    readonly List<Waiter> m_Waiters = [];
    readonly AnimatedParts m_Parts = new();
    AnimatorController? m_Controller;
    ControllerPlan? m_Plan;
    bool m_IsBound;
    List<ClipSet> m_Clips = [];
    AnimatorLayer[] m_Layers = [];

    readonly record struct Waiter(AnimatorLayer Layer, int Visit, Action Done);

    /// <summary>A new one starts in its first states; parameters stay.</summary>
    public AnimatorController? Controller
    {
        get => m_Controller;
        set
        {
            m_Controller = value;
            if (IsCreated) Begin();
        }
    }

    /// <summary>A clip is taken from the first set that has it.</summary>
    public List<ClipSet> Clips
    {
        get => m_Clips;
        set
        {
            m_Clips = value;
            if (IsCreated) Begin();
        }
    }

    /// <summary>The part that stands on the ground: it is stretched and squashed from there, so that its feet stay down.</summary>
    public string Root { get; set; } = "body";

    /// <summary>1 is the speed at which the clips were made, 0 stands still.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Goes on while the game is paused or slowed.</summary>
    public bool RealTime { get; set; }

    /// <summary>The number by which parameters and states are known, the same on every peer and in every run; 0 for no name.</summary>
    public static int Id(string name)
    {
        if (name.Length == 0) return 0;
        uint hash = 2166136261;
        foreach (char c in name) hash = (hash ^ c) * 16777619;
        return hash == 0 ? 1 : (int)hash;
    }

    public void SetBool(string name, bool value) => SetBool(Id(name), value);
    public void SetBool(int id, bool value) { if (value) m_Bools.Add(id); else m_Bools.Remove(id); }
    public bool GetBool(string name) => m_Bools.Contains(Id(name));

    public void SetNumber(string name, float value) => SetNumber(Id(name), value);
    public void SetNumber(int id, float value) => m_Numbers[id] = value;
    public float GetNumber(string name) => GetNumber(Id(name));
    public float GetNumber(int id) => m_Numbers.GetValueOrDefault(id);

    /// <summary>Stays set until a transition uses it or it is reset. It may share its name with a bool.</summary>
    public void SetTrigger(string name) => SetTrigger(Id(name));
    public void SetTrigger(int id) { if (id != 0) m_Triggers.Add(id); }
    public void ResetTrigger(string name) => ResetTrigger(Id(name));
    public void ResetTrigger(int id) => m_Triggers.Remove(id);

    /// <summary>-1 for an unknown name.</summary>
    public int FindLayer(string name) => Array.FindIndex(m_Layers, l => l.Plan.Name == name);

    /// <summary>Name of the current state. While one fades into the next, the next is current.</summary>
    public string StateName(int layer = 0) => LayerAt(layer)?.Current?.Name ?? "";

    public int StateId(int layer = 0) => LayerAt(layer)?.Current?.Id ?? 0;

    /// <summary>
    /// How often the current state's clip has run since the state was entered: 0.5 is its middle, 1 its end, and it counts
    /// on from there. Never below 1 without a clip, so that nobody waits for it.
    /// </summary>
    public float StateTime(int layer = 0) => LayerAt(layer)?.Time ?? 1;

    /// <summary>The clip that plays in the current state.</summary>
    public Clip? CurrentClip(int layer = 0) => LayerAt(layer)?.Clip;

    public Clip? FindClip(string name)
    {
        foreach (var set in m_Clips)
            if (set.Find(name) is { } clip) return clip;
        return null;
    }

    /// <summary>Enters a state at once, from its beginning.</summary>
    /// <param name="done">
    /// Called once when its clip has run through or the state is left; at once when there is nothing to wait for.
    /// </param>
    public void Play(string state, int layer = 0, float fade = 0, Action? done = null)
    {
        if (LayerAt(layer) is { } l && l.Find(state) is >= 0 and var index) l.Enter(index, fade);
        else layer = -1;
        WhenPlayed(done, layer);
    }

    /// <summary>Calls back once the current state has run through or is left; at once when there is nothing to wait for.</summary>
    public void WhenPlayed(Action? done, int layer = 0)
    {
        if (done == null) return;
        if (EnabledInHierarchy && LayerAt(layer) is { Clip: not null, Time: < 1 } l) m_Waiters.Add(new(l, l.Visit, done));
        else done();
    }

    /// <summary>Looks the parts up again before the next pose, after some were exchanged or have only now arrived. States go on.</summary>
    public void Rebind() => m_IsBound = false;

    protected override void OnCreate() => Begin();

    protected override void OnUpdate()
    {
        if (Plan != m_Plan) Begin(); // its file was changed
        float delta = (RealTime ? World.Clock.RealDelta : World.Clock.Delta) * Math.Max(0, Speed);
        foreach (var layer in m_Layers) layer.Advance(delta);
        foreach (var layer in m_Layers) layer.Change(m_Triggers, m_UsedTriggers);
        foreach (int used in m_UsedTriggers) m_Triggers.Remove(used);
        m_UsedTriggers.Clear();
        if (m_Waiters.Count > 0) CallWaiters();
        if (!m_IsBound) m_Parts.Bind(Object, Root, m_Layers);
        m_IsBound = true;
        m_Parts.Pose(m_Layers);
    }

    ControllerPlan? Plan => m_Controller != null ? m_Controller.Plan : null;

    AnimatorLayer? LayerAt(int layer) => layer >= 0 && layer < m_Layers.Length ? m_Layers[layer] : null;

    void Begin()
    {
        foreach (var layer in m_Layers) layer.Leave();
        m_Plan = Plan;
        m_Layers = Array.ConvertAll(m_Plan?.Layers ?? [], l => new AnimatorLayer(this, l));
        Rebind();
        foreach (var layer in m_Layers)
            if (layer.Plan.States.Length > 0) layer.Enter(0, fade: 0);
    }

    /// <summary>Those whose state has run through or is over. What they call may wait anew.</summary>
    void CallWaiters()
    {
        for (int i = 0, end = m_Waiters.Count; i < end; i++)
        {
            var (layer, visit, done) = m_Waiters[i];
            if (layer.Visit == visit && layer.Time < 1 && Array.IndexOf(m_Layers, layer) >= 0) continue;
            m_Waiters.RemoveAt(i--);
            end--;
            done();
        }
    }

    internal float PaceOf(ControllerPlan.State state)
    {
        float pace = 1;
        foreach (int number in state.Pace) pace *= m_Numbers.GetValueOrDefault(number, 1);
        return Math.Max(0, pace);
    }

    internal bool Holds(ControllerPlan.Condition c) =>
        c.Wanted == (float.IsNaN(c.Above) ? m_Bools.Contains(c.Parameter) : GetNumber(c.Parameter) > c.Above);

    internal void Tell(Action<IAnimatorListener> what)
    {
        var components = Object.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is not IAnimatorListener listener) continue;
            try { what(listener); }
            catch (Exception error) { Log.Error(error, listener); }
        }
    }
}
