using PawBrawl.FX.Manager;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Stage;
using PawBrawl.Netplay;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Match.Seats;

/// <summary>Who has come before a match, and when it begins: soon when all are ready, else with the end of the countdown. It stands in the arena's scene.</summary>
public sealed partial class WaitingRoom : TQNetworker
{
    const int c_LaunchGameCountdownDuration = 45, c_LaunchGameCountdownDurationWhenAllReady = 3, c_SlotsOfSoloMatches = 4, c_LatestArrival = 8, c_LatestReady = 20;
    const float c_AtOnce = 0.01f, c_CheckEvery = 0.2f;

    /// <summary>Games show for so many seconds that a match was found before they go there.</summary>
    const float c_UsualArrival = 6;

    /// <summary>Seconds in which a newcomer may get somebody's seat, see <see cref="Seating.MakeRoom"/>.</summary>
    const float c_TimeToMakeRoom = 1;

    /// <summary>Seconds for which an open match lets people in at least, so that nobody who plays one after the other there has it for himself.</summary>
    const float c_ShortestOpen = 20;

    /// <summary>Seconds that somebody who is ready waits before it is the others' fault.</summary>
    const float c_ShortWait = 10;

    int m_LaunchGameCountdownDuration = c_LaunchGameCountdownDuration;
    float m_ProgressTime = c_LaunchGameCountdownDuration, m_SinceCheck = c_CheckEvery;

    float m_SinceOpened;

    /// <summary>Seconds for which somebody has been ready.</summary>
    float m_SinceReady;

    /// <summary>On the host, by player: what he came with first, and what he had when he was ready.</summary>
    readonly Dictionary<string, MatchLoadout> m_Brought = [];
    readonly HashSet<string> m_HavePicked = [];
    bool m_CountdownInitialized;
    double m_Spawned;

    /// <summary>On the host: nobody is waited for any more; bots take the seats that are left.</summary>
    public static event Action? OnAllPlayersReady;

    /// <summary>On every peer: every seat is taken, the match can be prepared.</summary>
    public static event Action? OnAllBotsReady;

    /// <summary>With the seconds left.</summary>
    public event Action<int>? OnCountDownChanged;

    public static WaitingRoom? Instance { get; private set; }

    /// <summary>Seats that are taken, those of bots included.</summary>
    [Networked] public partial int PlayerCount { get; set; }
    [Networked] public partial int BotCount { get; set; }

    /// <summary>Players have taken all seats.</summary>
    [Networked] public partial bool IsFull { get; private set; }

    /// <summary>Everybody is ready, these are the last seconds.</summary>
    [Networked] public partial bool Starting { get; private set; }

    /// <summary>Nobody gets a seat any more.</summary>
    [Networked] public partial bool GameStarted { get; private set; }
    [Networked(Default = nameof(m_LaunchGameCountdownDuration), Changed = nameof(OnCountDownChangedInternal))] public partial int CountDownTime { get; private set; }
    [Networked] public partial bool AreAllPlayersReady { get; private set; }
    [Networked(Changed = nameof(OnChangedAllBotsReady))] public partial bool AreAllBotsReady { get; set; }

    [Rpc(ENetworkRole.All, ENetworkRole.StateAuthority)] public partial void RPC_SwitchReady(PlayerRef player);

    /// <summary>Seats that the room waits for, those of bots included.</summary>
    public static int WaitingPlayerCount =>
        PBPlayFast.Instance.Live() is { SkipReady: true } ? MatchmakingData.BotCount + 1
        : MatchmakingData.Public && !Seating.IsSinglePlayer ? MatchmakingData.SlotCount
        : MatchmakingData.IsSoloDedicated ? c_SlotsOfSoloMatches
        : (PawBrawlRunner.Instance.Live()?.ConnectedPlayerCount ?? 0) + MatchmakingData.BotCount;

    /// <summary>On the host: one is left for a player.</summary>
    public bool HasFreeSeat => PlayerCount - BotCount < PawBrawlRunner.Instance!.SlotCount;

    /// <summary>Nobody who was matched and has not come yet is waited for any more, once all others are ready. Whoever comes sooner than games do gains nothing by it.</summary>
    public bool IsLate => CountDownTime < c_LaunchGameCountdownDuration - c_LatestArrival && m_SinceOpened > c_UsualArrival + c_LatestArrival;

    /// <summary>On the host, once the seats are given away: seconds for which those who were ready may still have to wait for others. The last seconds before a match cost nobody any.</summary>
    public float PatienceLeft => c_LatestReady - (IsForStrangers ? Math.Max(0, m_SinceReady - c_LaunchGameCountdownDurationWhenAllReady) : 0);

    /// <summary>Who is ready before the others' games can be there has not waited for them.</summary>
    bool IsTooSoon => IsForStrangers && m_SinceOpened < c_UsualArrival && !PawBrawlRunner.Instance!.HaveAllCome;

    /// <summary>The services have brought its players together.</summary>
    static bool IsForStrangers => MatchmakingData.Public && MatchmakingData.PlayersFromSessionConfig != null;

    /// <summary>A server has opened the match by itself.</summary>
    static bool IsForAnybody => PawBrawlGameManager.IsServer && MatchmakingData.Public && MatchmakingData.PlayersFromSessionConfig == null;

    /// <summary>The player at this program has come after the seats were given away.</summary>
    public bool IsTooLate => InNetworkPipeline && (GameStarted || IsFull && World.Clock.RealTime > m_Spawned + c_TimeToMakeRoom) && Runner!.IsPlayer && NetworkPlayerStatus.GetLocalNetworkPlayerStatus() == null;

