using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Accounts;
using PawBrawl.LocalServices.Api;

namespace PawBrawl.LocalServices.Matches;

/// <summary>A match that the queue has brought about. Its id is the session's too.</summary>
sealed record FoundMatch(string Id, Pair Pair, DateTimeOffset Found)
{
    public string Region => Pair.Region;

    /// <summary>Whether its players have won it, once it is over. For who was late or has gone it counts as lost: he may want his side to lose.</summary>
    public IReadOnlyDictionary<string, bool> HaveWon { get; set; } = new Dictionary<string, bool>();
    public IReadOnlyList<(Searcher Player, string TeamId)> Members { get; } = [.. Pair.Tickets.SelectMany((ticket, i) => ticket.Members.Select(member => (member, Pair.Teams[i].ToString())))];
}

/// <summary>Everybody who searches. Kept in memory: whoever searched when the services ended asks again.</summary>
/// <param name="servers">None where nobody can play anyway.</param>
/// <param name="couldJoin">Whether somebody besides these players is there who might search too.</param>
sealed class MatchQueue(ServerPool? servers, Func<IReadOnlyList<Asker>, bool> couldJoin, TimeProvider clock, Action<string> log, CancellationToken stop)
{
    public const int c_MostMembers = 3;

    /// <summary>The one that pays: whoever has the usual game can be met there. In any other, friends could arrange to be among themselves.</summary>
    public const string c_Main = "Main";

    /// <summary>Less than the six seconds after which games ask again.</summary>
    static readonly TimeSpan s_LongestPoll = TimeSpan.FromSeconds(5.5);

    /// <summary>Whose game has not asked for so long has closed it, or its line is broken: nobody is to meet him.</summary>
    static readonly TimeSpan s_LongestSilence = TimeSpan.FromSeconds(20);

    /// <summary>How long tickets and matches can still be asked for.</summary>
    static readonly TimeSpan s_Memory = TimeSpan.FromMinutes(5);

    /// <summary>How long it matters who has fought whom.</summary>
    static readonly TimeSpan s_Rivalry = TimeSpan.FromHours(1);

    /// <summary>So long a party's search waits for members who do not join it. They may still do so until a match is found.</summary>
    static readonly TimeSpan s_LongestGathering = TimeSpan.FromSeconds(8);

    /// <summary>The same for whoever has waited in vain within the last ten minutes: a member could hold up each of his searches.</summary>
    static readonly TimeSpan s_NextGathering = TimeSpan.FromSeconds(3);

    const int c_Remembered = 50;

    /// <summary>So many more matches than they have won two have lost on the same side within that time. Two who win as often are not held apart.</summary>
    const int c_Unlucky = 2;

    /// <summary>Searches that are known of a player: his present one, and those before it for answers that are still on their way.</summary>
    const int c_MostOwn = 4;
    const string c_Nobody = "Nobody else was found.", c_Withdrawn = "The search was ended.";

    readonly Lock m_Lock = new();
    readonly Dictionary<string, Ticket> m_Tickets = [];

    /// <summary>Those that are not over yet, and some that have just ended.</summary>
    readonly List<Ticket> m_Open = [];

    /// <summary>The searches that each player has begun or joined lately, by his entity, the newest last.</summary>
    readonly Dictionary<string, Queue<Ticket>> m_Own = [];
    readonly Dictionary<string, FoundMatch> m_Matches = [];
    readonly Queue<double> m_Times = [];

    /// <summary>By who began the search.</summary>
    readonly RateLimit m_InVain = new(clock, Limits.OfPlayer.LonelySearches), m_Hopes = new(clock, Limits.OfPlayer.Hopes), m_CalledOff = new(clock, Limits.OfPlayer.CalledOff);

    /// <summary>Seconds until a match was found, of late; none before the first.</summary>
    public double? AverageTime { get { lock (m_Lock) return m_Times.Count > 0 ? m_Times.Average() : null; } }

