using PawBrawl.Match.Fighters;
using PawBrawl.Match.Fighters.States;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Skills;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Minds;

/// <summary>
/// A buddy's entrance: turned away from its master it does what it came for. Meanwhile nobody else can be called. It ends when
/// its shots and spells say so, and the buddy begins to fight.
/// </summary>
public sealed class EntrySkillState(FighterStateMachine stateMachine, BrainStatePawBrawl brainStateArena) : BaseFighterState(EFighterState.EntrySkill, stateMachine)
{
    const float c_AbnormalEntrySkillDuration = 15;

    bool m_Runs;

    BuddyNetworker Buddy => brainStateArena.BuddyNetworker;
    VoduzNetworker Master => brainStateArena.VoduzMaster;

    /// <summary>That buddy does not stay where it is called, but runs on from there.</summary>
    public static bool RunsOn(string? species) =>
        PawBrawlRessourcesHelper.LoadSSAttack(SkillSystemManager.GetEntrySkill(species)) is { ShotProjectile.Value: not EProjectile.None and var shot }
        && PawBrawlRessourcesHelper.LoadProjectile(shot) is { TransportShooter.Activated: true };

    public override void Enter()
    {
        base.Enter();
        m_Runs = true;
        Master.InvokersActivated = false;
        Buddy.OnKilled += End;
        Buddy.OnDespawn += End;
        m_StateMachine.OnExitEntrySkill += FighterStateMachineEntrySkillEnd;
        // By the clock, for a skill that carries the buddy along takes it out of this state.
        CoroutineManager.Delay(c_AbnormalEntrySkillDuration, CheckDuration, Buddy.BuddyManager);
        if (Buddy.BuddyStats == null)
        {
            TQLog.Error("Buddy not implemented inside BuddyStatsRSD, EntrySkill failed");
            return;
        }
        brainStateArena.Brain.IA.Move.Stop(false);
        brainStateArena.Brain.IA.LookAt.Stop();
        Buddy.Navigator!.RigidBody.Face(Buddy.Object.Position - Master.Object.Position);
        if (!Buddy.BuddyStats.PassiveSkillStartAfterEntrySkill) LaunchPassiveSkill();
        FireEntrySkill();
    }

    void FireEntrySkill()
    {
        var attack = SkillSystemManager.GetEntrySkill(Buddy.BuddyManager.BuddyType.ToString());
        if (attack == ESSAttack.None)
        {
            TQLog.Error("Buddy EntrySkill incorrectly implemented, you need to create a SSAttack named [BuddyName]EntrySkill att SkillSystem/Components/Attack/Buddies/");
            FighterStateMachineEntrySkillEnd();
            return;
        }
        var source = Buddy.GetDamageSource(EDamageSource.Buddy1EntrySkill);
        Buddy.RPC_ShowEntrySkill(source, Buddy.Object.Forward);
        SkillSystemManager.ActionAttack(attack, Buddy, null, source, Buddy.Object.Forward);
    }

    /// <summary>For itself, its master, or both. One of several is enough.</summary>
    void LaunchPassiveSkill()
    {
        if (Buddy.HordeID != 0) return;
        string name = $"Passive{Buddy.BuddyManager.BuddyType}";
        if (!Enum.TryParse(name, out EPassiveEffect effect))
        {
            TQLog.Error($"{name} not found");
            return;
        }
        var targets = Buddy.BuddyStats!.PassiveSkillTarget ?? [];
        if (targets.Contains("Self")) Buddy.RPC_SetBuddyPassiveEffect(effect);
        if (Master.InNetworkPipeline) Master.RPC_SetBuddyPassiveEffect(targets.Contains("Voduz") ? effect : EPassiveEffect.None);
    }

    void FighterStateMachineEntrySkillEnd()
    {
        if (!m_Runs) return;
        End();
        if (Buddy.BuddyStats is { PassiveSkillStartAfterEntrySkill: true }) LaunchPassiveSkill();
        m_StateMachine.ExitEntrySkillState();
        SSAnimation.ResetAnim(Buddy);
    }

    /// <summary>However it came, others can be called again.</summary>
    void End()
    {
        m_Runs = false;
        m_StateMachine.OnExitEntrySkill -= FighterStateMachineEntrySkillEnd;
        Buddy.OnKilled -= End;
        Buddy.OnDespawn -= End;
        Buddy.IsEntrySkillState = false;
        if (Master.InNetworkPipeline) Master.InvokersActivated = true;
    }

    void CheckDuration()
    {
        if (!m_Runs || !Buddy.InNetworkPipeline) return;
        TQLog.Error($"EntrySkill duration abnormal detected for :{Buddy.BuddyId} Do you forget to setup entrySkill End");
        FighterStateMachineEntrySkillEnd();
    }
}
