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

    /// <summary>Ends every state, so that the new one enters alone at the next update. Nothing happens when it is on top already.</summary>
    public void ChangeState(object reference)
    {
        if (!reference.Equals(TopStateReference)) RestartState(reference);
    }

    /// <summary>The same, also for a state that is on top and may be about to leave.</summary>
    public void RestartState(object reference)
    {
        EndStates();
        SetState(reference);
    }
}
