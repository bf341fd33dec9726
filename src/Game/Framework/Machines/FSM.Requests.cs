namespace PawBrawl.Framework.Machines;

public partial class FSM
{
    /// <summary>When requested changes are looked at: inside the request, or in an update of a later frame.</summary>
    public enum EMode { Immediate = 0, OneFrameDelay = 1 }

    /// <summary>Whether a request drops those that still wait.</summary>
    public enum EQueue { Clear = 0, Push = 1 }

    /// <summary>Which running states a request asks to leave: all, the top one, or none.</summary>
    public enum EStack { Clear = 0, Replace = 1, Push = 2 }

    /// <summary>Whether a state is forgotten once it has left.</summary>
    public enum EExit { DoNothing = 0, Unregister = 1 }

    /// <summary>Ready-made defaults: the new state alone, on top of the others, or in place of the top one.</summary>
    public enum ELogical { Simple = 0, Pool = 1, Sequential = 2 }

    public enum ERemoving { First = 0, Last = 1, All = 2 }

    /// <summary>A requested change, and later the running state's place in the stack.</summary>
    public sealed class CState : TQObject
    {
        internal FSMState? m_State;

        public FSMState? State => m_State;
        public EQueue Queue = EQueue.Push;
        public EStack Stack = EStack.Clear;
        public EExit Exit = EExit.DoNothing;
        public bool PushOnTop = true;
        /// <summary>The frame of the request; -1 when it need not wait for the next.</summary>
        public int FrameCount = -1;
    }

    /// <summary>Requests a registered state. What is left out comes from the machine's defaults.</summary>
    /// <param name="pushOnTop">False puts it below all running states.</param>
    public void SetState(object reference, EQueue? queue = null, EStack? stack = null, EExit? exit = null, bool pushOnTop = true)
    {
        TQLog.Log(c_StateTag, $"Set State {reference}");
        if (reference == null || !m_States.TryGetValue(reference, out var state))
        {
            TQLog.Error($"AdvancedFSM.SetState() failed - unknown state: {reference}");
            return;
        }
        var next = m_SpareChanges.TryPop(out var spare) ? spare : new CState();
        (next.m_State, next.PushOnTop, next.FrameCount) = (state, pushOnTop, World.Clock.Frame);
        (next.Queue, next.Stack, next.Exit) = (queue ?? m_DefaultChange.Queue, stack ?? m_DefaultChange.Stack, exit ?? m_DefaultChange.Exit);
        AddNextState(next);
    }

    public void SetState(object reference, EQueue queue, EStack stack, bool pushOnTop) => SetState(reference, queue, stack, null, pushOnTop);
    public void SetState(object reference, EQueue queue, bool pushOnTop) => SetState(reference, queue, null, null, pushOnTop);
    public void SetState(object reference, EStack stack, bool pushOnTop = true) => SetState(reference, null, stack, null, pushOnTop);
    public void SetState(object reference, EExit exit, bool pushOnTop = true) => SetState(reference, null, null, exit, pushOnTop);
    public void SetState(object reference, bool pushOnTop) => SetState(reference, null, null, null, pushOnTop);

    /// <summary>Runs a state once that is not registered.</summary>
    public void SetVolatileState(FSMState state, EQueue queue = EQueue.Push, EStack stack = EStack.Push, bool pushOnTop = true)
    {
        if (!state.IsValid("AdvancedFSM.SetState(newState)")) return;
        state.Fsm = this;
        Call(state, nameof(Initialize), static s => s.Initialize());
        AddNextState(new CState { m_State = state, Queue = queue, Stack = stack, Exit = EExit.Unregister, PushOnTop = pushOnTop });
    }

    public void ForceEndTopStateAndSetState(object reference)
    {
        if (reference == null)
        {
            TQLog.Error("FSM.ForceEndTopStateAndSetState() failed - Given reference is null");
            return;
        }
        TopState?.EndState();
        SetState(reference);
    }

    public void SetDefaultOption(EQueue queue) => m_DefaultChange.Queue = queue;
    public void SetDefaultOption(EStack stack) => m_DefaultChange.Stack = stack;
    public void SetDefaultOption(EExit exit) => m_DefaultChange.Exit = exit;

    public void SetDefaultLogical(ELogical logical)
    {
        if (!Enum.IsDefined(logical)) return;
        m_DefaultChange.Queue = EQueue.Push;
        m_DefaultChange.Exit = EExit.DoNothing;
        m_DefaultChange.Stack = logical switch
        {
            ELogical.Simple => EStack.Clear,
            ELogical.Pool => EStack.Push,
            _ => EStack.Replace,
        };
    }

    /// <summary>Withdraws requests that still wait.</summary>
    public void RemoveState(object reference, ERemoving behaviour = ERemoving.All)
    {
        bool Matches(CState next) => reference.Equals(next.m_State?.Reference);
        if (behaviour == ERemoving.All) m_NextStates.RemoveAll(Matches);
        else if (behaviour is ERemoving.First or ERemoving.Last)
        {
            int at = behaviour == ERemoving.First ? m_NextStates.FindIndex(Matches) : m_NextStates.FindLastIndex(Matches);
            if (at >= 0) m_NextStates.RemoveAt(at);
        }
        else TQLog.Error($"{behaviour} is not implemented yet");
    }

    public void ClearNextStates() => m_NextStates.Clear();

    void AddNextState(CState next)
    {
        if (next.Queue == EQueue.Clear) m_NextStates.Clear();
        m_NextStates.Add(next);
        if (TQLog.CanLog(c_Tag))
            TQLog.LB(c_Tag, "AddNextState - next: ", next.m_State!.Reference, "next.Queue: ", next.Queue, "next.Stack: ", next.Stack, "m_NextStates.count: ", m_NextStates.Count);
        if (StateChangeMode == EMode.Immediate) ProcessStateChanges(askForExit: true, askCanMoveTo: true, forced: false);
    }
}
