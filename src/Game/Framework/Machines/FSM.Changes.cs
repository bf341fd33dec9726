/*
 * Carries out the requests waiting in m_NextStates, at most one per pass. A pass asks running
 * states to leave, takes out those that are over, moves the oldest request onto m_StateStack if it
 * may enter, and renumbers the stack. Leaving states go through m_DeadStates first, so the notices
 * about them reach only the states that stay. ClearStates bypasses this sequence and sends no such
 * notices.
 */
namespace PawBrawl.Framework.Machines;

public partial class FSM
{
    /// <summary>Looks at the oldest request now, without waiting for the next frame.</summary>
    public void ProceedStateChanges(bool considerAskForExit, bool considerCanMoveTo) =>
        ProcessStateChanges(considerAskForExit, considerCanMoveTo, forced: true);

    /// <summary>
    /// With forced set, the frame delay and GetReady() are skipped, but CanMoveTo() still counts if
    /// askCanMoveTo is set.
    /// </summary>
    void ProcessStateChanges(bool askForExit, bool askCanMoveTo, bool forced)
    {
        // In Immediate mode a callback that requests a state lands here again. Its request is
        // already queued, so returning only postpones it.
        if (m_ProceedingStateChanges != null)
        {
            TQLog.LBError("Error", "You're trying to change the state at a forbidden time (AskForExit(), IsOver() or Exit() for instance). The new state should be processed on next Update. ", m_ProceedingStateChanges);
            return;
        }
        var head = m_NextStates.Count > 0 ? m_NextStates[0] : null;
        // The lock needs some non-null value; s_Locked serves when nothing waits and nothing runs.
        m_ProceedingStateChanges = head?.m_State?.Reference ?? TopStateReference ?? s_Locked;
        try
        {
            if (askForExit && head != null) AskForExit(head);
            // Comes after the asking, so a state that calls EndState() inside AskForExit() leaves
            // in this same pass.
            RemoveDeadStates();
            if (MayMoveIn(head, askCanMoveTo, forced)) MoveIn(head);
            ResetStackIndices();
        }
        finally { m_ProceedingStateChanges = null; }
    }

    void AskForExit(CState head)
    {
        if (head.Stack == EStack.Push) return;
        for (int i = 0; i < m_StateStack.Count; i++)
        {
            m_StateStack[i].m_State?.AskForExit(head.m_State!);
            if (head.Stack == EStack.Replace) return;
        }
    }

    bool MayMoveIn(CState? head, bool askCanMoveTo, bool forced)
    {
        if (m_StateStack.Count == 0) return true;
        // A request made in frame 10 is held back during frame 10 and considered from frame 11 on.
        if (!forced && StateChangeMode == EMode.OneFrameDelay && head?.FrameCount == World.Clock.Frame) return false;
        if (!forced && head?.m_State?.GetReady() == false) return false;
        if (head?.Stack == EStack.Push || !askCanMoveTo) return true;
        bool all = true;
        // The &= does not short-circuit, so later states are asked even after one has refused.
        for (int i = 0; i < m_StateStack.Count; i++) all &= m_StateStack[i].m_State?.CanMoveTo(head?.m_State) ?? true;
        return all;
    }

    void MoveIn(CState? head)
    {
        if (head == null) return;
        // Dequeued before the checks, so a refused request is dropped instead of blocking those
        // behind it.
        m_NextStates.Remove(head);
        if (m_StateStack.Contains(head))
        {
            TQLog.Error($"The State Stack already contains the next state: {head.m_State!.Name}");
            return;
        }
        PushStateToStack(head);
        // If the new state ends itself in Enter(), the one it covered still gets FrontToBack()
        // here, then BackToFront() when the pass renumbers after the removal.
        ResetStackIndices();
        RemoveDeadStates();
    }

