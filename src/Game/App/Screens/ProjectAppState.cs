using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.Services.Input;

namespace PawBrawl.App.Screens;

/// <summary>What all states of this game derive from.</summary>
public abstract class ProjectAppState(object reference) : GenericAppState(reference)
{
    const string c_InfoPopup = "PawBrawl/Common/InfoBluePopup";

    /// <summary>No state outlives its scene.</summary>
    public override void AskForExit(FSMState nextState)
    {
        base.AskForExit(nextState);
        if (EGameState.Unloading.Equals(nextState?.Reference)) EndState();
    }

    /// <summary>A touch on something in the world.</summary>
    public virtual void OnTouch(string colliderName, Uninput.EPhase phase) { }

    protected void PopUpError(string error) => Main.PopUpError(error);

    protected void PopUpInfo(string info) => Main.PopUpInfo(info, popupVariant: c_InfoPopup);
}
