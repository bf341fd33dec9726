using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Summoning;

/// <summary>Rests until it can be called again.</summary>
public sealed class BuddyInvokerStateCooldown(BuddyInvoker invoker) : BuddyInvokerState(EBuddyInvokerUIState.CoolDown, invoker)
{
    double m_CoolDownTime;

    static double Now => World.Clock.SinceSceneLoad;

    /// <summary>Seconds. Those for which the knock-out was shown count.</summary>
    public static float GetCooldownDuration(BuddyStatsRSD? stats, bool isKilled)
    {
        float rest = stats?.KnockoutTime ?? 0;
        return isKilled ? rest * PBGameplayRSD.Instance.BuddyKOCooldownFactor - PBGameplayRSD.Instance.BuddyKODuration : rest;
    }

    public override void Enter()
    {
        base.Enter();
        SetProgress(0);
    }

    public override void Exit()
    {
        base.Exit();
        m_BuddyInvoker.BuddyKilled = false;
    }

    public override void FireUpdate(float delta)
    {
        if (Now >= m_CoolDownTime) m_BuddyInvoker.SetState(EBuddyInvokerUIState.Invocation);
    }

    /// <param name="factor">Of the whole rest: 1 is ready.</param>
    public void SetProgress(float factor) => m_CoolDownTime = Now + (1 - factor) * GetCooldownDuration(m_BuddyInvoker.BuddyData.BuddyStats, m_BuddyInvoker.BuddyKilled);
}
