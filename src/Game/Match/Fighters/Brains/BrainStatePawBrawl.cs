using PawBrawl.Match.Networked;
using PawBrawl.Match.Skills.States;

namespace PawBrawl.Match.Fighters.Brains;

/// <summary>In an arena, for an avatar: runs the buddy's fighter machine.</summary>
public sealed class BrainStatePawBrawl : BrainState
{
    public BrainStatePawBrawl(IABrain brain, VoduzNetworker voduzMaster) : base(EBrainState.PawBrawl, brain)
    {
        VoduzMaster = voduzMaster;
        BuddyNetworker = brain.IA.AWObject.Get<BuddyNetworker>()!;
        FighterStateMachine = new FighterStateMachine(BuddyNetworker);
        FighterStateMachine.RegisterState(new FightingState(FighterStateMachine));
        FighterStateMachine.ChangeState(EFighterState.Fighting);
        PushSubFsm(FighterStateMachine);
        BuddyNetworker.FireFighterStateMachineReady();
    }

    public VoduzNetworker VoduzMaster { get; }
    public BuddyNetworker BuddyNetworker { get; }
    public FighterStateMachine FighterStateMachine { get; }
    public bool IsKO => FighterStateMachine.IsKo;

    /// <summary>The match stands still.</summary>
    public void OnStopped() => m_Brain.IA.Move.Stop(true);
    public void OnResumed() => m_Brain.IA.Move.StopMoving(false);
}
