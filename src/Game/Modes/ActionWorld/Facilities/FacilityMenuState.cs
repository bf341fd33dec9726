using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Services.Input;

namespace PawBrawl.Modes.ActionWorld.Facilities;

/// <summary>Base of the menus in which the player deals with somebody out in the world.</summary>
public abstract class FacilityMenuState : MenuState
{
    protected FacilityMenuState(EAppState reference, string folder) : base(reference) => (m_PrefabPath, m_LogUnregisteredObjects) = ("Menu/" + folder, false);

    public override void Enter()
    {
        LoadPrefab(EBundle.UI);
        base.Enter();
        LockedBlackFadeOut(useDelayFromUnlockInputs: true);
    }

    public override void Exit()
    {
        base.Exit();
        RemoveStateRenderers();
        UnloadPrefab();
    }

    /// <summary>Without a selected control, Return and the pad's A take what is offered.</summary>
    public override void FrontUpdate()
    {
        base.FrontUpdate();
        if (IsUnsafeUIEvent || UserInterface.Current is not { Focus.IsVisible: false }) return;
        if (GamepadController.GetButtonDown(EGamepadButton.A) || GamepadController.GetButtonDown(EKey.Return)) SimulateButtonPressC("ValidButton");
    }
}
