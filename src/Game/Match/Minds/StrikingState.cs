using System.Numerics;
using PawBrawl.App.Timing;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Skills;
using PawBrawl.Match.Units;
using PawBrawl.Online.Analytics;

namespace PawBrawl.Match.Minds;

/// <summary>Runs up to its target and strikes it again and again.</summary>
public abstract class StrikingState(EBrainStateArenaSubState reference, BuddyFightingState fightingState, EDurationType duration) : BaseState(reference, fightingState)
{
    TimeLimiter? m_TimeLimiter;

    public override void Enter()
    {
        base.Enter();
        m_TimeLimiter ??= new TimeLimiter(Strike, Buddy.GetSSAttack().Live()?.AttackRate ?? 1);
        Buddy.Animation.SetBool("IsStartSkillLoop", false);
        Buddy.Animation.SetBool("IsSkillLoop", false);
        Buddy.Animation.SetBool("IsEndSkillLoop", false);
        Buddy.Animation.SetBool("IsSimpleSkill", true);
        if (m_FightingState.Target is { } target) Buddy.SetAutoTarget(target);
        AnalyticsNetworker.StartDuration(m_FightingState.VoduzMaster, Buddy.Unit, duration);
    }

    public override void Exit()
    {
        base.Exit();
        if (!Buddy.InNetworkPipeline) return;
        Buddy.SetAutoTarget(null);
        AnalyticsNetworker.EndDuration(m_FightingState.VoduzMaster, Buddy.Unit, duration);
    }

    public override void Update()
    {
        base.Update();
        if (m_FightingState.Target is not { } target || Buddy.GetSSAttack() is not { } attack) return;
        if (Vector2.Distance(target.Object.Position.XZ(), Buddy.Object.Position.XZ()) >= attack.Range)
        {
            IA.Move.FollowP0(target.Object);
            IA.LookAt.Stop();
            return;
        }
        if (FindWayAside() is { } aside) IA.Move.FollowP0(aside);
        else IA.Move.Stop(false);
        IA.LookAt.LookAt(target.Object);
        m_TimeLimiter!.TryAction();
    }

    void Strike()
    {
        if (m_FightingState.Target is { } target) SkillSystemManager.ActionAttack(Buddy, target, Buddy.GetDamageSource(EDamageSource.Buddy1AutoAttack));
    }
}

public sealed class AttackState(BuddyFightingState fightingState) : StrikingState(EBrainStateArenaSubState.Attack, fightingState, EDurationType.Attack);
