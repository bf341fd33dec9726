using PawBrawl.Match.Hud.Buttons;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Hud.Buddies;

/// <summary>What a buddy's button does at present. All calls come only while it is held, <see cref="FireUpdate"/> always.</summary>
public abstract class BuddyInvokerUIState(EBuddyInvokerUIState reference, BuddyInvokerUI button) : FSMState(reference)
{
    protected readonly BuddyInvokerUI m_BuddyInvokerUI = button;

    public EBuddyInvokerUIState View { get; } = reference;

    protected static bool IsKnockedOut => VoduzNetworker.IsMainPlayerSet && VoduzNetworker.MainPlayer.Killed;

    public virtual void OnClickEnter() { }
    public virtual void UpdateHolding(AimPointer pointer) { }
    public virtual void FireUpdate(float delta) { }
    public virtual void OnClickEnd() { }

    /// <summary>The finger has left the button, or a key is held long enough to aim.</summary>
    public virtual void OnClickExit() { }

    /// <summary>The button was taken away from whoever held it.</summary>
    public virtual void OnCancel() { }
}
