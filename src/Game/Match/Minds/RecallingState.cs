using PawBrawl.FX.Manager;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Minds;

/// <summary>Says good-bye where it stands, and tells when it is ready to go.</summary>
public sealed class RecallingState(BuddyFightingState fightingState) : BaseState(EBrainStateArenaSubState.Recalling, fightingState)
{
    float m_TimeProgress;
    FxKey? m_RecallingFxKey;

    public override void Enter()
    {
        base.Enter();
        m_TimeProgress = 0;
        IA.Move.Stop(false);
        IA.LookAt.Stop();
        Buddy.Animation.SetTrigger("Recall");
        if (FXNetworkManager.Instance.Live() is not { } effects) return;
        var key = FxKey.New(Buddy.UID);
        m_RecallingFxKey = key;
        effects.RPC_CreateLoopFX(ENetworkVFX.BuddyRecalling, Buddy.Object.Position, key.FamilyID, key.FXId);
        effects.RPC_CreateSFX(nameof(EFmodEvent.PawBrawl_Player_RecallBuddy), Buddy.Object.Position, "", 0);
        if (Buddy.VoiceOf("Recall") is { } voice) effects.RPC_CreateSFX(voice, Buddy.Object.Position, "", 0);
    }

    public override void Exit()
    {
        base.Exit();
        if (m_RecallingFxKey is { } key) FXNetworkManager.Instance.Live()?.RPC_DeleteLoopFX(key.FamilyID, key.FXId);
        m_RecallingFxKey = null;
    }

    public override void Update()
    {
        base.Update();
        if ((m_TimeProgress += m_FightingState.Brain.DeltaTime) > (m_FightingState.BuddyData.BuddyStats?.RecallTime ?? 0)) m_FightingState.FireRecallEnd();
    }
}