    public string Create(string queue, Searcher creator, IReadOnlyList<string> others, TimeSpan giveUpAfter)
    {
        if (others.Count >= c_MostMembers) throw Refuse(EPlayFabError.TooManyPlayersInTicket, $"At most {c_MostMembers} players search together.");
        lock (m_Lock)
        {
            var ticket = new Ticket(queue, [.. others.Prepend(creator.Entity).Distinct()], clock.GetUtcNow(), giveUpAfter) { HasToWait = m_CalledOff.IsSpent(creator.Asker.Player) };
            End(creator.Entity);
            m_Tickets.Add(ticket.Id, ticket);
            m_Open.Add(ticket);
            Admit(ticket, creator);
            return ticket.Id;
        }
    }

    public void Join(string queue, string id, Searcher player)
    {
        lock (m_Lock)
        {
            var ticket = Find(queue, id, player.Entity);
            if (ticket.Members.Exists(member => member.Entity == player.Entity)) throw Refuse(EPlayFabError.AlreadyJoinedTicket, "You are in this search already.");
            if (ticket.Status is not (ETicket.WaitingForPlayers or ETicket.WaitingForMatch)) throw Refuse(EPlayFabError.TicketAlreadyCompleted, "This search has ended.");
            End(player.Entity);
            Admit(ticket, player);
        }
    }

    /// <summary>How the search stands. Waits a while for something new, so that players hear of their match at once.</summary>
    public async Task<Ticket> Follow(string queue, string id, string entity)
    {
        Ticket ticket;
        Task changed;
        lock (m_Lock)
        {
            ticket = Find(queue, id, entity);
            ticket.LastAsked = clock.GetUtcNow();
            changed = ticket.Changed;
        }
        for (var end = Task.Delay(s_LongestPoll, stop); !ticket.IsOver && await Task.WhenAny(changed, end) == changed;)
            lock (m_Lock) changed = ticket.Changed;
        return ticket;
    }

    public FoundMatch MatchOf(string id, string entity)
    {
        lock (m_Lock)
        {
            if (m_Matches.GetValueOrDefault(id) is not { } match || match.Members.FirstOrDefault(member => member.Player.Entity == entity).Player is not { } player) throw Refuse(EPlayFabError.MatchNotFound, "There is no such match.");
            servers?.TellLooked(id, player.Asker.Player);
            return match;
        }
    }

    /// <summary>Nobody of the party searches on.</summary>
    public void Cancel(string queue, string id, string entity)
    {
        lock (m_Lock)
            if (Find(queue, id, entity) is { IsOver: false, Status: not ETicket.WaitingForServer } ticket) CallOff(ticket);
    }

    public void CancelAll(string entity)
    {
        lock (m_Lock) End(entity);
    }

    /// <summary>A match is over. If players of several searches have fought in it, it pays for them to wait for others again: who was only found may never have come, or gone at once.</summary>
    public void TellOver(string match, IReadOnlyDictionary<string, EConduct> players)
    {
        lock (m_Lock)
        {
            if (m_Matches.GetValueOrDefault(match) is not { } known) return;
            known.HaveWon = players.ToDictionary(static player => player.Key, static player => player.Value == EConduct.Won);
            var come = known.Pair.Tickets.Where(ticket => ticket.Askers.Any(asker => players.TryGetValue(asker.Player, out var conduct) && conduct is EConduct.Fought or EConduct.Won)).ToList();
            if (come.Count < 2) return;
            foreach (string hopeful in come.Select(HopefulOf).Where(m_Hopes.IsSpent)) m_Hopes.TakeBack(hopeful);
        }
    }

