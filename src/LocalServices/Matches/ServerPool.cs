using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Accounts;
using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Hosted;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Matches;

/// <summary>A server that players can join.</summary>
sealed record OpenedServer(string Id, string SessionId);

/// <summary>
/// The running match servers. Each runs one match and ends with it; one more is kept ready, because a start takes seconds.
/// They are known to this process only: servers whose services are gone end by themselves.
/// </summary>
sealed partial class ServerPool(IServerLauncher launcher, Store store, TimeProvider clock, byte[] ticketKey, LocalServer services, Action<string> log, CancellationToken stop) : IDisposable
{
    /// <summary>A server asks again after this time, so that it notices when the services are gone.</summary>
    static readonly TimeSpan s_AskAgainAfter = TimeSpan.FromSeconds(8);

    /// <summary>Less than games wait for an answer.</summary>
    static readonly TimeSpan s_LongestAnswer = TimeSpan.FromSeconds(16);

    /// <summary>A busy machine needs far longer than the usual seconds.</summary>
    static readonly TimeSpan s_LongestStart = TimeSpan.FromSeconds(75);

    /// <summary>One that has waited for so long is replaced, before its token ends in the middle of a match.</summary>
    static readonly TimeSpan s_LongestWait = TimeSpan.FromHours(4);

    /// <summary>A server that cannot run is not started over and over.</summary>
    static readonly TimeSpan s_PauseAfterFault = TimeSpan.FromSeconds(20);

    /// <summary>In which players who were brought together come to a server that is open.</summary>
    static readonly TimeSpan s_TimeToCome = TimeSpan.FromSeconds(20);

    /// <summary>So long a player gets the same server again, should he ask anew before anybody has entered it.</summary>
    static readonly TimeSpan s_StaysNew = TimeSpan.FromSeconds(30);

    /// <summary>In place of an address, for the one that is to be ready.</summary>
    const string c_Ready = "";

    sealed class Server(string id, string region)
    {
        public readonly string Id = id, Region = region;
        public readonly CancellationTokenSource Stop = new();

        /// <summary>Done when somebody needs it.</summary>
        public readonly TaskCompletionSource<MatchOrder> Order = new(TaskCreationOptions.RunContinuationsAsynchronously);

        /// <summary>Done with true when players can join, with false when it has ended.</summary>
        public readonly TaskCompletionSource<bool> Opened = new(TaskCreationOptions.RunContinuationsAsynchronously);

        /// <summary>Done when it no longer keeps the processors busy.</summary>
        public readonly TaskCompletionSource HasStarted = new(TaskCreationOptions.RunContinuationsAsynchronously);

        /// <summary>Not yet while it waits for its turn.</summary>
        public DateTimeOffset Started = DateTimeOffset.MaxValue;

        public DateTimeOffset Ordered;

        /// <summary>When players could join; none before that.</summary>
        public DateTimeOffset? OpenedAt;
        public IReadOnlyList<Asker> Askers = [];

        /// <summary>Of the askers, those who have come, once that is known.</summary>
        public IReadOnlyList<Asker>? Fighters;

        /// <summary>Who is in its fight; none before that.</summary>
        public HashSet<string>? Here;

        /// <summary>It has told how its match ended.</summary>
        public bool IsOver;

        /// <summary>Its players who know the way. Others may have been named without their will.</summary>
        public readonly HashSet<string> OnTheirWay = [], HaveLooked = [];
        public Task Run = Task.CompletedTask;

        public bool IsFree => !Order.Task.IsCompleted;
    }

    /// <summary>Of late, by address.</summary>
    readonly RateLimit m_Matches = new(clock, Limits.OfAddress.Matches);

    /// <summary>By address. Who asks for servers and does not go there gets them later than others.</summary>
    readonly RateLimit m_InVain = new(clock, Limits.OfAddress.ServersInVain);

