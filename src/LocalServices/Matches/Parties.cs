using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net;
using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Accounts;
using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Storage;
using PawBrawl.Netplay;
using PawBrawl.Netplay.Transport;

namespace PawBrawl.LocalServices.Matches;

/// <summary>
/// The sessions in which parties meet, held here so that no member's program is needed by the others. A party's name is its
/// code; while its members are in a match there is nobody in its session, but they alone can open it again.
/// </summary>
/// <param name="matchOf">In which match a player is; without it nobody ever is in any.</param>
/// <param name="store">Without it nothing of them outlives the services.</param>
sealed partial class Parties(IPAddress host, UdpPorts ports, byte[] ticketKey, TimeProvider clock, Action<string> log, Func<string, MatchOrder?>? matchOf = null, Store? store = null) : IDisposable
{
    const int c_LongestName = 64, c_MostPlayers = 6;

    /// <summary>Once a second it is looked who has lost his place, and every five seconds what has changed is written down.</summary>
    const int c_RoundsPerLook = 60, c_RoundsPerSave = 300;

    /// <summary>Of the ports that are spared (<see cref="Limits.OfAll.OpenParties"/>), so many may still be held by sessions that have just ended.</summary>
    const int c_MostClosing = 6;

    /// <summary>Seconds between a session's beginning and its first member, on any line.</summary>
    const double c_TimeToCome = 10;
    static readonly TimeSpan s_Tick = TimeSpan.FromSeconds(1 / 60.0), s_LongestClosing = TimeSpan.FromSeconds(1);

    /// <summary>So long a party without anybody in its session is remembered.</summary>
    static readonly TimeSpan s_Memory = TimeSpan.FromHours(1);

    /// <summary>Of whoever begins one. Taken before a party's own.</summary>
    readonly Lock m_Lock = new();
    readonly ConcurrentDictionary<string, Party> m_Parties = Recall(store, clock);
    readonly RateLimit m_WrongCodes = new(clock, Limits.OfPlayer.WrongCodes), m_WrongOfAddress = new(clock, Limits.OfAddress.WrongCodes);

    readonly RateLimit m_New = new(clock, Limits.OfPlayer.NewParties), m_NewOfAddress = new(clock, Limits.OfAddress.NewParties);
    readonly CancellationTokenSource m_Stop = new();
    Thread? m_Mover;
    int m_Closing;

    /// <param name="isNew">Only with this does a player begin a party. Otherwise he must know its code.</param>
    /// <param name="friends">The player's.</param>
    /// <returns>None when there is no such party.</returns>
    public Room? Open(StartArguments arguments, bool isNew, string version, Asker asker, IReadOnlyCollection<string>? friends = null)
    {
        string player = asker.Player;
        string name = arguments.SessionName, code = OpenParty.CodeOf(name);
        if (code.Length is 0 or > c_LongestName || arguments.PlayerCount is < 1 or > c_MostPlayers) throw ApiError.Invalid("There are no such parties.");
        Party? party;
        bool isMember;
        lock (m_Lock)
        {
            party = m_Parties.GetValueOrDefault(code);
            if (!isNew && party?.Unwanted.ContainsKey(player) == true) throw ApiError.Invalid("@Refused.SentAway");
            isMember = party?.Has(player) == true;
            // Somebody else may have begun one under the same code since his has ended.
            if (arguments.IsBack && !isMember) return null;
            if (isNew && !isMember)
            {
                // Whoever tries names in this way learns which there are, so each counts, whatever becomes of it.
                m_New.Check(player);
                CheckCrowd(asker, m_New, m_NewOfAddress);
                m_New.Add(player);
                if (!asker.IsKnown) m_NewOfAddress.Add(asker.Address);
            }
            if (isNew && party == null)
            {
                var now = clock.GetUtcNow();
                MakeRoom(player);
                if (!asker.IsKnown) MakeRoomAt(asker);
                if (m_Parties.Count >= Limits.OfAll.Parties) TakeFromMost(asker.Address);
                party = new Party(player, arguments with { SessionName = code }, version) { IsOfBeginner = !asker.IsKnown, Begun = now, Used = now };
                m_Parties[code] = party;
                party.Members[player] = now;
                m_Changed[code] = true;
                isMember = true;
            }
            else if (!isNew && !isMember && party?.Invited.ContainsKey(player) != true) CheckGuesses(asker);
            if (isMember && party!.Address == party.Founder)
            {
                if (m_Parties.Values.FirstOrDefault(known => known.Address == asker.Address) is { } neighbour) party.Traffic = neighbour.Traffic;
                party.Address = asker.Address;
            }
            if (party != null && m_Mover == null) (m_Mover = new Thread(Move) { IsBackground = true, Name = "Parties" }).Start();
            if (isMember && ports.First > 0 && m_Parties.Values.Sum(static known => known.Ports) >= Limits.OfAll.OpenParties && !IsOpen(party!, name)) FreePort(party!);
        }
        if (isNew && !isMember) throw ApiError.Invalid("@Refused.NameTaken");
        // With none left it would take one that the machine's owner has not opened, where nobody finds it.
        if (ports.First > 0) SpinWait.SpinUntil(() => m_Closing <= c_MostClosing, s_LongestClosing);
        if (party != null)
            lock (party)
            {
                if (party.Order is [var first, ..] && friends?.Contains(first) == true) Party.Keep(party.Friends, player);
                if (party.Sessions.GetValueOrDefault(name) is { } running)
                {
                    running.Await();
                    return RoomAt(running);
                }
                if (isMember && !party.IsOver)
                {
                    var terms = new RelayTerms
                    {
                        Order = party.Order, IsKnown = party.Has, KeepsPlace = player => party.Order.FirstOrDefault() == player || party.Travellers.Contains(player),
                        IsFriend = party.Friends.ContainsKey, Unwanted = party.Unwanted, Kinds = party.Kinds, Traffic = party.Traffic,
                    };
                    var relay = new SharedRelay(party.Arguments with { SessionName = name }, party.Version, ticketKey, new UdpTransport(host.ToString(), ports: ports) { MostGreetings = 8 }, terms) { IsOpen = party.ClosedBy == null };
                    relay.PlayerJoined += joined =>
                    {
                        if (name == code) party.Travellers.Remove(joined);
                        if (party.Admit(joined)) m_Changed[code] = true;
                    };
                    relay.PlayerLeft += gone =>
                    {
                        if (party.Has(gone) && !party.Sessions.Values.Any(other => other.Has(gone))) party.Members[gone] = clock.GetUtcNow();
                    };
                    party.Sessions.Add(name, relay);
                    party.Ports++;
                    return RoomAt(relay);
                }
            }
        if (!isMember) AddGuess(asker);
        return null;

        Room RoomAt(SharedRelay relay) => new(name, party!.Arguments.Region, relay.Address[relay.Address.LastIndexOf(':')..]);
    }