    /// <summary>Brings players together and ends searches that lead nowhere. To be called several times a second.</summary>
    public void Move()
    {
        var now = clock.GetUtcNow();
        lock (m_Lock)
        {
            m_Open.RemoveAll(static ticket => ticket.IsOver);
            foreach (var (player, own) in m_Own.Where(known => known.Value.All(ticket => now - ticket.GivesUp > s_Memory)).ToList())
            {
                while (own.Count > 0) ForgetOldest(player, own);
                m_Own.Remove(player);
            }
            foreach (var old in m_Matches.Values.Where(match => now - match.Found > s_Rivalry).ToList()) m_Matches.Remove(old.Id);
            // Who has begun far in the future would search for hours: the machine's clock was put back.
            foreach (var ticket in In(ETicket.WaitingForPlayers, ETicket.WaitingForMatch))
                if (now - ticket.LastAsked > s_LongestSilence || ticket.Created - now > s_LongestSilence) ticket.Set(ETicket.Canceled, reason: c_Withdrawn);
            foreach (var ticket in In(ETicket.WaitingForPlayers)) GoOnWithoutTheMissing(ticket, now);
            foreach (var ticket in In(ETicket.WaitingForMatch))
                if (servers?.MustPlayAlone(ticket.Askers) == true || Pairing.FitsNobody(ticket)) ticket.Set(ETicket.Canceled, reason: c_Nobody);
            var kinds = In(ETicket.WaitingForMatch).CountBy(Pairing.KindOf).ToDictionary();
            BringTogether(In(ETicket.WaitingForMatch), now);
            foreach (var ticket in In(ETicket.WaitingForMatch, ETicket.WaitingForPlayers))
                if (now >= ticket.GivesUp + ticket.Grace || ticket.Status == ETicket.WaitingForMatch && IsLonely(ticket, isAlone: kinds[Pairing.KindOf(ticket)] == 1, now))
                    ticket.Set(ETicket.Canceled, reason: c_Nobody);
        }
    }

    /// <summary>
    /// Nobody is there who might play with him, or nobody has come. Friends who press Play together always find each other; for longer he waits
    /// only while that pays. Somebody who stands in his lobby, or searches so that he fits nobody, would otherwise hold up each of his matches.
    /// </summary>
    /// <param name="isAlone">Nobody else searches who could fit.</param>
    bool IsLonely(Ticket ticket, bool isAlone, DateTimeOffset now)
    {
        if (isAlone && !couldJoin(ticket.Askers)) return true;
        if (ticket.Hopes || (now - ticket.Created - ticket.Grace).TotalSeconds <= Pairing.c_Patience) return false;
        // Anybody can search in queues of his own: to remember thousands who do would push out the others.
        string hopeful = HopefulOf(ticket);
        if (ticket.Queue != c_Main || m_Hopes.IsSpent(hopeful)) return true;
        m_Hopes.Add(hopeful);
        ticket.Hopes = true;
        return false;
    }

    /// <summary>Who has begun the search; for new guests their network address, as a program can be thousands of them.</summary>
    static string HopefulOf(Ticket ticket) => ticket.Members[0].Asker is { IsNew: false, Player: var player } ? player : ticket.Members[0].Asker.Address;

    List<Ticket> In(params ETicket[] status) => [.. m_Open.Where(ticket => status.Contains(ticket.Status))];

    void GoOnWithoutTheMissing(Ticket ticket, DateTimeOffset now)
    {
        string leader = ticket.Expected[0];
        if (now - ticket.Created <= (m_InVain.IsSpent(leader) ? s_NextGathering : s_LongestGathering)) return;
        m_InVain.Add(leader);
        ticket.Set(ETicket.WaitingForMatch);
    }

    /// <summary>Players who still have too many matches, and matches for which no server is left, wait for the next time.</summary>
    void BringTogether(List<Ticket> waiting, DateTimeOffset now)
    {
        foreach (var pair in Pairing.Find(waiting.Where(ticket => servers?.HasRoomFor(ticket.Askers) != false), now, HaveFought, AreUnlucky))
            if (servers?.HasServerFor([.. pair.Tickets.SelectMany(static ticket => ticket.Askers)]) != false) Begin(pair, now);
    }

