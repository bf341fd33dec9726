using PawBrawl.App.Flow;
using PawBrawl.Menus.Shop;

namespace PawBrawl.Tutorials.Layer;

/// <summary>Waits until a shop, or one of its questions, has opened.</summary>
/// <param name="timeToWait">Seconds from then on.</param>
public sealed class FTUEUIWaitMenuLoaded(EPBAppState targetMenu, float timeToWait) : FTUEUIAction
{
    BaseShopMenuState? m_TargetState;
    Routine? m_Delay;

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
    }

    void TargetStateIsLoaded()
    {
        Drop();
        m_Delay = CoroutineManager.Delay(timeToWait, Disable);
    }
}
