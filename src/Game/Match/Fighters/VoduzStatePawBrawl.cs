using PawBrawl.Match.Fighters.SkillSystem.FighterState;
using PawBrawl.Match.Networked;

namespace PawBrawl.Match.Fighters;

/// <summary>An avatar in an arena. Where its state is decided, it has a fighter's machine.</summary>
public sealed class VoduzStatePawBrawl(VoduzManager manager) : FSMState(EVoduzState.PawBrawl)
{
    public VoduzNetworker Voduz { get; private set; } = null!;
    public FighterStateMachine? FighterStateMachine { get; private set; }
    public VoduzFightingState? FightingState { get; private set; }

    public override void Enter()
    {
        base.Enter();
        Voduz = manager.Get<VoduzNetworker>()!;
        if (!Voduz.IsValid("VoduzStateOnlinePlayer.m_NetworkObject") || !Voduz.HasStateAuthority) return;
        FighterStateMachine = new FighterStateMachine(Voduz);
        FighterStateMachine.RegisterState(FightingState = new VoduzFightingState(Voduz, FighterStateMachine));
        PushSubFsm(FighterStateMachine);
        FighterStateMachine.ChangeState(EFighterState.Fighting);
        Voduz.FireFighterStateMachineReady();
    }

    public override void Exit()
    {
        base.Exit();
        RemoveStateMachine();
    }

    public void RemoveStateMachine()
    {
        if (FighterStateMachine != null) RemoveSubFsm(FighterStateMachine.Reference);
        FighterStateMachine = null;
    }
}
