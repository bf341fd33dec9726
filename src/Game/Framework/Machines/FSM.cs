using System.Text;

namespace PawBrawl.Framework.Machines;

/// <summary>
/// A state machine with a stack of running states and a queue of requested changes. A request asks states to leave; they
/// stay below the new one, with background updates, until they call <see cref="FSMState.EndState"/>. One change moves in
/// at each update, by default not before the frame after the request, but at once when nothing runs. A request that has
/// to wait holds up those behind it.
/// </summary>
public partial class FSM : TQObject
{
    public const string c_Tag = "FSM";
    public const string c_TagDump = "FSMDump";
    const string c_StateTag = "FSMState";

    static readonly object s_Locked = true;

    readonly CState m_DefaultChange = new();
    readonly Dictionary<object, FSMState> m_States = [];
    readonly List<CState> m_StateStack = [];
    readonly List<CState> m_DeadStates = [];
    readonly List<CState> m_NextStates = [];

    /// <summary>Of states that have left, to be filled in again: some machines change several times a second.</summary>
    readonly Stack<CState> m_SpareChanges = [];
    FSMState? m_TopState;
    object? m_ProceedingStateChanges;

    public FSM(object reference) : this(reference, reference?.ToString() ?? "") { }

    public FSM(object reference, string name)
    {
        reference.IsValid("FSM must have a non null reference identifier");
        Reference = reference!;
        Name = name;
    }

    public static event Action<FSMState>? OnEnterState;
    public static event Action<FSMState>? OnExitState;
    /// <summary>From the former top state, if any, to the new one.</summary>
    public static event Action<FSMState?, FSMState>? OnTopStateChanged;

    /// <summary>Told of an error in a state's <see cref="FSMState.Enter"/> or <see cref="FSMState.Exit"/>, which is logged as well.</summary>
    public static Action<Exception>? ExceptionThown { get; set; }

    public string Name { get; set; }
    public object Reference { get; set; }

    /// <summary>The state that owns this machine; none for a root machine.</summary>
    public FSMState? Parent { get; set; }

    public EMode StateChangeMode { get; set; } = EMode.OneFrameDelay;

    /// <summary>A sub-machine keeps running while its owning state is in the background.</summary>
    public bool ExecuteBackgroundUpdates { get; set; }

    /// <summary>Such a sub-machine also changes its states there.</summary>
    public bool ProcessBackgroundStateChanges { get; set; } = true;

    /// <summary>Brackets every call into a state with <see cref="BeginProfilerSample"/> and <see cref="EndProfilerSample"/>.</summary>
    public bool ProfileStatesAtUpdates { get; set; }

    public IReadOnlyDictionary<object, FSMState> States => m_States;

    /// <summary>Running states, the top first.</summary>
    public IReadOnlyList<CState> StateStack => m_StateStack;
    public int StateStackCount => m_StateStack.Count;
    public FSMState? TopState => GetStackState();
    public object? TopStateReference => TopState?.Reference;
    public int NextStatesCount => m_NextStates.Count;

    /// <summary>Nothing runs and nothing waits.</summary>
    public bool IsOver => m_StateStack.Count == 0 && m_NextStates.Count == 0;

    public FSMState? GetStackState(int depth = 0) => depth >= 0 && depth < m_StateStack.Count ? m_StateStack[depth].m_State : null;
    public FSMState? GetNextState(int depth = 0) => depth >= 0 && depth < m_NextStates.Count ? m_NextStates[depth].m_State : null;
    public List<FSMState> GetStates() => [.. m_StateStack.Select(s => s.m_State!)];
    public FSMState? GetState(object? reference) => reference != null ? m_States.GetValueOrDefault(reference) : null;
    public bool IsStateRegistered(object? reference) => reference != null && m_States.ContainsKey(reference);

    public bool IsStateRunning(object? reference) => Holds(m_StateStack, reference, nameof(IsStateRunning));
    public bool IsNextState(object? reference) => Holds(m_NextStates, reference, nameof(IsNextState));

    /// <summary>Asks all states to leave at the next update.</summary>
    protected void EndStates()
    {
        foreach (var state in m_States.Values) state.EndState();
    }