    void PushStateToStack(CState next)
    {
        var state = next.m_State!;
        if (state.Active)
        {
            TQLog.Error($"AdvancedFSM.PushStateToStack failed ({Reference}) - {state.Reference} is already active in stack({state.StackIndex})!");
            LogStack();
            return;
        }
        RemoveDeadStates();
        for (int i = 0; i < m_StateStack.Count; i++) m_StateStack[i].m_State?.OnStateWillEnter(state);
        m_StateStack.Insert(next.PushOnTop ? 0 : m_StateStack.Count, next);

        // Must precede Enter(), because it resets the over flag and would otherwise undo an
        // EndState() called there.
        state.BeginRun();
        try { Call(state, nameof(FSMState.Enter), static s => s.Enter()); }
        catch (Exception e) { ReportCrash(state, nameof(FSMState.Enter), e); }
        World.Loop.EndPart(state.GetType().Name);

        for (int i = 0; i < m_StateStack.Count; i++) m_StateStack[i].m_State?.OnStateHasEntered(state);
        OnEnterState?.Invoke(state);
    }

    void RemoveDeadStates()
    {
        for (int i = 0; i < m_StateStack.Count;)
        {
            var entry = m_StateStack[i];
            if (entry.m_State is { } state && !state.IsDead && !state.IsOver()) { i++; continue; }
            m_DeadStates.Add(entry);
            m_StateStack.Remove(entry);
        }
        while (m_DeadStates.Count > 0)
        {
            // Removed before it exits, so that an exception in between cannot make it exit again.
            var entry = m_DeadStates[0];
            m_DeadStates.RemoveAt(0);
            if (entry.m_State is not { } state) continue;
            try { for (int i = 0; i < m_StateStack.Count; i++) m_StateStack[i].m_State?.OnStateWillExit(state); }
            finally { ExitState(entry); }
            for (int i = 0; i < m_StateStack.Count; i++) m_StateStack[i].m_State?.OnStateHasExited(state);
            OnExitState?.Invoke(state);
            // SetState() refills this entry for a later request, so a CState must not be kept
            // after its state has left.
            entry.m_State = null;
            m_SpareChanges.Push(entry);
        }
    }

    void ExitState(CState entry)
    {
        var state = entry.m_State!;
        try { Call(state, nameof(FSMState.Exit), static s => s.Exit()); }
        catch (Exception e) { ReportCrash(state, nameof(FSMState.Exit), e); }
        finally
        {
            state.EndRun();
            if (entry.Exit == EExit.Unregister) UnregisterState(entry);
        }
    }

    static void ReportCrash(FSMState state, string operation, Exception e)
    {
        TQLog.Error($"{state.Reference} has crashed on {operation}()\n{e.Message}\n{e.StackTrace}");
        // After a crash in Enter() the next sweep removes the state, which still runs its Exit().
        // BeginRun() clears the flag.
        state.IsDead = true;
        ExceptionThown?.Invoke(e);
    }

    void ResetStackIndices()
    {
        for (int i = 0; i < m_StateStack.Count; i++) m_StateStack[i].m_State?.SetStackIndex(i);
        // An emptied stack keeps the old m_TopState: if A leaves and B enters later, A is reported
        // as the former top, and if A returns, nothing is reported.
        if (TopState is not { } top || top == m_TopState) return;
        var former = m_TopState;
        m_TopState = top;
        Parent?.OnSubStateChanged(top);
        for (int i = 0; i < m_StateStack.Count; i++) m_StateStack[i].m_State?.OnTopStateChanged(top);
        OnTopStateChanged?.Invoke(former, top);
    }

    /// <summary>Ends all running states at once and forgets what was requested.</summary>
    public void ExitStates() => ClearStates(shutdown: false);

    void ClearStates(bool shutdown)
    {
        for (int i = 0; i < m_StateStack.Count; i++)
        {
            if (m_StateStack[i].m_State == null) continue;
            ExitState(m_StateStack[i]);
            m_StateStack[i].m_State = null;
        }
        m_StateStack.Clear();
        m_NextStates.Clear();
        m_DeadStates.Clear();
        if (!shutdown) return;
        // Iterates over a copy, so that a Shutdown() which changes m_States cannot break the loop.
        foreach (var state in m_States.Values.ToArray()) Call(state, nameof(Shutdown), static s => s.Shutdown());
        m_States.Clear();
    }
}
