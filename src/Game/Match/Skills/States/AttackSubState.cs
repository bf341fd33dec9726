using PawBrawl.Match.Fighters;
using PawBrawl.Match.Fighters.States;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Skills.Charges;
using PawBrawl.Match.Units;
using PawBrawl.Online.Analytics;

namespace PawBrawl.Match.Skills.States;

/// <summary>Weapon in hand: each input is a blow at the target, or where the player aims, or ahead.</summary>
public sealed class AttackSubState(VoduzFightingState fightingState) : VoduzPawBrawlSubState(EVoduzPawBrawlSubState.Attack, fightingState)
{
    public override void Enter()
    {
        base.Enter();
        m_VoduzFighterState.OnInputAttack += FireAction;
        InitWeapon();
    }

    public override void Exit()
    {
        base.Exit();
        m_VoduzFighterState.OnInputAttack -= FireAction;
    }

    void InitWeapon()
    {
        if (Voduz == null) return;
        Voduz.WeaponInHand = Voduz.Weapon;
        Voduz.VoduzAction = EVoduzActionInput.Attack;
    }

    void FireAction()
    {
        if (Voduz == null) return;
        Voduz.RPC_SmartEnableWeapon(true);
        var direction = m_VoduzFighterState.NoTargetAngle ?? Voduz.Object.Forward;
        // An attack that could not start would never unlock the target.
        if (SkillSystemManager.ActionAttack(Voduz, Target, EDamageSource.VoduzWeapon1, direction) is not { } attack) return;
        m_VoduzFighterState.LockState();
        attack.OnAttackRelease(ReleaseShot);
        AnalyticsNetworker.LogWeapon(Voduz, EWeapon.Weapon1, Voduz.LastAlivePosition);
        SuperCharge.RPC_ResetSuperCharge(Voduz, EDamageSource.VoduzWeapon1);
    }

    /// <summary>An ultimate that has begun since then holds the target itself.</summary>
    void ReleaseShot()
    {
        if (Voduz != null && Active) m_VoduzFighterState.UnlockState();
    }
}