    /// <summary>Those that start: many at once would take as long as one after the other, and hold up the matches that run. Addresses take turns.</summary>
    readonly Desk m_Starts = new(Math.Max(2, Environment.ProcessorCount), countsTime: false);

    /// <summary>Before it, for addresses that have some already: a quarter of the processors is enough for one of them, and nobody else's start takes longer.</summary>
    readonly Desk m_MoreStarts = new(Math.Max(1, Environment.ProcessorCount / 2), countsTime: false);

    readonly Lock m_Lock = new();
    readonly Dictionary<string, Server> m_Servers = [];
    readonly List<Task> m_Runs = [];
    DateTimeOffset m_NotBefore;
    string m_Version = "";
    bool m_IsClosed;

    public OwnersNews? News { private get; init; }

    public int Count { get { lock (m_Lock) return m_Servers.Count; } }

    /// <summary>Gives a match to a server.</summary>
    /// <param name="askers">Whose share of the servers it takes.</param>
    /// <returns>None when the caller is to ask again: the server still starts, or an earlier one of the askers still ends.</returns>
    /// <exception cref="ApiError">No server could be had.</exception>
    public async Task<OpenedServer?> Open(MatchOrder order, IReadOnlyList<Asker> askers)
    {
        // A server that dies on the way is no reason to send players home.
        for (int attempt = 0; attempt < 2; attempt++)
        {
            Server? server;
            Task[] earlier = [];
            lock (m_Lock)
            {
                server = m_Servers.Values.FirstOrDefault(known => IsFor(known, order, askers));
                if (server == null) earlier = EarlierOf(askers);
                if (server == null && earlier.Length == 0 && !HasShare(askers)) earlier = [(order.IsPaid ? TakeIdleRoom(askers) : null) ?? throw AllTaken()];
                if (server == null && earlier.Length == 0)
                {
                    var (address, count) = askers.Select(asker => (asker.Address, Count: m_Servers.Values.Count(known => known.Askers.Any(other => other.Address == asker.Address)))).MinBy(share => (m_InVain.IsSpent(share.Address), share.Count));
                    bool isDoubtful = m_InVain.IsSpent(address);
                    // Friends wait for each other in their room anyway; others would wait longer for their match. When no other can start, anybody has it.
                    server = (order.IsPaid && count < Limits.OfAddress.ReadyServers && !isDoubtful || m_Servers.Count >= Limits.OfAll.Servers ? m_Servers.Values.FirstOrDefault(known => known.IsFree && known.Region == order.Region) : null) ?? Start(order.Region, address, isOneMore: count > 0 || isDoubtful);
                    (server.Ordered, server.Askers) = (clock.GetUtcNow(), askers);
                    foreach (string each in askers.Select(static asker => asker.Address).Distinct()) m_Matches.Add(each);
                    server.Order.TrySetResult(order);
                }
            }
            if (server == null)
            {
                await Task.WhenAny([.. earlier, Task.Delay(s_LongestAnswer, stop)]);
                return stop.IsCancellationRequested ? throw AllTaken() : null;
            }
            try
            {
                if (await server.Opened.Task.WaitAsync(s_LongestAnswer)) return new(server.Id, server.Order.Task.Result.SessionId);
            }
            catch (TimeoutException)
            {
                var since = server.Started > server.Ordered ? server.Started : server.Ordered;
                if (clock.GetUtcNow() - since < s_LongestStart) return null;
                server.Stop.Cancel();
                break;
            }
        }
        throw new ApiError("NO_SERVER", "@Refused.NoServer", EPlayFabError.MultiplayerServerError);
    }

    /// <summary>Whether they can have a match besides those that they have, and nobody waits in vain for others from where they are.</summary>
    public bool HasRoomFor(IReadOnlyList<Asker> askers)
    {
        lock (m_Lock) return askers.All(asker => ServersOf(asker.Player).Count(server => !HasNotBegun(server, s_UsualGathering)) < Limits.OfPlayer.Servers && !AreAwaited(asker.Address));
    }

