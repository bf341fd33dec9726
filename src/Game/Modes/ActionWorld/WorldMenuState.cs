/*
 * Gives a menu its life cycle: Enter loads the prefab before the base enters and then calls
 * Appear, while Exit lets the base leave first and unloads the prefab last. Each update in front
 * also runs HearYes.
 */
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;

namespace PawBrawl.Modes.ActionWorld;

/// <summary>Base of the menus of the exploration world.</summary>
public abstract class WorldMenuState : MenuState
{
    /// <summary>
    /// The folder is relative to "Menu/", so "Map" gives the path "Menu/Map".
    /// </summary>
    protected WorldMenuState(EAppState reference, string folder) : base(reference) => (m_PrefabPath, m_LogUnregisteredObjects) = ("Menu/" + folder, false);

    public override void Enter()
    {
        LoadPrefab(EBundle.UI);
        base.Enter();
        Appear();
    }

    public override void Exit()
    {
        base.Exit();
        RemoveStateRenderers();
        UnloadPrefab();
    }

    /// <summary>Out of the black.</summary>
    protected virtual void Appear() => LockedBlackFadeOut(useDelayFromUnlockInputs: true);

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        HearYes();
    }

    /// <summary>The settings, above this menu.</summary>
    protected void OnSettingsButton() => Fsm!.SetState(EAppState.Settings, FSM.EQueue.Push, FSM.EStack.Push);
}
