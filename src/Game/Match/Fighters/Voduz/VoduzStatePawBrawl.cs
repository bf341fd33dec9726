using PawBrawl.Match.Fighters.States;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Fighters;

/// <summary>An avatar in an arena. Where its state is decided, it has a fighter's machine.</summary>
public sealed class VoduzStatePawBrawl(VoduzManager manager) : FSMState(EVoduzState.PawBrawl)
{
    EmoteState? m_EmoteState;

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
        FighterStateMachine.RegisterState(m_EmoteState = new EmoteState(Voduz, FighterStateMachine));
        PushSubFsm(FighterStateMachine);
        Voduz.FireFighterStateMachineReady();
        FighterStateMachine.ChangeState(EFighterState.Fighting);
    }

    public override void Exit()
    {
        base.Exit();
        RemoveStateMachine();
    }

    /// <summary>For the host. The fight goes on below the gesture; who lies on the ground or is held makes none, nor does who is about to.</summary>
    public void StartEmote(string emoteId)
    {
        if (FighterStateMachine is not { IsKo: false, IsUnderSkillControl: false, NextStatesCount: 0 } || m_EmoteState == null) return;
        m_EmoteState.EmoteId = emoteId;
        FighterStateMachine.SetState(EFighterState.Emote);
    }

    public void RemoveStateMachine()
    {
        if (FighterStateMachine != null) RemoveSubFsm(FighterStateMachine.Reference);
        FighterStateMachine = null;
    }
}
