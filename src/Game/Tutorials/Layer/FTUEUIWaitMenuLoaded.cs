using PawBrawl.App.Flow;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Shop;

namespace PawBrawl.Tutorials.Layer;

/// <summary>Waits until a shop, or one of its questions, has opened.</summary>
/// <param name="timeToWait">Seconds from then on.</param>
public sealed class FTUEUIWaitMenuLoaded(EPBAppState targetMenu, float timeToWait) : FTUEUIAction
{
    BaseShopMenuState? m_TargetState;
    Routine? m_Delay;
    Control[] m_Off = [];

    public override void Execute()
    {
        if (GameAppState.ActiveSubFsm?.GetState(targetMenu) is not BaseShopMenuState menu)
        {
            Disable();
            return;
        }
        m_TargetState = menu;
        if (menu.Active) TargetStateIsLoaded();
        else menu.OnMenuReady += TargetStateIsLoaded;
    }

    public override void Drop()
    {
        if (m_TargetState != null) m_TargetState.OnMenuReady -= TargetStateIsLoaded;
        CoroutineManager.StopCoroutine(m_Delay);
        Switch(true);
    }

    void TargetStateIsLoaded()
    {
        Drop();
        // The player cannot close it before he was told what it is for.
        m_Off = [.. Manager.Live()?.CurrentShopSelectables.Where(static control => control && control.Interactable) ?? []];
        Switch(false);
        m_Delay = CoroutineManager.Delay(timeToWait, () =>
        {
            Switch(true);
            Disable();
        });
    }

    void Switch(bool on)
    {
        foreach (var control in m_Off)
            if (control) (control.Interactable, control.KeepsLook) = (on, !on);
    }
}
