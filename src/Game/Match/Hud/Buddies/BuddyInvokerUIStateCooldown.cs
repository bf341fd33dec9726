using System.Globalization;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Summoning;

namespace PawBrawl.Match.Hud.Buddies;

/// <summary>The buddy rests; its button counts the seconds.</summary>
public sealed class BuddyInvokerUIStateCooldown(BuddyInvokerUI button) : BuddyInvokerUIState(EBuddyInvokerUIState.CoolDown, button)
{
    const float c_Shine = 0.5f;

    double m_EndCooldownTime;
    int m_CurrentCountdown;

    public override void Enter()
    {
        base.Enter();
        BuddyInvokerManager.Instance.Live()?.UnfocusButtons(null, m_BuddyInvokerUI);
        m_BuddyInvokerUI.SetVisual(EBuddyInvokerUIState.CoolDown);
        m_EndCooldownTime = World.Clock.SinceSceneLoad + BuddyInvokerStateCooldown.GetCooldownDuration(m_BuddyInvokerUI.BuddyData?.BuddyStats, m_BuddyInvokerUI.BuddyKilled);
        // Each rest shows its first number, whatever the one before has shown.
        m_CurrentCountdown = 0;
    }

    public override void Exit()
    {
        base.Exit();
        m_BuddyInvokerUI.ShinyEffect.Live()?.Play(c_Shine);
        m_BuddyInvokerUI.BuddyKilled = false;
    }

    public override void FireUpdate(float delta)
    {
        // A "0" would say that the buddy is ready, a whole second before it is.
        int seconds = Math.Max((int)Math.Ceiling(m_EndCooldownTime - World.Clock.SinceSceneLoad), 1);
        if (seconds == m_CurrentCountdown) return;
        m_CurrentCountdown = seconds;
        m_BuddyInvokerUI.SetCountDownText(seconds.ToString(CultureInfo.InvariantCulture));
    }
}
