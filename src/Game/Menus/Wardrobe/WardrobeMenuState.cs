using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Motion;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>Base of the screens on which something stands on the lobby's hill. They bring their own bar, which leaves the view free.</summary>
public abstract class WardrobeMenuState : BaseMainLobbyMenuState
{
    const string c_AfterFading = "AfterFading";

    protected WardrobeMenuState(EPBAppState reference) : base(reference) => m_HasBackButton = m_HasSettings = m_HasHomeButton = false;

    /// <summary>Below the screen that opened it, a place where the machine comes back to.</summary>
    protected static T? OpenAbove<T>(FSM fsm, EPBAppState reference, Action? onExitState) where T : GenericAppState => Open<T>(fsm, reference, onExitState, FSM.EStack.Push);

    protected override void OnEnterAnimationHasEnded()
    {
        base.OnEnterAnimationHasEnded();
        AnimActivator.PlayAnimations(m_GuiPrefab, c_AfterFading);
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name != "BackButton") return false;
        GoToPreviousState();
        return true;
    }
}
