/*
 * Holds a player in place while the ultimate winds up. Enter locks the fighting state, and
 * FireAction starts the animation, the charge effects and two separate timers: FireUltimate after
 * the spell's own cast time, ResetAnim after 1.1 seconds. ResetAnim gives back the turning and the
 * lock; Exit restores the animator's speed.
 */
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Fighters.States;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Skills.Charges;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Skills.States;

/// <summary>Winds up where everybody sees it, then lets the ultimate go.</summary>
public sealed class UltimateSubState(VoduzFightingState fightingState) : VoduzPawBrawlSubState(EVoduzPawBrawlSubState.Ultimate, fightingState)
{
    /// <summary>Seconds.</summary>
    const float c_UltimatePreparationDelay = 1, c_UltimateEndDelay = 0.1f, c_AtOnce = 0.01f;
    const float c_AnimatorActiveSpeed = 2;
    const string c_AnimationTriggerName = "Ultimate", c_Stop = "StopSkillLoop";

    float m_OriginalAnimatorSpeed;

    public override void Enter()
    {
        base.Enter();
        if (Voduz == null) return;
        m_VoduzFighterState.LockState();
        Voduz.RPC_EnableWeapon(false); // ends a blow that is not over, and with it the pace of that
        // Read only after the weapon is put away; otherwise Exit would bring back the pace of the
        // blow. Without an animator it is 1.
        m_OriginalAnimatorSpeed = Voduz.NetworkAnimator.Live()?.Animator.Live()?.Speed ?? 1;
        // Without a spell no timer starts, and ResetAnim would never come to release the lock.
        if (SkillSystemManager.GetSSSpell(Voduz.Ultimate) is { } ultimate) FireAction(ultimate);
        else m_VoduzFighterState.UnlockState();
    }

    public override void Exit()
    {
        base.Exit();
        if (Voduz != null && Voduz.InNetworkPipeline) Voduz.NetworkAnimator.Live()?.SetAnimationSpeed(m_OriginalAnimatorSpeed);
    }

    void FireAction(SSSpell ultimate)
    {
        PlayAnimation(c_UltimatePreparationDelay + c_UltimateEndDelay);
        CreateUltimateChargeFX(ultimate);
        // Cast times below 0.01 count as zero. With 0.8 the ultimate goes at 0.8 seconds and the
        // player is free at 1.1; neither timer waits for the other.
        CoroutineManager.Delay(ultimate.UltimateCastTime < c_AtOnce ? 0 : ultimate.UltimateCastTime, FireUltimate, Voduz.ActionWorldObject);
        CoroutineManager.Delay(c_UltimatePreparationDelay + c_UltimateEndDelay, ResetAnim, Voduz.ActionWorldObject);
        AnalyticsNetworker.LogUltimate(Voduz, Voduz.LastAlivePosition);
        SuperCharge.RPC_ResetSuperCharge(Voduz, EDamageSource.VoduzUltimate);
    }

    void PlayAnimation(float delay)
    {
        // Stays off until ResetAnim, so the navigator does not turn the player during the wind-up.
        Voduz.Navigator!.ControlAngle = false;
        Voduz.StopMoving(delay);
        if (Voduz.NetworkAnimator is not { } animator || animator == null) return;
        animator.ResetTrigger(c_Stop); // left over from the last attack, it would end this at once
        animator.SetTrigger(c_AnimationTriggerName);
        animator.SetAnimationSpeed(c_AnimatorActiveSpeed);
    }

    void CreateUltimateChargeFX(SSSpell ultimate)
    {
        // A scale of 0 counts as not set and becomes 1, as the effect would otherwise have no
        // size.
        foreach (var fx in ultimate.UltimateChargeFX)
            FXNetworkManager.Instance.Live()?.RPC_CreateFX(fx.FX, Voduz.Object.Position + fx.Offset, fx.Scale != 0 ? fx.Scale : 1);
        FXNetworkManager.Instance.Live()?.RPC_CreateSFX(nameof(EFmodEvent.PawBrawl_Ultimate_CounterStrike_ChargeUp), Voduz.LastAlivePosition, "", 0);
    }

    void FireUltimate()
    {
        if (Voduz != null) Voduz.TryLaunchUltimate();
    }

    void ResetAnim()
    {
        // The player may have gone during the delay.
        if (Voduz == null) return;
        Voduz.Navigator!.ControlAngle = true;
        m_VoduzFighterState.UnlockState();
    }
}