    /// <summary>Whether a server would be theirs now. Those who search wait for it; alone one is told that there is none.</summary>
    public bool HasServerFor(IReadOnlyList<Asker> askers)
    {
        lock (m_Lock) return HasShare(askers);
    }

    /// <summary>No server would let in a game of another version. Nothing is known before the first server has asked.</summary>
    public void CheckVersion(string version)
    {
        lock (m_Lock)
            if (m_Version != "" && version != m_Version) throw MatchQueue.Refuse(EPlayFabError.IncompatibleVersion, $"The match servers run version {m_Version} of the game.");
    }

    /// <summary>A server asks what to run.</summary>
    /// <param name="version">That of its program.</param>
    /// <returns>None when it is to ask again.</returns>
    /// <exception cref="ApiError">It is to end.</exception>
    public async Task<MatchOrder?> AwaitOrder(string id, string version)
    {
        var server = Find(id);
        lock (m_Lock) m_Version = version;
        if (server.IsFree && clock.GetUtcNow() - server.Started > s_LongestWait) throw ApiError.NotSignedIn();
        var order = server.Order.Task;
        if (server.IsFree) server.HasStarted.TrySetResult();
        if (await Task.WhenAny(order, Task.Delay(s_AskAgainAfter, stop)) == order) return await order;
        return stop.IsCancellationRequested ? throw ApiError.NotSignedIn() : null;
    }

    /// <summary>What the server was told to run.</summary>
    public MatchOrder OrderOf(string id) => Find(id) is { IsFree: false } server ? server.Order.Task.Result : throw ApiError.Invalid("Nobody has asked this server for a match.");

    /// <summary>Its players can join.</summary>
    public void SetOpen(string id)
    {
        var server = Find(id);
        lock (m_Lock) server.OpenedAt ??= clock.GetUtcNow();
        if (server.Opened.TrySetResult(true)) News?.TellMatch("match opens", server.Order.Task.Result.Players);
        server.HasStarted.TrySetResult();
    }

    public bool IsRunning(string id)
    {
        lock (m_Lock) return m_Servers.ContainsKey(id);
    }

    /// <summary>Makes sure that one waits for a match, or none.</summary>
    public void KeepReady(string region, bool isWanted)
    {
        lock (m_Lock)
        {
            var free = m_Servers.Values.Where(server => server.IsFree).ToList();
            if (!isWanted) free.ForEach(server => server.Stop.Cancel());
            else if (free.Count == 0 && m_Servers.Count < Limits.OfAll.Servers && clock.GetUtcNow() > m_NotBefore) Start(region, c_Ready);
        }
    }

    /// <summary>Ends all servers and waits until they are gone.</summary>
    public void Dispose()
    {
        Task[] runs;
        lock (m_Lock)
        {
            m_IsClosed = true;
            foreach (var server in m_Servers.Values) server.Stop.Cancel();
            runs = [.. m_Runs];
        }
        Task.WaitAll(runs);
    }

    Server Find(string id)
    {
        lock (m_Lock) return m_Servers.GetValueOrDefault(id) ?? throw ApiError.NotSignedIn();
    }

    /// <summary>Whoever asks again gets the same one: the first answer may have got lost, or he has changed his mind twice.</summary>
    bool IsFor(Server known, MatchOrder order, IReadOnlyList<Asker> askers)
    {
        if (known.IsFree) return false;
        var own = known.Order.Task.Result;
        return own.SessionId == order.SessionId || askers.Count == 1 && known.Askers.SequenceEqual(askers) && known.OnTheirWay.Count == 0 && clock.GetUtcNow() - known.Ordered < s_StaysNew
            && own.SessionCookie == order.SessionCookie && own.Region == order.Region && own.Players.SequenceEqual(order.Players);
    }

