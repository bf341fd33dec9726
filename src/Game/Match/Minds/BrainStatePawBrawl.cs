using PawBrawl.Match.Bodies.Brains;
using PawBrawl.Match.Fighters.Buddies;
using PawBrawl.Match.Fighters.States;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Minds;

/// <summary>In an arena, for an avatar: runs the buddy's fighter machine, which begins with its entry skill.</summary>
public sealed class BrainStatePawBrawl : BrainState
{
    public BrainStatePawBrawl(IABrain brain, PBBuddyData buddyData, VoduzNetworker voduzMaster) : base(EBrainState.PawBrawl, brain)
    {
        VoduzMaster = voduzMaster;
        BuddyNetworker = brain.IA.AWObject.Get<BuddyNetworker>()!;
        FighterStateMachine = new FighterStateMachine(BuddyNetworker);
        FighterStateMachine.RegisterState(FightingState = new BuddyFightingState(FighterStateMachine, this, buddyData));
        FighterStateMachine.RegisterState(new EntrySkillState(FighterStateMachine, this));
        FighterStateMachine.ChangeState(EFighterState.EntrySkill);
        PushSubFsm(FighterStateMachine);
        BuddyNetworker.FireFighterStateMachineReady();
    }

    public VoduzNetworker VoduzMaster { get; }
    public BuddyNetworker BuddyNetworker { get; }
    public FighterStateMachine FighterStateMachine { get; }
    public BuddyFightingState FightingState { get; }
    public IABrain Brain => m_Brain;
    public bool IsKO => FighterStateMachine.IsKo;

    public override void OnStopped() => FightingState.OnStopped();
    public override void OnResumed() => FightingState.OnResumed();
}