    bool HaveFought(string one, string other) => m_Matches.Values.Any(match => SideOf(match, one) is { } side && SideOf(match, other) is { } another && side != another);

    bool AreUnlucky(string one, string other) => m_Matches.Values.Where(match => match.Pair.Mode == Pairing.c_Teams && SideOf(match, one) is { } side && side == SideOf(match, other))
        .Sum(match => (HasWon(match, one), HasWon(match, other)) switch { (false, false) => 1, (true, true) => -1, _ => 0 }) >= c_Unlucky;

    static bool? HasWon(FoundMatch match, string entity) =>
        match.Members.FirstOrDefault(member => member.Player.Entity == entity).Player is { } player && match.HaveWon.TryGetValue(player.Asker.Player, out bool hasWon) ? hasWon : null;

    static string? SideOf(FoundMatch match, string entity) => match.Members.FirstOrDefault(member => member.Player.Entity == entity).TeamId;

    void Admit(Ticket ticket, Searcher player)
    {
        if (!m_Own.TryGetValue(player.Entity, out var own)) m_Own.Add(player.Entity, own = []);
        own.Enqueue(ticket);
        while (own.Count > c_MostOwn && own.Peek().IsOver) ForgetOldest(player.Entity, own);
        ticket.Members.Add(player);
        if (ticket.Members.Count == ticket.Expected.Count) ticket.Set(ETicket.WaitingForMatch);
    }

    /// <summary>A player searches once. His party cannot go on without him.</summary>
    void End(string entity)
    {
        foreach (var ticket in m_Own.GetValueOrDefault(entity) ?? [])
            if (ticket is { IsOver: false, Status: not ETicket.WaitingForServer }) CallOff(ticket);
    }

    void CallOff(Ticket ticket)
    {
        if (ticket.Members.Count > 0) m_CalledOff.Add(ticket.Members[0].Asker.Player);
        ticket.Set(ETicket.Canceled, reason: c_Withdrawn);
    }

    /// <summary>Others can ask for it until who has begun it has none of it any more.</summary>
    void ForgetOldest(string player, Queue<Ticket> own)
    {
        var old = own.Dequeue();
        if (old.Expected[0] == player) m_Tickets.Remove(old.Id);
    }

    Ticket Find(string queue, string id, string entity) =>
        m_Tickets.GetValueOrDefault(id) is { } ticket && ticket.Queue == queue && ticket.Expected.Contains(entity) ? ticket
            : throw Refuse(EPlayFabError.TicketNotFound, "There is no such search.");

    void Begin(Pair pair, DateTimeOffset now)
    {
        foreach (var ticket in pair.Tickets)
        {
            ticket.Set(ETicket.WaitingForServer);
            m_Times.Enqueue((now - ticket.Created).TotalSeconds);
            if (m_Times.Count > c_Remembered) m_Times.Dequeue();
        }
        var match = new FoundMatch(Guid.NewGuid().ToString(), pair, now);
        m_Matches.Add(match.Id, match);
        _ = Open(match);
    }

    async Task Open(FoundMatch match)
    {
        var tickets = match.Pair.Tickets;
        string? reason = null;
        try
        {
            if (servers == null) throw Refuse(EPlayFabError.QueueNotFound, "These services start no match servers.");
            var order = MatchRules.ForFound(match, isPaid: tickets[0].Queue == c_Main);
            while (await servers.Open(order, [.. match.Members.Select(static member => member.Player.Asker)]) == null) { }
            servers.CheckVersion(tickets[0].Members[0].Version);
        }
        catch (Exception e)
        {
            log($"No server for a found match: {e.Message}");
            reason = e.Message;
        }
        lock (m_Lock)
        {
            if (reason != null) m_Matches.Remove(match.Id);
            foreach (var ticket in tickets) ticket.Set(reason == null ? ETicket.Matched : ETicket.Canceled, match.Id, reason);
        }
    }

    public static ApiError Refuse(EPlayFabError kind, string message) => new(kind.ToString(), message, kind);
}