    /// <param name="without">As if that one had ended.</param>
    bool HasShare(IReadOnlyList<Asker> askers, Server? without = null)
    {
        var taken = m_Servers.Values.Where(known => known.Askers.Count > 0 && known != without).Select(static known => known.Askers).ToList();
        return ServerShares.AllowOneMore(taken, askers, Limits.OfAll.Servers);
    }

    /// <summary>
    /// Matches of which one must end before this player gets another server. He does not wait for those that others play on without him, and
    /// players who were brought together wait for none.
    /// </summary>
    Task[] EarlierOf(IReadOnlyList<Asker> askers) =>
        askers is [var alone] && ServersOf(alone.Player).FindAll(static own => own.Askers.Count == 1) is var own && own.Count >= Limits.OfPlayer.Servers ? [.. own.Select(static known => known.Run)] : [];

    List<Server> ServersOf(string player) => [.. m_Servers.Values.Where(known => known.Askers.Any(asker => asker.Player == player))];

    static ApiError AllTaken() => new("NO_SERVER", "@Refused.ServersTaken", EPlayFabError.MultiplayerServerError);

    /// <param name="queue">Whose turn it has to wait for.</param>
    /// <param name="isOneMore">There are some already for those who stand there.</param>
    Server Start(string region, string queue, bool isOneMore = false)
    {
        if (m_IsClosed || m_Servers.Count >= Limits.OfAll.Servers) throw AllTaken();
        var server = new Server(Guid.NewGuid().ToString(), region);
        m_Servers.Add(server.Id, server);
        m_Runs.RemoveAll(run => run.IsCompleted);
        m_Runs.Add(server.Run = Task.Run(() => Run(server, queue, isOneMore)));
        return server;
    }

    async Task Run(Server server, string queue, bool isOneMore)
    {
        try
        {
            using var turn = isOneMore ? await m_MoreStarts.Enter(queue) : null;
            using var place = await m_Starts.Enter(queue);
            _ = server.HasStarted.Task.ContinueWith(_ =>
            {
                place.Dispose();
                turn?.Dispose();
            }, TaskScheduler.Default);
            server.Stop.Token.ThrowIfCancellationRequested();
            server.Started = clock.GetUtcNow();
            server.Stop.CancelAfter(MatchServers.Lifetime);
            string token = store.Write(data => MatchServers.Register(data, server.Id));
            await launcher.Run(new ServerTerms(server.Id, server.Region, services.PublicAddress, services.Address, token, ticketKey), server.Stop.Token);
        }
        catch (Exception e)
        {
            // Whatever becomes of it when the services end is no fault.
            if (e is not OperationCanceledException && !stop.IsCancellationRequested) log($"A match server could not run: {e.Message}");
        }
        lock (m_Lock)
        {
            m_Servers.Remove(server.Id);
            if (server.OpenedAt != null && (server.OnTheirWay.Count == 0 || server.Here == null && server.Order.Task.Result.IsPaid))
                foreach (string address in server.Askers.Select(static asker => asker.Address).Distinct()) m_InVain.Add(address);
            // Its fight has never begun, and there was time to come: whoever asked nobody for the way has let the others wait.
            if (server is { Fighters: null, Askers.Count: > 1 } && clock.GetUtcNow() - server.OpenedAt > s_TimeToCome && !stop.IsCancellationRequested)
                foreach (var absent in server.Askers.Where(asker => !server.OnTheirWay.Contains(asker.Player))) Judge(server, absent, EConduct.Absent);
            if (server.IsFree && !server.Stop.IsCancellationRequested) m_NotBefore = clock.GetUtcNow() + s_PauseAfterFault;
        }
        if (!server.IsFree) m_PaidFights.End(server.Order.Task.Result.SessionId);
        if (!server.Opened.TrySetResult(false)) News?.TellMatch("match closes", server.Order.Task.Result.Players);
        store.Note(data => MatchServers.End(data, server.Id));
    }
}
