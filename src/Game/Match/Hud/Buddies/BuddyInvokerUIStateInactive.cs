using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Hud.Buddies;

/// <summary>The buddy cannot be called now, such as while it walks home.</summary>
public sealed class BuddyInvokerUIStateInactive(BuddyInvokerUI button) : BuddyInvokerUIState(EBuddyInvokerUIState.Inactive, button)
{
    public override void Enter()
    {
        base.Enter();
        BuddyInvokerManager.Instance.Live()?.UnfocusButtons(null, m_BuddyInvokerUI);
        m_BuddyInvokerUI.SetVisual(EBuddyInvokerUIState.Inactive);
    }
}
