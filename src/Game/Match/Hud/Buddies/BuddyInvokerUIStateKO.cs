using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Hud.Buddies;

/// <summary>The buddy was knocked out a moment ago.</summary>
public sealed class BuddyInvokerUIStateKO(BuddyInvokerUI button) : BuddyInvokerUIState(EBuddyInvokerUIState.KO, button)
{
    public override void Enter()
    {
        base.Enter();
        m_BuddyInvokerUI.BuddyKilled = true;
        if (BuddyInvokerManager.Instance is { } manager) manager.UnfocusButtons(ShowKO, m_BuddyInvokerUI);
        else ShowKO();
    }

    /// <summary>The buttons may need longer to shrink than this lasts.</summary>
    void ShowKO()
    {
        if (Active) m_BuddyInvokerUI.SetVisual(EBuddyInvokerUIState.KO);
    }
}
