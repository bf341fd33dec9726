using PawBrawl.App.Boot;
using PawBrawl.Backend.Hosted;
using PawBrawl.Menus.Party;
using PawBrawl.Netplay;
using PawBrawl.Online.Analytics;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Online.Session;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Matching;

/// <summary>
/// Searches a match for the player, or for the party that he leads: measures the regions, writes a ticket and follows it until
/// there is a match or the time is up. One in each scene that has a menu manager.
/// </summary>
public sealed partial class PlayFabMatchmaker : TQBehaviour
{
    /// <summary>Seconds between two questions about a ticket.</summary>
    public const float MinimalPollingInterval = 6;
    public const string FirstPlayFabTeamID = PawBrawlServerSessionCookie.c_FirstTeam, SecondPlayFabTeamID = PawBrawlServerSessionCookie.c_SecondTeam;
    const string c_TestingQoS = "TestingQoS", c_WaitingForMatch = nameof(ETicket.WaitingForMatch), c_Canceled = nameof(ETicket.Canceled), c_Matched = nameof(ETicket.Matched);
    const int c_DefaultGiveUp = 30;

    /// <summary>Seconds until a search that failed is tried again; each time it fails anew, twice as many.</summary>
    const float c_FirstPause = 0.5f, c_LongestPause = 8;

    /// <summary>After these there is no use in trying again.</summary>
    static readonly EPlayFabError[] s_FinalForAll = [EPlayFabError.InvalidEntity, EPlayFabError.QueueNotFound, EPlayFabError.Unauthorized, EPlayFabError.IncompatibleVersion],
        s_FinalForTickets = [.. s_FinalForAll, EPlayFabError.InvalidPlayerAttributes, EPlayFabError.InvalidMemberProfile, EPlayFabError.AttributesTooLarge, EPlayFabError.InvalidAttribute, EPlayFabError.MembershipLimitExceeded],
        s_FinalForCreating = [.. s_FinalForTickets, EPlayFabError.TooManyPlayersInTicket, EPlayFabError.BadRequest],
        s_FinalForJoining = [.. s_FinalForTickets, EPlayFabError.TicketNotFound, EPlayFabError.AlreadyJoinedTicket, EPlayFabError.TicketAlreadyCompleted],
        s_FinalForPolling = [.. s_FinalForAll, EPlayFabError.TicketNotFound, EPlayFabError.RequestTypeMismatch],
        s_ForgottenMatch = [.. s_FinalForAll, EPlayFabError.MatchNotFound];

    static string s_QueueName = "Main";

    readonly List<EntityKey> m_MembersToMatchWith = [];
    [Setting] float m_PollInterval = MinimalPollingInterval;
    Routine? m_Poll, m_Pause;
    float m_NextPause;
    string? m_TicketId;
    double m_StartTime;
    bool m_AskedToCancel;

    /// <summary>The services have been told to end the held ticket. Should the player go on after all, he needs a new one.</summary>
    bool m_IsWithdrawn;

    /// <summary>To be called once the held ticket has ended, if it ends without a match. None unless the party has changed.</summary>
    Action? m_EndedForParty;

    /// <summary>Questions that the services have not answered yet.</summary>
    int m_Open;

    /// <summary>The match, the player's team in it, and all its players.</summary>
    public static event Action<string, string?, IReadOnlyList<MatchmakingPlayer>>? OnMatchFound;
    public static event Action<string>? OnMatchmakingStatusChanged;
    public static event Action? OnMatchmakingCanceled, OnMatchmakingTicketExpired;

    /// <summary>Seconds that others have waited of late.</summary>
    public static event Action<double>? OnGetQueueStatisticsCompleted;

    /// <summary>The player has begun a search; members of his party join it by this id.</summary>
    public static event Action<string>? OnMatchmakingTicketCreated;

    public static PlayFabMatchmaker? Instance { get; private set; }

    /// <summary>Where the server of the found match stands.</summary>
    public static string? CurrentRegion { get; set; }

    /// <summary>Until a match is found, or there is a server, or there will be neither.</summary>
    public static bool IsMatchmaking { get; private set; }

    /// <summary>The search of the party's leader, to be joined in place of one's own.</summary>
    public static string? TicketToJoin
    {
        get;
        set
        {
            field = value;
            TQLog.Info(string.IsNullOrEmpty(value) ? "Ticket to join has been reset" : $"Ticket to join has been set: {value}");
        }
    }

