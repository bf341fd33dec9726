using System.Text;

namespace PawBrawl.Framework.Machines;

/// <summary>
/// A state of an <see cref="FSM"/>. Its updates come as front or background updates, as it and every state that owns a
/// machine above it stand on top or not. It owns sub-machines, which run through it.
/// </summary>
public abstract partial class FSMState : TQObject
{
    public const string c_Tag = "FSMState";

    readonly Dictionary<object, FSM> m_SubFsm = [];
    readonly List<FSM> m_SubFsmList = [];
    bool m_IsOver = true;

    protected FSMState(object reference)
    {
        reference.IsValid("FSMState must have a non null reference identifier");
        Reference = reference!;
    }

    /// <summary>The key in the machine, usually an enumeration value.</summary>
    public object Reference { get; set; }

    /// <summary>The machine this state is registered or runs in.</summary>
    public FSM? Fsm { get; internal set; }

    public IReadOnlyDictionary<object, FSM> SubFsms => m_SubFsm;
    /// <summary>Sub-machines in the order in which they were pushed.</summary>
    public IReadOnlyList<FSM> SubFsmsList => m_SubFsmList;

    /// <summary>0 on top, -1 when not running.</summary>
    public int StackIndex { get; private set; } = -1;
    public bool IsTopStateSelf => StackIndex == 0;
    public bool IsTopStateInHierarchy => StackIndex == 0 && (Fsm?.Parent == null || Fsm.Parent.IsTopStateInHierarchy);

    /// <summary>Entered and not yet exited.</summary>
    public bool Active { get; private set; }

    /// <summary>The machine asked this state to leave; it does so by <see cref="EndState"/>.</summary>
    public bool NeedToExit { get; private set; }

    /// <summary>Seconds of game time since the state was entered.</summary>
    public float StateTime { get; private set; }

    internal string Name { get; set; } = "";
    internal bool IsDead { get; set; }

    /// <summary>The state's interface, where its find operations look.</summary>
    protected SceneObject? m_GuiPrefab;

    /// <summary>Declares the state over; it leaves at the machine's next update.</summary>
    public void EndState() => m_IsOver = true;

    /// <summary>Asked in each frame before the state is entered, unless that must be at once: false while it still makes what it needs.</summary>
    public virtual bool GetReady() => true;

    public override void Initialize()
    {
        base.Initialize();
        Reference.IsValid("FSMState.Reference");
        Name = $"{GetFullTypeName()} - {Reference?.GetType().FullName}.{Reference}";
    }

    public override void Shutdown()
    {
        ClearSubFsms(true);
        Fsm = null;
        base.Shutdown();
        TQLog.Log(c_Tag, $"Shutdown: {Name}");
    }

    public override void Reset()
    {
        base.Reset();
        TQLog.Log(c_Tag, $"Reset: {Name}");
    }

    public override void Update()
    {
        base.Update();
        bool front = IsTopStateInHierarchy;
        StateTime += World.Clock.Delta;
        if (front) FrontUpdate(); else BackgroundUpdate();
        for (int i = 0; i < m_SubFsmList.Count; i++)
            if (Runs(m_SubFsmList[i], front)) m_SubFsmList[i].Update();
    }

    public override void FixedUpdate()
    {
        base.FixedUpdate();
        bool front = IsTopStateInHierarchy;
        if (front) FrontFixedUpdate(); else BackgroundFixedUpdate();
        for (int i = 0; i < m_SubFsmList.Count; i++)
            if (Runs(m_SubFsmList[i], front)) m_SubFsmList[i].FixedUpdate();
    }

    public override void LateUpdate()
    {
        base.LateUpdate();
        bool front = IsTopStateInHierarchy;
        if (front) FrontLateUpdate(); else BackgroundLateUpdate();
        for (int i = 0; i < m_SubFsmList.Count; i++)
            if (Runs(m_SubFsmList[i], front)) m_SubFsmList[i].LateUpdate();
    }

    public override void DrawGui()
    {
        base.DrawGui();
        for (int i = 0; i < m_SubFsmList.Count; i++) m_SubFsmList[i].DrawGui();
    }

    public override void DrawGizmos()
    {
        base.DrawGizmos();
        for (int i = 0; i < m_SubFsmList.Count; i++) m_SubFsmList[i].DrawGizmos();
    }

    /// <summary>Inside the change that brings the state in; its place in the stack is set afterwards.</summary>
    public virtual void Enter()
    {
        TQLog.Log(c_Tag, $"Enter: {Name}");
        LoadDataFromExchangeTable();
    }

    public virtual void Exit()
    {
        TQLog.Log(c_Tag, $"Exit: {Name}");
        UnloadDataFromExchangeTable();
    }

    /// <summary>On every running state, before another one is entered.</summary>
    public virtual void OnStateWillEnter(FSMState entering) { }
    /// <summary>On every running state and the new one.</summary>
    public virtual void OnStateHasEntered(FSMState entering) { }
    /// <summary>On every state that stays.</summary>
    public virtual void OnStateWillExit(FSMState exiting) { }
    /// <summary>On every state that stays.</summary>
    public virtual void OnStateHasExited(FSMState exiting) { }

    /// <summary>A request wants this state to leave. Comes at every update until the next state has moved in.</summary>
    public virtual void AskForExit(FSMState nextState)
    {
        if (TQLog.CanLog(c_Tag)) TQLog.LBS(c_Tag, "AskForExit: ", Name, "\nnextState: ", nextState.Name);
        NeedToExit = true;
    }

