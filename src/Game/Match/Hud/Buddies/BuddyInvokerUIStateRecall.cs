using PawBrawl.Match.Hud.Buttons;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Hud.Buddies;

/// <summary>The buddy is out. Held long enough, the button calls it back.</summary>
public sealed class BuddyInvokerUIStateRecall(BuddyInvokerUI button) : BuddyInvokerUIState(EBuddyInvokerUIState.Recall, button)
{
    float m_RecallTimeProgress;
    bool m_IsHeld;

    public override void Enter()
    {
        base.Enter();
        m_BuddyInvokerUI.SetVisual(EBuddyInvokerUIState.Recall);
        BuddyInvokerManager.Instance.Live()?.FocusButton(m_BuddyInvokerUI);
        m_BuddyInvokerUI.ShowHealth();
        m_IsHeld = false;
    }

    public override void OnClickEnter()
    {
        if (IsKnockedOut) return;
        (m_RecallTimeProgress, m_IsHeld) = (0, true);
        m_BuddyInvokerUI.PlayRecallBump();
    }

    public override void UpdateHolding(AimPointer pointer)
    {
        if (!m_IsHeld) return;
        if (IsKnockedOut)
        {
            OnClickEnd();
            return;
        }
        m_RecallTimeProgress += World.Clock.Delta;
        float needed = m_BuddyInvokerUI.BuddyData?.BuddyStats?.RecallOrderDuration ?? 0, part = needed > 0 ? m_RecallTimeProgress / needed : 1;
        if (part >= 1) ConfirmRecall();
        else m_BuddyInvokerUI.SetRecallCircleSize(1 - part);
    }

    public override void OnClickEnd()
    {
        (m_RecallTimeProgress, m_IsHeld) = (0, false);
        m_BuddyInvokerUI.SetVisual(EBuddyInvokerUIState.Recall);
    }

    public override void OnCancel() => OnClickEnd();

    void ConfirmRecall()
    {
        (m_RecallTimeProgress, m_IsHeld) = (0, false);
        BuddyInvokerManager.Instance.Live()?.UnfocusButtons(null, null);
        m_BuddyInvokerUI.FireInput(EBuddyInvokerInput.Recall, default(System.Numerics.Vector3));
        if (BuddyInvokerUI.PredictViewChange) m_BuddyInvokerUI.PredictInactive();
    }
}