    /// <summary>Seconds after which a search ends without a match.</summary>
    public static int GiveUpAfterSeconds => ClientPlayFabManager.TitleData?.Gameplay?.MatchmakingDuration ?? c_DefaultGiveUp;

    /// <summary>In the league, if known. It decides how long a player who searches alone waits.</summary>
    [NotSetting] public EZenithLeagueRankType? PlayerRank { get; set; }
    public string? LastKnownState { get; private set; }

    /// <summary>No request is open whose answer would end a cancelled search.</summary>
    bool IsIdle => m_Open == 0 && m_Poll == null;

    /// <summary>Whoever came to the party later has no part in the search.</summary>
    public bool HasBegunBefore(double arrival) => m_StartTime < arrival;

    /// <summary>Begins a search, or goes on with the one that is being cancelled.</summary>
    public void StartMatchmaking(string queueName)
    {
        m_StartTime = World.Clock.RealTime;
        if (m_AskedToCancel)
        {
            TQLog.Info("Continuing matchmaking");
            m_AskedToCancel = false;
        }
        else if (IsMatchmaking && !IsIdle) TQLog.Error("Matchmaking is already in progress, or it is being canceled");
        else if (!ClientPlayFabManager.IsLogged)
        {
            TQLog.Error("Could not create matchmaking ticket, user is not logged in");
            Cancel();
        }
        else
        {
            (s_QueueName, IsMatchmaking, m_NextPause) = (queueName, true, c_FirstPause);
            TQLog.Info($"Starting matchmaking on queue `{queueName}`");
            FindMembersToMatchWith();
            Begin();
        }
    }

    /// <summary>Takes effect with the next answer of the services; nobody waits for a server any longer.</summary>
    /// <param name="analytics">The player wanted it, which is reported.</param>
    public void AskForceCancelMatchmaking(bool analytics)
    {
        if (m_AskedToCancel) return;
        m_AskedToCancel = true;
        Tell(c_Canceled);
        if (analytics) AmplitudeAnalytics.Instance.SendGameStartFailed(0, "User: Cancel", EPawBrawlMap.None, EMatchmakingRange.None);
        // The services keep the server for a while: whoever searches again gets it.
        if (m_AwaitedServer != null) EndIfCancelled();
        else if (IsIdle) Cancel();
        // The services answer the open question about the ticket at once then.
        else if (m_Poll != null && m_TicketId != null)
        {
            m_IsWithdrawn = true;
            new CancelMatchmakingTicket(s_QueueName, m_TicketId).Send(static _ => { }, static _ => { });
        }
    }

    /// <summary>
    /// The player's party is no longer the one that searches. A match that has been found by then stays: strangers are on their way there, and
    /// whoever lets them wait soon plays with nobody.
    /// </summary>
    public void EndForParty(Action? ended = null)
    {
        if (m_AskedToCancel || LastKnownState == c_Matched) return;
        if (m_Poll == null || m_TicketId == null)
        {
            AskForceCancelMatchmaking(analytics: true);
            ended?.Invoke();
            return;
        }
        m_EndedForParty = ended ?? (static () => { });
        new CancelMatchmakingTicket(s_QueueName, m_TicketId).Send(static _ => { }, static _ => { });
    }

    public static void AskForTimeToMatchStatistics() => new GetQueueStatistics(s_QueueName).Send(static statistics =>
    {
        if (statistics.AverageSeconds is { } average) OnGetQueueStatisticsCompleted?.Invoke(average);
        else TQLog.Warning("Queue time to match statistics are not available");
    }, static error => TQLog.Warning($"Problems occured while getting queue statistics:\n{error.GenerateErrorReport()}"));

