using System.Numerics;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Bodies.Brains;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Fighters.Buddies;
using PawBrawl.Match.Fighters.States;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Skills;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Minds;

/// <summary>Lets a buddy think for itself as soon as it is in the field.</summary>
public sealed class BuddyMind : TQBehaviour, IBuddyMind
{
    IABrain? m_Brain;

    public event Action? OnRecallEnd
    {
        add => FightingState!.OnRecallEnd += value;
        remove => FightingState!.OnRecallEnd -= value;
    }

    public FighterStateMachine? FighterStateMachine => m_Brain?.StateArena?.FighterStateMachine;

    /// <summary>What it does once it has arrived.</summary>
    public BuddyFightingState? FightingState => m_Brain?.StateArena?.FightingState;

    public void Begin(PBBuddyData buddyData, VoduzNetworker master)
    {
        m_Brain = Get<BuddyManager>()!.IA!.Brain;
        m_Brain.StartArenaState(buddyData, master);
    }

    public void ShowEntrySkill(EDamageSource source, Vector3 forward) =>
        SkillSystemManager.ActionAttack(SkillSystemManager.GetEntrySkill(Get<BuddyManager>()!.BuddyType.ToString()), Get<BuddyNetworker>(), null, source, forward);

    public void PrepareRecall() => FightingState?.PrepareRecall();
    public void KnockedOut() => FightingState?.KnockedOut();
}

public static class BuddyMinds
{
    extension(IABrain brain)
    {
        /// <summary>None before the creature was called into an arena.</summary>
        public BrainStatePawBrawl? StateArena => brain.Fighting as BrainStatePawBrawl;

        /// <summary>Sends it into the fight, for an avatar.</summary>
        public void StartArenaState(PBBuddyData buddyData, VoduzNetworker voduzMaster) => brain.Fight(brain.StateArena ?? new BrainStatePawBrawl(brain, buddyData, voduzMaster));
    }

    extension(BuddyNetworker buddy)
    {
        /// <summary>On the host.</summary>
        public BuddyFightingState? FightingState => (buddy.Mind as BuddyMind).Live()?.FightingState;
    }
}
