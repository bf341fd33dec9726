namespace PawBrawl.Framework.Machines;

/// <summary>A machine whose owner switches states by reference.</summary>
public class DynamicFSM(object reference) : FSM(reference)
{
    /// <summary>The state last asked for.</summary>
    public object? CurrentStateRef { get; private set; }

    /// <summary>Requests a state, also one that runs already.</summary>
    public void SetState(object reference)
    {
        CurrentStateRef = reference;
        base.SetState(reference);
    }

    /// <summary>
    /// Ends every state, so that the new one enters alone at the next update; what was asked for before and still waits is
    /// dropped. Nothing happens when it is on top already and stays there.
    /// </summary>
    public void ChangeState(object reference)
    {
        if (NextStatesCount == 0 && TopState is { } top && reference.Equals(top.Reference) && !top.IsOver()) return;
        EndStates();
        ClearNextStates();
        SetState(reference);
    }
}