    /// <summary>Ends the search at once.</summary>
    public void Cancel()
    {
        string? ticketId = m_TicketId;
        m_Pause?.Stop();
        EndTicket();
        if (ticketId != null)
        {
            new CancelMatchmakingTicket(s_QueueName, ticketId).Send(static _ => TQLog.Info("Matchmaking canceled!"),
                static error => TQLog.Warning($"Problems occured while canceling matchmaking:\n{error.GenerateErrorReport()}"));
        }
        IsMatchmaking = m_AskedToCancel = false;
        OnMatchmakingCanceled?.Invoke();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (Instance.Live() != null)
        {
            Object.Destroy();
            return;
        }
        (Instance, IsMatchmaking) = (this, false);
        if (m_PollInterval >= MinimalPollingInterval) return;
        TQLog.Warning($"Polling ticket interval should be at least {MinimalPollingInterval} seconds, defaulting to {MinimalPollingInterval}");
        m_PollInterval = MinimalPollingInterval;
    }

    /// <summary>The player goes elsewhere, and his search with him.</summary>
    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (!ReferenceEquals(Instance, this)) return;
        (Instance, TicketToJoin) = (null, null);
        if (!World.IsRunning) return;
        if (IsMatchmaking)
        {
            // Also a ticket that the services have not confirmed yet: other players would wait for this one.
            new CancelAllMatchmakingTickets(s_QueueName).Send(static _ => { }, static _ => { });
            IsMatchmaking = false;
            OnMatchmakingCanceled?.Invoke();
        }
        if (m_AwaitedServer != null) CompleteRequest(null);
    }

    void FindMembersToMatchWith()
    {
        m_MembersToMatchWith.Clear();
        if (!FusionPartyManager.IsActive)
        {
            TQLog.Info("Starting matchmaking alone.");
            return;
        }
        m_MembersToMatchWith.AddRange(FusionPartyManager.CurrentMembers.Values.Where(static member => member.PlayFabEntityID != ClientPlayFabManager.EntityId)
            .Select(static member => new EntityKey(member.PlayFabEntityID, ClientPlayFabManager.c_PlayFabAccountEntityType)));
        TQLog.Info($"Starting matchmaking with {m_MembersToMatchWith.Count} other member(s)");
    }

    /// <summary>However often something fails, all attempts together last no longer than one search.</summary>
    void Begin()
    {
        m_Pause?.Stop();
        if (World.Clock.RealTime > m_StartTime + GiveUpAfterSeconds)
        {
            Expire();
            return;
        }
        Tell(c_TestingQoS);
        Ask(new CancelAllMatchmakingTickets(s_QueueName), _ => MeasureRegions(), _ => MeasureRegions());
    }

    async void MeasureRegions()
    {
        m_Open++;
        var latencies = await PlayFabQosHelper.MeasureRegions();
        m_Open--;
        if (this == null) return;
        if (latencies == null || m_AskedToCancel)
        {
            TryAgain();
            return;
        }
        TQLog.Info($"Starting matchmaking on queue `{s_QueueName}`");
        SubmitTicket(latencies);
        MatchmakingData.NetworkGameMode = EGameMode.Client;
    }

    void TryAgainUnless(PlayFabError error, EPlayFabError[] final, string text)
    {
        TQLog.Error($"{text}\n{error.GenerateErrorReport()}");
        if (error.Error == EPlayFabError.IncompatibleVersion) Main.PopUpError(Localization.GetLocalizedText("OtherVersion"), error.GenerateErrorReport());
        if (final.Contains(error.Error)) Cancel();
        else TryAgain();
    }

    /// <summary>After a pause, unless the search was cancelled meanwhile.</summary>
    void TryAgain()
    {
        if (m_AskedToCancel)
        {
            Cancel();
            return;
        }
        // Hundreds whose services falter at the same moment do not come back at the same moment.
        float left = (float)(m_StartTime + GiveUpAfterSeconds - World.Clock.RealTime), pause = m_NextPause * Lehmer.Range(0.5f, 1.5f);
        m_NextPause = Math.Min(2 * m_NextPause, c_LongestPause);
        m_Pause = CoroutineManager.DelayRealtime(Math.Min(pause, left), Begin, this);
    }

    void Tell(string status)
    {
        LastKnownState = status;
        OnMatchmakingStatusChanged?.Invoke(status);
    }

    /// <summary>Answers that come after the scene has ended find nobody.</summary>
    void Ask<T>(HostedRequest<T> request, Action<T> onSuccess, Action<PlayFabError> onError)
    {
        m_Open++;
        request.Send(answer =>
        {
            m_Open--;
            if (this != null) onSuccess(answer);
        }, error =>
        {
            m_Open--;
            if (this != null) onError(error);
        });
    }
}
