using PawBrawl.Engine.Interface;
using PawBrawl.Match.Hud.Buttons;
using PawBrawl.Match.Hud.Devices;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Summoning;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Hud.Buddies;

/// <summary>The buddy can be called: at the avatar's feet by a tap, anywhere in reach by dragging. Back on the button takes it back.</summary>
public sealed class BuddyInvokerUIStateInvocation(BuddyInvokerUI button) : BuddyInvokerUIState(EBuddyInvokerUIState.Invocation, button)
{
    InvocationAim? m_Aim;
    bool m_InvocationIsRunning, m_DragBuddy, m_HasEnteredButton;
    double m_OrderedAt;

    public override void Enter()
    {
        base.Enter();
        m_BuddyInvokerUI.SetVisual(EBuddyInvokerUIState.Invocation);
        m_BuddyInvokerUI.OnEnterButton += OnEnterButton;
        m_BuddyInvokerUI.OnExitButton += OnExitButton;
    }

    public override void Exit()
    {
        base.Exit();
        m_BuddyInvokerUI.OnEnterButton -= OnEnterButton;
        m_BuddyInvokerUI.OnExitButton -= OnExitButton;
        StopInvocation();
    }

    /// <summary>The host did not let it come, perhaps as its master fell in that very moment: the button can be used again.</summary>
    public override void FireUpdate(float delta)
    {
        base.FireUpdate(delta);
        if (m_BuddyInvokerUI.IsFocus && World.Clock.RealTime >= m_OrderedAt + BuddyInvokerManager.c_Answer) BuddyInvokerManager.Instance.Live()?.UnfocusButtons(null, m_BuddyInvokerUI);
    }

    public override void OnClickEnter()
    {
        if (!IsKnockedOut) (m_InvocationIsRunning, m_DragBuddy, m_HasEnteredButton) = (true, false, false);
    }

    public override void UpdateHolding(AimPointer pointer)
    {
        if (m_HasEnteredButton) return;
        if (IsKnockedOut) StopInvocation();
        else if (m_InvocationIsRunning && VoduzNetworker.IsMainPlayerSet && !m_BuddyInvokerUI.IsFocus) PlaceGhost(pointer);
    }

    public override void OnClickExit()
    {
        if (!m_InvocationIsRunning) return;
        PawBrawlUI.Instance.Live()?.HideRightHand(m_BuddyInvokerUI.Unit, EButtonInput.Count);
        m_DragBuddy = true;
    }

    public override void OnClickEnd()
    {
        if (m_InvocationIsRunning && !m_HasEnteredButton) ConfirmInvocation();
        StopInvocation();
    }

    public override void OnCancel() => StopInvocation();

    void PlaceGhost(AimPointer pointer)
    {
        if (m_Aim == null)
        {
            m_Aim = new InvocationAim(m_BuddyInvokerUI.Unit);
            new SoundEvent(EFmodEvent.PawBrawl_Player_AimSummon).Play();
        }
        var place = m_DragBuddy ? ActionButtonHelper.GetAimedPosition(m_BuddyInvokerUI.Get<Area>()!, pointer, BuddyInvoker.InvocationDistanceMax) : VoduzNetworker.MainPlayer.Object.Position;
        // With a key the ghost keeps to places where it may stand, as it is often released before one sees a red one.
        if (pointer.IsKey) m_Aim.MoveTowards(place);
        else m_Aim.MoveTo(place);
    }

    void OnExitButton()
    {
        if (!m_InvocationIsRunning) return;
        m_BuddyInvokerUI.SetActiveCancelIcon(true);
        m_HasEnteredButton = false;
        m_Aim?.Show(true);
    }

    void OnEnterButton()
    {
        if (!m_InvocationIsRunning) return;
        m_HasEnteredButton = true;
        m_Aim?.Show(false);
    }

    void ConfirmInvocation()
    {
        if (m_Aim is not { IsValid: true } aim) return;
        BuddyInvokerManager.Instance.Live()?.FocusButton(m_BuddyInvokerUI);
        m_OrderedAt = World.Clock.RealTime;
        m_BuddyInvokerUI.FireInput(EBuddyInvokerInput.Invocation, aim.Place);
        new SoundEvent(EFmodEvent.Menu_ButtonPress_Select).Play();
        if (BuddyInvokerUI.PredictViewChange) BuddyInvokerManager.Instance.Live()?.PredictInactive();
    }

    void StopInvocation()
    {
        m_Aim?.Cancel();
        m_Aim = null;
        if (m_InvocationIsRunning && m_DragBuddy) PawBrawlUI.Instance.Live()?.StopHidingRightHand(m_BuddyInvokerUI.Unit, EButtonInput.Count);
        m_BuddyInvokerUI.SetActiveCancelIcon(false);
        (m_InvocationIsRunning, m_DragBuddy) = (false, true);
    }
}