    /// <summary>
    /// A program can be any number of players with hardly a match. Others do not suffer for those behind his address, nor does for the first time who
    /// has ended one.
    /// </summary>
    static void CheckCrowd(Asker asker, RateLimit own, RateLimit ofAddress)
    {
        if (asker.IsNew || !asker.IsKnown && own.HasAny(asker.Player)) ofAddress.Check(asker.Address);
    }

    void CheckGuesses(Asker asker)
    {
        m_WrongCodes.Check(asker.Player);
        CheckCrowd(asker, m_WrongCodes, m_WrongOfAddress);
    }

    void AddGuess(Asker asker)
    {
        m_WrongCodes.Add(asker.Player);
        if (!asker.IsKnown) m_WrongOfAddress.Add(asker.Address);
    }

    /// <summary>Whoever begins a party has done with those of his to which nobody ever came, and with his oldest. Where friends still are, they stay.</summary>
    void MakeRoom(string player)
    {
        int kept = 0;
        foreach (var (code, party) in m_Parties.OrderByDescending(static known => known.Value.Used).ToList())
            lock (party)
            {
                if (party.Owner != player) continue;
                if (party.IsLonely || kept >= Limits.OfPlayer.Parties && party.Sessions.Values.All(static relay => relay.PlayerCount == 0)) End(code, party);
                else kept++;
            }
        if (kept > Limits.OfPlayer.Parties) throw TooMany();
    }

    /// <summary>
    /// Programs can be any number of beginners: those of one address share a number of parties. When it is reached, one goes to which nobody ever came,
    /// or comes back any more, that was used longest ago; if possible not one whose founder waits there. Where friends have met, nobody else ends their party.
    /// </summary>
    void MakeRoomAt(Asker beginner)
    {
        var own = m_Parties.Where(known => known.Value.IsOfBeginner && known.Value.Address == beginner.Address).ToList();
        if (own.Count < Limits.OfAddress.Parties) return;
        var (code, party) = own.Where(static known => known.Value.IsLonely || IsEmpty(known.Value) && known.Value.Order.Count == 0).OrderBy(static known => !IsEmpty(known.Value)).ThenBy(static known => known.Value.Used).FirstOrDefault();
        if (party == null) throw TooMany();
        End(code, party);
    }

    static bool IsEmpty(Party party)
    {
        lock (party) return party.Sessions.Values.All(static session => session.PlayerCount == 0);
    }

    /// <summary>
    /// There are as many as there can be: the address that has most gives one up. When none has more than others, it is one of those in
    /// which nobody is any more. In both cases, if possible one to which nobody ever came, and that was left longest ago.
    /// </summary>
    void TakeFromMost(string address)
    {
        var most = m_Parties.GroupBy(static known => known.Value.Address).MaxBy(static own => own.Count())!;
        bool isGreedy = most.Count() > m_Parties.Values.Count(known => known.Address == address) + 1;
        var found = (isGreedy ? most : m_Parties.Where(static known => known.Value.Ports == 0))
            .OrderBy(static known => !known.Value.IsLonely).ThenBy(static known => !IsEmpty(known.Value)).ThenBy(static known => known.Value.Used).FirstOrDefault();
        if (found.Value == null) throw TooMany();
        End(found.Key, found.Value);
    }