    /// <summary>The stage of the waiting room has begun on this peer.</summary>
    public void Init()
    {
        if (PawBrawlGameManager.Instance is { SkipWaitingRoom: true }) StartReadyCountDown();
    }

    /// <summary>For the host.</summary>
    public void StartReadyCountDown()
    {
        if (!HasStateAuthority || Starting) return;
        (AreAllPlayersReady, Starting) = (true, true);
        m_ProgressTime = PawBrawlGameManager.Instance is { SkipWaitingRoom: true } or { SkipReadyCountdownWhenStandalone: true } ? c_AtOnce
            : Math.Max(c_LaunchGameCountdownDurationWhenAllReady, IsForAnybody ? c_ShortestOpen - m_SinceOpened : 0);
    }

    /// <summary>
    /// For the host. Among strangers nobody goes out and comes again with what beats his rivals, once he has seen what they bring. He may still pick
    /// weapon and ultimate, as all who are there, until he is ready.
    /// </summary>
    /// <param name="loadout">Nobody's when the services have not told.</param>
    public MatchLoadout Keep(string player, MatchLoadout loadout)
    {
        if (!IsForStrangers || loadout.PlayerName.Length == 0 || m_Brought.TryAdd(player, loadout)) return loadout;
        return HasPicked(player) ? m_Brought[player] : loadout with { Buddies = m_Brought[player].Buddies };
    }

    /// <summary>For the host: he was ready once. The game's own screen never takes that back.</summary>
    public bool HasPicked(string player) => m_HavePicked.Contains(player);

    /// <summary>For the host: everybody has left, whoever comes next has all the time again.</summary>
    public void WaitAnew()
    {
        m_ProgressTime = CountDownTime = c_LaunchGameCountdownDuration;
        AreAllPlayersReady = Starting = false;
        Init();
    }

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        Instance = this;
        m_Spawned = World.Clock.RealTime;
    }

    protected override void DespawnedCommon()
    {
        base.DespawnedCommon();
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    protected override void UpdateNetworkRemote()
    {
        base.UpdateNetworkRemote();
        IsFull = !HasFreeSeat;
        m_SinceOpened += Runner!.DeltaTime;
        if (PlayerCount <= BotCount || GameStarted) return; // bots wait for nobody
        m_SinceReady = Seating.IsAnybodyReady && !IsTooSoon ? m_SinceReady + Runner!.DeltaTime : 0;
        // Whoever comes late, or sits down and says nothing, keeps those who are ready no longer than he may need.
        if (m_SinceReady > 0 && IsForStrangers && Seating.IsNobodyOnHisWay) m_ProgressTime = Math.Min(m_ProgressTime, c_LatestReady - m_SinceReady);
        if (m_ProgressTime > 0)
        {
            m_ProgressTime -= Runner!.DeltaTime;
            CountDownTime = (int)m_ProgressTime;
        }
        if (CountDownTime >= 1 || (m_SinceCheck += Runner!.DeltaTime) < c_CheckEvery) return;
        m_SinceCheck = 0;
        CheckAllPlayerReady();
    }

    /// <summary>
    /// A private match waits for its players, however long, unless it was told not to; all others begin once it is known what
    /// everybody brings. Of the first matches, alone against bots, nobody knows yet that he should get ready.
    /// </summary>
    void CheckAllPlayerReady()
    {
        if (!MatchmakingData.Public && !MatchmakingData.ForceReady && !MatchmakingData.IsFTUE && !AreAllPlayersReady || !NetworkPlayerStatus.GetAllNetworkPlayerStatus().All(static seat => seat.IsFilled)) return;
        FireAllPlayersReady();
    }

    void FireAllPlayersReady()
    {
        TQLog.Info("All players are ready");
        (AreAllPlayersReady, GameStarted) = (true, true);
        MarkLatePlayers();
        OnAllPlayersReady?.Invoke();
    }

    /// <summary>Only who has kept others waiting is late. Where nobody was ready before the last seconds, all have let the countdown run.</summary>
    void MarkLatePlayers()
    {
        if (m_SinceReady < c_ShortWait) return;
        foreach (var seat in NetworkPlayerStatus.GetAllNetworkPlayerStatus()) seat.IsLate = seat is { IsBot: false, IsReady: false };
    }

    void OnCountDownChangedInternal()
    {
        if (m_CountdownInitialized)
        {
            if (Starting && CountDownTime <= c_LaunchGameCountdownDurationWhenAllReady && Runner!.IsPlayer) SFXManager.CreateSFX(new SoundEvent(EFmodEvent.Menu_TimerTick));
            OnCountDownChanged?.Invoke(CountDownTime);
        }
        m_CountdownInitialized = true;
    }

    void OnChangedAllBotsReady()
    {
        if (AreAllBotsReady) OnAllBotsReady?.Invoke();
    }

    /// <summary>Nobody switches another player, nor himself once the seats are given away.</summary>
    void ReceiveSwitchReady(PlayerRef player, RpcInfo info)
    {
        if (GameStarted || info.Source != player || NetworkPlayerStatus.GetNetworkPlayerStatus(player) is not { } seat) return;
        seat.IsReady = !seat.IsReady;
        if (!IsForStrangers || !seat.IsFilled || !m_HavePicked.Add(seat.PlayFabID)) return;
        if (m_Brought.TryGetValue(seat.PlayFabID, out var brought)) m_Brought[seat.PlayFabID] = brought with { Weapon = seat.Weapon, Ultimate = seat.Ultimate };
    }
}
