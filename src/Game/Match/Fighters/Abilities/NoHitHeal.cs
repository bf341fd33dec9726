using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Fighters.Abilities;

/// <summary>On the host: gives life back to an avatar that was neither hurt nor struck for a while.</summary>
sealed class NoHitHeal : TQObject
{
    readonly VoduzNetworker m_Fighter;
    readonly float m_NoHitDuration;
    readonly int m_HealPerSecond;

    /// <summary>Seconds since the last hit or attack; none while there is nothing to heal.</summary>
    float? m_Quiet;
    int m_HealDoneCount;

    public NoHitHeal(VoduzNetworker fighter, float noHitDuration, int healPerSecond)
    {
        (m_Fighter, m_NoHitDuration, m_HealPerSecond) = (fighter, noHitDuration, healPerSecond);
        fighter.OnActionInput += _ => WaitAnew();
        fighter.OnLifeChanged += (was, life) =>
        {
            if (life < was) WaitAnew();
        };
    }

    public override void Update()
    {
        base.Update();
        if (m_Quiet == null || m_Fighter.Killed || m_Fighter.IsStoped) return;
        if (m_Fighter.Life >= m_Fighter.LifeMax)
        {
            m_Quiet = null;
            return;
        }
        for (m_Quiet += World.Clock.Delta; m_Quiet > m_NoHitDuration + m_HealDoneCount; m_HealDoneCount++)
            SSPropertyModificator.Apply(EEffectProperty.Heal, m_Fighter, m_Fighter, m_HealPerSecond, EDamageSource.World, []);
    }

    void WaitAnew() => (m_Quiet, m_HealDoneCount) = (0, 0);
}

public static class NoHitHealNames
{
    extension(VoduzNetworker avatar)
    {
        /// <summary>From now on it heals by itself, once it was neither hurt nor struck for so many seconds. For the host, once.</summary>
        public void HealWhenNotHit(float noHitDuration, int healPerSecond) => avatar.AddAbility(new NoHitHeal(avatar, noHitDuration, healPerSecond));
    }
}