    void End(string code, Party party)
    {
        lock (party)
        {
            party.IsOver = true;
            foreach (var relay in party.Sessions.Values) Close(relay);
            party.Sessions.Clear();
            party.Ports = 0;
        }
        m_Parties.TryRemove(code, out _);
        m_Changed[code] = true;
    }

    static bool IsOpen(Party party, string name)
    {
        lock (party) return party.Sessions.ContainsKey(name);
    }

    /// <summary>
    /// All ports that the machine's owner has opened are taken, and a session gives one up, but none of an address that has fewer than whoever asks. If
    /// possible it is one in which nobody is; else the address that has most loses one, after a match first. Those go first to which nobody ever came, and
    /// those of beginners. Their members can open them again: no party ends for it. Whoever has just begun one has time to come, as long as another address has more.
    /// </summary>
    void FreePort(Party wanted)
    {
        const int onTheWay = 2;
        var taken = m_Parties.Where(static known => known.Value.Ports > 0).GroupBy(static known => known.Value.Address).Select(static own => (Address: own.Key, Parties: own.ToList(), Ports: own.Sum(static known => known.Value.Ports))).ToList();
        int mine = taken.Find(own => own.Address == wanted.Address).Ports;
        var most = taken.MaxBy(static own => own.Ports);
        var idle = taken.Where(own => own.Ports >= mine).SelectMany(static own => own.Parties.SelectMany(known => IdleSessions(known.Value).Select(session => (Party: known.Value, session.Name, session.EmptyFor, own.Ports))))
            .OrderBy(session => OrderOf(session.Party, session.EmptyFor)).ThenByDescending(static session => session.Ports).ThenBy(static session => !session.Party.IsLonely).ThenByDescending(static session => session.EmptyFor).FirstOrDefault();
        if (idle.Party != null && (OrderOf(idle.Party, idle.EmptyFor) < onTheWay || most.Ports <= mine + 1))
        {
            lock (idle.Party) EndSession(idle.Party, idle.Name);
            return;
        }
        if (most.Ports <= mine + 1) throw TooMany();
        var (code, party) = most.Parties.OrderBy(static known => !known.Value.IsLonely).ThenBy(static known => !known.Value.IsOfBeginner).ThenByDescending(static known => known.Value.Ports).ThenBy(static known => known.Value.Used).First();
        lock (party) EndSession(party, party.Sessions.ContainsKey(code + OpenParty.c_AfterMatch) ? code + OpenParty.c_AfterMatch : code);

        // To a new one a game is on its way. But programs that are any number of new guests, and begin one after the other, take them from themselves.
        int OrderOf(Party party, double emptyFor) => emptyFor > c_TimeToCome ? 0 : mine > Limits.OfPlayer.Parties && party.IsOfBeginner && party.Address == wanted.Address ? 1 : onTheWay;
    }

    static List<(string Name, double EmptyFor)> IdleSessions(Party party)
    {
        lock (party) return [.. party.Sessions.Where(static session => session.Value.PlayerCount == 0).Select(static session => (session.Key, session.Value.EmptyFor))];
    }

    /// <summary>For whoever holds the party. It can have another one later.</summary>
    void EndSession(Party party, string name)
    {
        if (!party.Sessions.Remove(name, out var relay)) return;
        Close(relay);
        party.Ports--;
    }

    /// <summary>Its socket takes a while, for which nobody else is to wait.</summary>
    void Close(SharedRelay relay)
    {
        Interlocked.Increment(ref m_Closing);
        Task.Run(() =>
        {
            try { relay.Dispose(); }
            finally { Interlocked.Decrement(ref m_Closing); }
        });
    }

    static ApiError TooMany() => ApiError.Invalid("@Refused.TooManyParties");

    public void Dispose()
    {
        m_Stop.Cancel();
        m_Mover?.Join();
        m_Saving.Wait();
        Save();
        Task.WaitAll([.. m_Parties.Values.SelectMany(static party => party.Sessions.Values).Select(static relay => Task.Run(relay.Dispose))]);
    }

    void Move()
    {
        var time = Stopwatch.StartNew();
        for (long round = 0; !m_Stop.IsCancellationRequested; round++)
        {
            foreach (var (code, party) in m_Parties)
                lock (party)
                {
                    if (round % c_RoundsPerLook == 0) LookAtMembers(party);
                    foreach (var (name, relay) in party.Sessions.ToArray())
                        if (!Move(relay, time.Elapsed.TotalSeconds)) EndSession(party, name);
                    if (party.Sessions.Count > 0) party.Used = clock.GetUtcNow();
                    else if (clock.GetUtcNow() - party.Used > s_Memory) End(code, party);
                }
            if (round % c_RoundsPerSave == 0) SaveChanges();
            Thread.Sleep(s_Tick);
        }
    }

    bool Move(SharedRelay relay, double now)
    {
        try { return relay.Move(now); }
        catch (Exception e)
        {
            log($"A party's session has ended: {e}");
            return false;
        }
    }
}