    /// <summary>Whether a requested state may move in above this one. Without a request it is asked about none.</summary>
    public virtual bool CanMoveTo(FSMState? nextState) => nextState != null;

    public virtual bool IsOver() => m_IsOver;

    public virtual void FrontUpdate() { }
    public virtual void FrontFixedUpdate() { }
    public virtual void FrontLateUpdate() { }
    public virtual void BackgroundUpdate() { }
    public virtual void BackgroundFixedUpdate() { }
    public virtual void BackgroundLateUpdate() { }

    /// <summary>Another state was put on top.</summary>
    public virtual void FrontToBack() => TQLog.Log(c_Tag, $"FrontToBack: {Name}");
    /// <summary>The state on top has finished appearing.</summary>
    public virtual void FrontToBackPostFadeIn() => TQLog.Log(c_Tag, $"FrontToBackPostFadeIn: {Name}");
    /// <summary>The state above has left.</summary>
    public virtual void BackToFront() => TQLog.Log(c_Tag, $"BackToFront: {Name}");
    /// <summary>The state above is about to close.</summary>
    public virtual void BackToFrontPreFadeOut() => TQLog.Log(c_Tag, $"BackToFrontPreFadeOut: {Name}");

    public virtual void OnTopStateChanged(FSMState topState)
    {
        if (TQLog.CanLog(c_Tag)) TQLog.LBS(c_Tag, "OnTopStateChanged: ", Name, "\ntopState: ", topState.Name);
    }

    /// <summary>The top of one of this state's machines changed, or of one deeper down.</summary>
    public virtual void OnSubStateChanged(FSMState topState) => Fsm?.Parent?.OnSubStateChanged(topState);

    public virtual void LoadDataFromExchangeTable() { }
    public virtual void UnloadDataFromExchangeTable() { }

    /// <summary>Takes a machine in, which then runs through this state. No two may have the same reference.</summary>
    public void PushSubFsm(FSM fsm, bool initialize = true)
    {
        if (!fsm.IsValid("AdvancedFSMState.PushSubFsm() - fsm")) return;
        m_SubFsm.Add(fsm.Reference, fsm);
        fsm.Parent = this;
        if (initialize) fsm.Initialize();
        m_SubFsmList.Add(fsm);
    }

    public FSM? RemoveSubFsm(object identifier, bool shutdown = true)
    {
        if (!identifier.IsValid("FSMState.RemoveSubFsm.identifier") || !m_SubFsm.TryGetValue(identifier, out var fsm)) return null;
        if (shutdown) fsm.Shutdown();
        m_SubFsm.Remove(identifier);
        m_SubFsmList.Remove(fsm);
        return fsm;
    }

    public void ClearSubFsms(bool shutdown)
    {
        if (shutdown)
            for (int i = 0; i < m_SubFsmList.Count; i++) m_SubFsmList[i].Shutdown();
        m_SubFsm.Clear();
        m_SubFsmList.Clear();
        TQLog.Log(c_Tag, $"ClearSubFsms: {Name}");
    }

    /// <summary>The object of that name in the state's interface, or below another root. A miss is logged.</summary>
    public bool FindGameObject(out SceneObject obj, string objectName, bool? setActive = null, SceneObject? root = null, bool logError = true) =>
        Finder.FindGameObject(out obj, root != null ? root : m_GuiPrefab, objectName, setActive, logError);

    public bool FindComponent<T>(out T comp, string objectName, bool? setActive = null, SceneObject? root = null, bool logError = true) where T : class =>
        Finder.FindComponent(out comp, root != null ? root : m_GuiPrefab, objectName, setActive, considerRoot: false, logError);

    public string FormatSubStatesList(int indentLevel = 0)
    {
        var text = new StringBuilder(Reference != null ? Reference.ToString()!.IndentLine(indentLevel) : "");
        foreach (var fsm in m_SubFsmList) text.Append(fsm.FormatSubStatesList(indentLevel + 1));
        return text.ToString();
    }

    public override string ToString() => Name.Length > 0 ? Name : GetFullTypeName();

    internal void BeginRun()
    {
        IsDead = false;
        StateTime = 0;
        Active = true;
        m_IsOver = false;
    }

    internal void EndRun()
    {
        Active = false;
        NeedToExit = false;
        StackIndex = -1;
    }

    internal void SetStackIndex(int index)
    {
        int was = StackIndex;
        StackIndex = index;
        if (was == 0 && index > 0) RunFrontToBack();
        else if (was > 0 && index == 0) RunBackToFront();
    }

    internal void RunFrontToBackPostFadeIn()
    {
        FrontToBackPostFadeIn();
        for (int i = 0; i < m_SubFsmList.Count; i++) m_SubFsmList[i].FrontToBackPostFadeIn();
    }

    internal void RunBackToFrontPreFadeOut()
    {
        BackToFrontPreFadeOut();
        for (int i = 0; i < m_SubFsmList.Count; i++) m_SubFsmList[i].BackToFrontPreFadeOut();
    }

    void RunFrontToBack()
    {
        FrontToBack();
        for (int i = 0; i < m_SubFsmList.Count; i++) m_SubFsmList[i].TopState?.RunFrontToBack();
    }

    void RunBackToFront()
    {
        BackToFront();
        for (int i = 0; i < m_SubFsmList.Count; i++) m_SubFsmList[i].TopState?.RunBackToFront();
    }

    static bool Runs(FSM fsm, bool front) => fsm.TQActive && (front || fsm.ExecuteBackgroundUpdates);
}
