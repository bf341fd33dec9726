using System.Numerics;
using PawBrawl.Match.Bodies.Brains;
using PawBrawl.Match.Bots.Brain;
using PawBrawl.Match.Bots.Debuggers;
using PawBrawl.Match.Bots.Maps;
using PawBrawl.Match.Bots.Missions;
using PawBrawl.Match.Bots.States;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Match.Bots;

/// <summary>
/// Plays an avatar, on the host. It has a player's controls and no others: a stick, the buttons for attack and ultimate, and
/// those of the buddies. To be added to the avatar's components and then set up.
/// </summary>
public abstract class VoduzBotBaseApp : TQObject
{
    /// <summary>For matches that nobody has asked for with players in mind.</summary>
    const float c_Gentlest = 0.3f, c_Hardest = 0.8f;

    static readonly List<VoduzBotBaseApp> s_Instances = [];

    /// <summary>As the state machine wants them: bots change their state so often that none is to be made anew for it.</summary>
    static readonly object[] s_States = [EVoduzBotState.PrepareMission, EVoduzBotState.Mission, EVoduzBotState.StandBy];

    readonly DynamicFSM m_MainStateMachine = new("VoduzBotStateFSM");
    VoduzNetworker m_Avatar = null!;
    GameplayEventsManager? m_Events;

    /// <summary>All that play, as they came.</summary>
    public static IReadOnlyList<VoduzBotBaseApp> Instances => s_Instances;

    public PBBotBlackboard BotBlackboard { get; private set; } = null!;
    public BotBrain AIBrain { get; private set; } = null!;
    public BotMissionBaseApp MissionApp { get; private set; } = null!;
    public BotBuddies Buddies { get; private set; } = null!;
    public DynamicFSM MainStateMachine => m_MainStateMachine;

    /// <summary>Its legs: finds the way and pushes the stick.</summary>
    public IAMove BotIAMove { get; private set; } = null!;

    VoduzBotState? State => m_MainStateMachine.TopState as VoduzBotState;
    float SuitableDifficulty => MatchmakingData.BotDifficulty ?? BotDifficultyHelper.ComputeBotDifficulty(m_Avatar.Team);

    public void SetupVoduzBotApp(VoduzNetworker avatar)
    {
        m_Avatar = avatar;
        s_Instances.Add(this);
        PBAIManager.Instance.Live()?.AddBotInTeam(avatar.Team);
        InitBlackboard();
        BlackboardDebbuger.Instance.Live()?.AddExisitingBlackboard(BotBlackboard);
        BotIAMove = new IAMove().Init(avatar.Navigator!);
        BotIAMove.DisableTeleportation();
        BotIAMove.Steer = new BotStick(avatar).Push;
        Buddies = new BotBuddies(this);
        AIBrain = AddExistingTQComponent(new BotBrain(this));
        InitMainStateMachine();
        InitParallelActionStateMachine();
        MissionApp = AddExistingTQComponent(InitBotMissionApp());
        foreach (var mission in MissionApp.Missions) mission.OnMissionEnd += () => State?.OnMissionEnd();
        ListenToMatch();
    }

    /// <summary>
    /// Somebody has left: it becomes as good as the players who stay. To beat it is worth what it was on the average of the fight, but no less than
    /// before: whoever leaves beginners behind would lose less to such bots.
    /// </summary>
    public void SuitPlayers()
    {
        BotBlackboard.BotDifficulty = SuitableDifficulty;
        if (m_Avatar.NetworkPlayerStatus.Live() is not { HasLeft: false } seat) return;
        float left = NetworkTimer.Instance.Live() is { Length: > 0 } timer ? (float)timer.Time / timer.Length : 1;
        seat.Rating = Math.Max(seat.Rating, float.Lerp(seat.Rating, BotDifficultyHelper.ComputeRatingFromDifficulty(BotBlackboard.BotDifficulty), left));
    }

    /// <summary>At the next update; the state that runs already is not begun anew.</summary>
    public void ChangeState(EVoduzBotState state)
    {
        if (state is not (EVoduzBotState.None or EVoduzBotState.Count)) m_MainStateMachine.ChangeState(s_States[(int)state]);
    }

    /// <summary>Pushes the stick by itself, until it is sent somewhere or lets go.</summary>
    public void Push(Vector2 direction)
    {
        BotIAMove.Stop(false);
        m_Avatar.VoduzController!.MoveInput = direction;
    }

    public override void FixedUpdate()
    {
        base.FixedUpdate();
        BotIAMove.FireUpdate(World.Clock.Delta);
    }

    public override void Shutdown()
    {
        s_Instances.Remove(this);
        BlackboardDebbuger.Instance.Live()?.RemoveBlackboard(BotBlackboard);
        base.Shutdown();
        m_Avatar.OnKilled -= OnKnockedOut;
        m_Avatar.OnRespawn -= OnRespawned;
        m_Avatar.OnStop -= StopMe;
        m_Avatar.OnResume -= Resume;
        if (m_Events is { } events) events.OnEndGame -= OnGameOver;
    }

    protected abstract BotMissionBaseApp InitBotMissionApp();
    protected virtual void InitParallelActionStateMachine() { }

    void InitBlackboard()
    {
        BotBlackboard = AddExistingTQComponent(new PBBotBlackboard(m_Avatar));
        foreach (var other in VoduzNetworker.Players)
            if (other != m_Avatar) (other.Team == m_Avatar.Team ? BotBlackboard.AllAllies : BotBlackboard.AllOpponents).Add(other);
        BotBlackboard.BotDifficulty = MatchmakingData.Enabled ? SuitableDifficulty : Lehmer.Range(c_Gentlest, c_Hardest);
        if (m_Avatar.NetworkPlayerStatus.Live() is { HasLeft: false } seat) seat.Rating = BotDifficultyHelper.ComputeRatingFromDifficulty(BotBlackboard.BotDifficulty);
    }

    void InitMainStateMachine()
    {
        m_MainStateMachine.SetDefaultOption(FSM.EQueue.Clear);
        m_MainStateMachine.SetDefaultOption(FSM.EStack.Clear);
        m_MainStateMachine.SetDefaultOption(FSM.EExit.DoNothing);
        m_MainStateMachine.RegisterState(new VoduzBotPrepareMissionState(this));
        m_MainStateMachine.RegisterState(new VoduzBotInMissionState(this));
        m_MainStateMachine.RegisterState(new VoduzBotStandByState(this));
        // Its player may have left after the end.
        ChangeState(m_Avatar.IsStoped ? EVoduzBotState.StandBy : EVoduzBotState.PrepareMission);
        AddExistingTQComponent(m_MainStateMachine);
    }

    void ListenToMatch()
    {
        BotBlackboard.OnCurrentMissionChange += () => State?.OnMissionChanged();
        m_Avatar.OnKilled += OnKnockedOut;
        m_Avatar.OnRespawn += OnRespawned;
        m_Avatar.OnStop += StopMe;
        m_Avatar.OnResume += Resume;
        m_Events = GameplayEventsManager.Instance.Live();
        if (m_Events != null) m_Events.OnEndGame += OnGameOver;
    }

    void OnKnockedOut() => State?.OnKnockedOut();
    void OnRespawned() => State?.OnRespawned();
    void OnGameOver() => State?.OnGameOver();
    void StopMe() => ChangeState(EVoduzBotState.StandBy);
    void Resume() => ChangeState(EVoduzBotState.PrepareMission);
}