    /// <summary>Makes a state known and initialises it. A reference has one state, a state one machine.</summary>
    public void RegisterState(FSMState state)
    {
        string? fault =
            state == null ? "State is null, this is prohibited! - " :
            state.Reference == null ? "State reference is null, this is prohibited! - " :
            m_States.ContainsKey(state.Reference) ? "State is already referenced, this is prohibited! - " :
            state.Fsm != null ? "State is referenced on several FSM, this is prohibited! - " : null;
        if (fault != null)
        {
            TQLog.Error(fault + state);
            return;
        }
        state!.Fsm = this;
        Call(state, nameof(Initialize), static s => s.Initialize());
        m_States.Add(state.Reference!, state);
    }

    /// <summary>Lets go of a request's state; it is not shut down.</summary>
    public void UnregisterState(CState change)
    {
        if (change.m_State is not { } state) return;
        state.Fsm = null;
        if (GetState(state.Reference) == state) m_States.Remove(state.Reference);
    }

    public override void Shutdown()
    {
        base.Shutdown();
        ClearStates(shutdown: true);
        Parent = null;
    }

    public override void Update()
    {
        base.Update();
        if (Parent == null || Parent.IsTopStateInHierarchy || ExecuteBackgroundUpdates && ProcessBackgroundStateChanges)
            ProcessStateChanges(askForExit: true, askCanMoveTo: true, forced: false);
        Each(nameof(Update), static s => s.Update());
    }

    public override void FixedUpdate()
    {
        base.FixedUpdate();
        Each(nameof(FixedUpdate), static s => s.FixedUpdate());
    }

    public override void LateUpdate()
    {
        base.LateUpdate();
        Each(nameof(LateUpdate), static s => s.LateUpdate());
    }

    public override void DrawGui()
    {
        base.DrawGui();
        Each(nameof(DrawGui), static s => s.DrawGui(), activeOnly: false);
    }

    public override void DrawGizmos()
    {
        base.DrawGizmos();
        Each(nameof(DrawGizmos), static s => s.DrawGizmos(), activeOnly: false);
    }

    public virtual void BeginProfilerSample(string label) { }
    public virtual void EndProfilerSample() { }

    /// <summary>After a state's appearance: tells the state just covered, and those of its sub-machines.</summary>
    public void FrontToBackPostFadeIn() => GetStackState(1)?.RunFrontToBackPostFadeIn();

    /// <summary>Before the top state closes: tells the state that will come back, and those of its sub-machines.</summary>
    public void BackToFrontPreFadeOut() => GetStackState(1)?.RunBackToFrontPreFadeOut();

    public void LogStack()
    {
        if (!TQLog.CanLog(c_TagDump)) return;
        var text = new StringBuilder();
        foreach (var (list, place) in (ReadOnlySpan<(List<CState>, string)>)[(m_StateStack, "Stack"), (m_NextStates, "Next"), (m_DeadStates, "Dead")])
            for (int i = 0; i < list.Count; i++) text.Append($"{list[i].m_State?.Reference} at {i} - in {place}\n");
        TQLog.Log(c_TagDump, text.Append($"FSM: {Reference} - Name: {Name} \n").ToString());
    }

    public void LogStateTable()
    {
        if (!TQLog.CanLog(c_TagDump)) return;
        var text = new StringBuilder($"{m_States.Count} states\n");
        foreach (var (reference, state) in m_States) text.Append($"{reference}:\t\t{state}\n");
        TQLog.Log(c_TagDump, text.ToString());
    }

    /// <summary>This machine and all that runs in it, one a line.</summary>
    public string FormatSubStatesList(int indentLevel = 0)
    {
        var text = new StringBuilder(Reference != null ? Reference.ToString()!.IndentLine(indentLevel + 1) : "");
        foreach (var entry in m_StateStack) text.Append(entry.m_State!.FormatSubStatesList(indentLevel + 2));
        return text.ToString();
    }

    void Each(string operation, Action<FSMState> call, bool activeOnly = true)
    {
        for (int i = 0; i < m_StateStack.Count; i++)
            if (m_StateStack[i].m_State is { } state && (state.Active || !activeOnly)) Call(state, operation, call);
    }

    void Call(FSMState state, string operation, Action<FSMState> call)
    {
        if (!ProfileStatesAtUpdates)
        {
            call(state);
            return;
        }
        BeginProfilerSample($"{state.GetTypeName()}.{operation}");
        try { call(state); }
        finally { EndProfilerSample(); }
    }

    static bool Holds(List<CState> list, object? reference, string operation)
    {
        if (reference == null)
        {
            TQLog.Error($"FSMState.{operation}() failed - reference is null");
            return false;
        }
        foreach (var entry in list)
            if (reference.Equals(entry.m_State?.Reference)) return true;
        return false;
    }
}
