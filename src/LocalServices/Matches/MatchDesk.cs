using System.Net;
using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Content;
using PawBrawl.LocalServices.Profiles;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Matches;

/// <summary>Puts together what brings players into matches, and looks after it while nobody asks.</summary>
sealed class MatchDesk : IDisposable
{
    static readonly TimeSpan s_Beat = TimeSpan.FromSeconds(0.25);

    /// <summary>Whoever has just come still loads his lobby. Whoever has just gone may come back.</summary>
    static readonly TimeSpan s_Arrival = TimeSpan.FromSeconds(3), s_Farewell = TimeSpan.FromMinutes(1);

    readonly Lobby m_Lobby;
    readonly TimeProvider m_Clock;
    readonly LatencyBeacon m_Beacon;
    readonly ServerPool? m_Servers;
    readonly OwnersNews? m_News;
    readonly MatchOperations m_Operations;
    readonly MatchQueue m_Queue;
    readonly QueueOperations m_QueueOperations;
    readonly Region[] m_Regions;
    readonly CancellationTokenSource m_Stop = new();
    readonly Task m_Work;
    DateTimeOffset? m_IdleSince, m_LastIdle;

    public MatchDesk(LocalServerOptions options, Store store, Presence presence, Region[] regions, Passes passes, LocalServer server)
    {
        (m_Clock, m_Regions) = (options.Clock, regions);
        m_Beacon = new LatencyBeacon(IPAddress.Parse(options.Host), options.UdpPorts);
        if (options.News != null) m_News = new OwnersNews(presence, store, options.News);
        if (options.Launcher != null) m_Servers = new ServerPool(options.Launcher, store, options.Clock, passes.Key, server, options.Log, m_Stop.Token) { News = m_News };
        var rooms = new Rooms(host => m_Servers?.IsRunning(host) == true || presence.IsOnline(host));
        Parties = new Parties(IPAddress.Parse(options.Host), options.UdpPorts, passes.Key, options.Clock, options.Log, player => m_Servers?.MatchOf(player), options.KeepsParties ? store : null);
        m_Operations = new MatchOperations(m_Servers, rooms, Parties, passes, regions, m_Beacon);
        m_Lobby = new Lobby(presence, store, () => m_Servers?.Players ?? new HashSet<string>());
        m_Queue = new MatchQueue(m_Servers, m_Lobby.MightBringRivals, options.Clock, options.Log, m_Stop.Token);
        if (m_Servers != null) m_Servers.Over += m_Queue.TellOver;
        m_QueueOperations = new QueueOperations(m_Queue, m_Servers, regions);
        m_Work = Task.Run(() => Work(options.Log));
    }

    public Parties Parties { get; }

    public void AddTo(Operations api)
    {
        m_Operations.AddTo(api);
        m_QueueOperations.AddTo(api);
    }

    /// <summary>As <see cref="ServerPool.TellOver"/>.</summary>
    public void TellOver(string session, IReadOnlyDictionary<string, EConduct> players) => m_Servers?.TellOver(session, players);

    /// <summary>As <see cref="PaidFights.Pays"/>.</summary>
    public bool Pays(string player, string session, DateTimeOffset end) => m_Servers?.Pays(player, session, end) != false;

    /// <summary>Nobody is kept waiting for an answer any more.</summary>
    public void Stop() => m_Stop.Cancel();

    public void Dispose()
    {
        Stop();
        m_Work.Wait();
        Parties.Dispose();
        m_Servers?.Dispose();
        m_Beacon.Dispose();
    }

    async Task Work(Action<string> log)
    {
        using var timer = new PeriodicTimer(s_Beat);
        try
        {
            while (await timer.WaitForNextTickAsync(m_Stop.Token))
            {
                try
                {
                    m_Lobby.Look();
                    m_Queue.Move();
                    m_Servers?.TakeBackAbandoned();
                    KeepServerReady();
                    m_News?.Look();
                }
                catch (Exception e) { log($"Matches: {e}"); }
            }
        }
        catch (OperationCanceledException) { }
    }

    /// <summary>One server waits for the next match while anybody could ask for it: not while everybody plays. The machine's clock may be put right meanwhile.</summary>
    void KeepServerReady()
    {
        if (m_Servers == null) return;
        var now = m_Clock.GetUtcNow();
        bool isWanted = !m_Lobby.IsEmpty;
        if (isWanted) (m_IdleSince, m_LastIdle) = (m_IdleSince ?? now, now);
        else if ((now - m_LastIdle)?.Duration() > s_Farewell) m_IdleSince = null;
        if (m_IdleSince == null) m_Servers.KeepReady(m_Regions[0].Name, isWanted: false);
        else if (isWanted && (now - m_IdleSince)?.Duration() > s_Arrival) m_Servers.KeepReady(m_Regions[0].Name, isWanted: true);
    }
}
