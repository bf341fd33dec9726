using PawBrawl.Engine.Interface;

namespace PawBrawl.Tutorials.Layer;

/// <summary>One small part of the tour. It is over when it calls <see cref="Disable"/>; the next one begins then.</summary>
public abstract class FTUEUIAction
{
    protected static PBFTUEUIManager? Manager => PBFTUEUIManager.Instance;

    /// <summary>Called for all actions of a list before the first of them begins.</summary>
    public virtual void ExecuteRestriction() { }
    public virtual void Execute() { }
    public virtual void Disable() => Manager.Live()?.InstructionEnded(this);

    /// <summary>The list ends before this action is done. Undoes what the action has changed.</summary>
    public virtual void Drop() { }

    /// <summary>Every frame while this is the present action.</summary>
    public virtual void Update() { }
    public virtual void ButtonClicked(Button button) { }
    public virtual void CardClicked(Toggle card) { }
}
