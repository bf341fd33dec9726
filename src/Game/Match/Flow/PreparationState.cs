using PawBrawl.App.Timing;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Units;
using PawBrawl.Services.Screens;

namespace PawBrawl.Match.Flow;

/// <summary>The host makes the avatars; it begins when everybody sees all of them, or when those who do have waited for long enough.</summary>
[StateOf<PBPlayAppState>]
public sealed class PreparationState() : PBPlaySubState(EPBPlaySubState.PreparationState)
{
    /// <summary>Seconds in this stage: the avatars are made, the fight begins, nobody waits any longer.</summary>
    const float c_ForceStartDelay = 15, c_BeginDelay = 18, c_TimeoutDelay = 20;

    /// <summary>Seconds more when none of the players sees the avatars yet. A game that never says so is not to keep the server for itself.</summary>
    const float c_LongestForNobody = 60;

    /// <summary>Seconds that whoever is there waits for the others, before the avatars are made and again before the fight. They can still come after it.</summary>
    const float c_LongestForOthers = 6;
    const float c_ReadyInformsPerSecond = 5;

    /// <summary>Seconds from one avatar to the next.</summary>
    const float c_AvatarApart = .05f;

    ServerNetworker? m_Match;
    TimeLimiter m_ReadyInformerLimiter = null!;
    float m_CurrentTime, m_UntilAvatar, m_ForNobody, m_ForOthers;
    bool m_HasAvatars, m_IsSpawning, m_IsDone;

    /// <summary>For developers: how far it is. Empty at its end.</summary>
    public static event Action<string>? OnProgress;

    static int WaitingPlayerCount => NetworkPlayerStatus.GetAllNetworkPlayerStatus().Length;

    public override void Enter()
    {
        base.Enter();
        (m_CurrentTime, m_UntilAvatar, m_ForNobody, m_ForOthers, m_HasAvatars, m_IsSpawning, m_IsDone) = (0, 0, 0, 0, false, false, false);
        m_ReadyInformerLimiter = new TimeLimiter(CheckMyClientReady, c_ReadyInformsPerSecond);
        m_Match = ServerNetworker.Instance.Live();
        if (m_Match == null) return;
        if (m_Match.HasStateAuthority) m_Match.OnAllPlayerInPreparationState += SpawnPlayers;
        m_Match.OnAllPlayerReady += GoToStart;
        m_Match.RPC_PlayerInPreparationState();
        SFXManager.SendMusicParameter("MatchState", "main");
    }

    public override void Exit()
    {
        base.Exit();
        LoadingScreen.Clear();
        // A small arena is there before the scene has finished to appear.
        if (!BlackFader.IsFading) LockedBlackFadeOut();
        OnProgress?.Invoke("");
        if (m_Match == null) return;
        m_Match.OnAllPlayerInPreparationState -= SpawnPlayers;
        m_Match.OnAllPlayerReady -= GoToStart;
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        if (m_IsDone || m_Match is not { InNetworkPipeline: true } match) return;
        m_CurrentTime += World.Clock.Delta;
        // The others did not wait for a slow program, but its player has his place: he goes after them.
        if (match.GameStarted && VoduzNetworker.IsMainPlayerSet) GoToStart();
        else if (match.GameStarted && (m_CurrentTime > c_TimeoutDelay || NetworkPlayerStatus.GetLocalNetworkPlayerStatus() == null)) Finish(() => Match.TurnAway("ServerNetworker.Instance.GameStarted is true"));
        else if (m_CurrentTime > c_TimeoutDelay) TimeOut();
        else
        {
            if (match.HasStateAuthority && (m_CurrentTime > c_ForceStartDelay || !m_HasAvatars && IsWaitOver(match))) SpawnPlayers();
            if (m_IsSpawning && (m_UntilAvatar -= World.Clock.Delta) <= 0) (m_IsSpawning, m_UntilAvatar) = (match.SpawnNextVoduz(), c_AvatarApart);
            m_ReadyInformerLimiter.TryAction();
            if (!match.HasStateAuthority || m_CurrentTime <= c_BeginDelay && !(m_HasAvatars && IsWaitOver(match))) return;
            if (match.IsEarlyForAll && (m_ForNobody += World.Clock.Delta) < c_LongestForNobody) m_CurrentTime = c_BeginDelay;
            else match.BeginWithoutTheSlow(areLate: m_CurrentTime > c_BeginDelay);
        }
    }

    /// <summary>For the host, each frame: somebody has been there for a while. It is shorter where he has waited in the room already.</summary>
    bool IsWaitOver(ServerNetworker match) =>
        match.IsAnybodyThere(seesAvatars: m_HasAvatars) && (m_ForOthers += World.Clock.Delta) > Math.Min(c_LongestForOthers, WaitingRoom.Instance!.PatienceLeft / 2);

    void SpawnPlayers()
    {
        if (!m_HasAvatars) m_ForOthers = 0;
        m_HasAvatars = m_IsSpawning = true;
    }

    void CheckMyClientReady()
    {
        OnProgress?.Invoke($"DEBUG: PREPARATION STATE  ({VoduzNetworker.Players.Count}/{WaitingPlayerCount})");
        if (WaitingPlayerCount > 0 && VoduzNetworker.Players.Count >= WaitingPlayerCount) m_Match!.RPC_PlayerReady();
    }

    /// <summary>That the game has started is known in the same frame, and must not count as being late.</summary>
    void GoToStart() => Finish(static () => Match.ChangeState(EPBPlaySubState.Start));

    void TimeOut() => Finish(static () => Match.ChangeState(EPBPlaySubState.ServerLost));

    void Finish(Action next)
    {
        if (m_IsDone) return;
        m_IsDone = true;
        next();
    }
}
