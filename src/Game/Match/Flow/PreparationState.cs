using PawBrawl.App.Timing;
using PawBrawl.Match.Networked;

namespace PawBrawl.Match.Flow;

/// <summary>The host makes the avatars; it begins when everybody sees all of them.</summary>
[StateOf<PBPlayAppState>]
public sealed class PreparationState() : PBPlaySubState(EPBPlaySubState.PreparationState)
{
    const float c_ReadyInformsPerSecond = 5;

    ServerNetworker? m_Match;
    TimeLimiter m_ReadyInformerLimiter = null!;
    bool m_SpawnMade;

    static int WaitingPlayerCount => NetworkPlayerStatus.GetAllNetworkPlayerStatus().Length;

    public override void Enter()
    {
        base.Enter();
        m_SpawnMade = false;
        m_ReadyInformerLimiter = new TimeLimiter(CheckMyClientReady, c_ReadyInformsPerSecond);
        m_Match = ServerNetworker.Instance.Live();
        if (m_Match == null) return;
        m_Match.OnAllPlayerInPreparationState += SpawnPlayers;
        m_Match.OnAllPlayerReady += GoToStart;
        m_Match.RPC_PlayerInPreparationState();
    }

    public override void Exit()
    {
        base.Exit();
        if (m_Match == null) return;
        m_Match.OnAllPlayerInPreparationState -= SpawnPlayers;
        m_Match.OnAllPlayerReady -= GoToStart;
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        m_ReadyInformerLimiter.TryAction();
    }

    void SpawnPlayers()
    {
        if (m_SpawnMade) return;
        m_SpawnMade = true;
        m_Match!.SpawnVoduzForAll();
    }

    void CheckMyClientReady()
    {
        if (WaitingPlayerCount > 0 && VoduzNetworker.Players.Count >= WaitingPlayerCount) m_Match.Live()?.RPC_PlayerReady();
    }

    static void GoToStart() => Match.ChangeState(EPBPlaySubState.Start);
}
