using PawBrawl.Backend.Hosted;

namespace PawBrawl.LocalServices.Matches;

/// <summary>What the services know of the players of running matches: who is in which, and who lets others wait.</summary>
sealed partial class ServerPool
{
    /// <summary>From the opening of a server until games have asked whom they meet, and until they have shown it to their players and ask for the way.</summary>
    static readonly TimeSpan s_TimeToLook = TimeSpan.FromSeconds(3), s_TimeToAsk = TimeSpan.FromSeconds(10);

    readonly Absences m_Absences = new(clock);
    readonly PaidFights m_PaidFights = new(clock);

    /// <summary>Of players who were brought together: their session, which is over, and how each has behaved.</summary>
    public event Action<string, IReadOnlyDictionary<string, EConduct>>? Over;

    /// <summary>One of them has let others wait too often: for a while they are matched with nobody else.</summary>
    public bool MustPlayAlone(IEnumerable<Asker> askers) => askers.Any(m_Absences.AreMany);

    /// <summary>One who was found for others has looked at them.</summary>
    public void TellLooked(string session, string player)
    {
        lock (m_Lock) m_Servers.Values.FirstOrDefault(server => !server.IsFree && server.Order.Task.Result.SessionId == session)?.HaveLooked.Add(player);
    }

    /// <summary>So many from there were found for others and do not do what games do then: what becomes of those is waited for. Among themselves they let nobody down.</summary>
    bool AreAwaited(string address) => m_Servers.Values.Where(static server => server is { Fighters: null, Askers.Count: > 1 } && !AreAmongThemselves(server))
        .Sum(server => server.Askers.Count(asker => asker.Address == address && IsSilent(server, asker.Player))) >= Limits.OfAddress.AllAbsences;

    bool IsSilent(Server server, string player) => !server.OnTheirWay.Contains(player) && clock.GetUtcNow() - server.OpenedAt > (server.HaveLooked.Contains(player) ? s_TimeToAsk : s_TimeToLook);

    /// <summary>The fight of a server begins, and whoever has not come lets the others wait; or somebody has left it, and may play elsewhere.</summary>
    /// <param name="session">Also of a server that opens matches by itself: whether its fight pays is asked by this name.</param>
    public void TellBegun(string id, string session, IReadOnlyCollection<string> players)
    {
        m_PaidFights.Begin(session, players);
        lock (m_Lock)
        {
            if (m_Servers.GetValueOrDefault(id) is not { } server) return;
            // Nobody comes back into a fight, but what is told last may arrive first.
            server.Here = [.. players.Where(player => server.Here?.Contains(player) != false)];
            if (server.Fighters != null || server.Askers.Count < 2) return;
            server.Fighters = [.. server.Askers.Where(asker => players.Contains(asker.Player))];
            foreach (var absent in server.Askers.Except(server.Fighters))
            {
                Judge(server, absent, EConduct.Absent);
                // He has no seat before his machine has loaded the map.
                if (server.OnTheirWay.Contains(absent.Player)) m_Absences.Excuse(absent);
            }
        }
    }

    /// <summary>A match is over. It may be told again, when it could not be booked: nobody is blamed twice for it.</summary>
    /// <param name="players">Those who were in it.</param>
    public void TellOver(string session, IReadOnlyDictionary<string, EConduct> players)
    {
        m_PaidFights.End(session);
        lock (m_Lock)
        {
            foreach (var (player, conduct) in players)
                if (conduct is EConduct.Fought or EConduct.Won) m_Absences.TellFought(player);
            if (m_Servers.Values.FirstOrDefault(known => !known.IsFree && known.Order.Task.Result.SessionId == session) is not { Askers.Count: > 1, IsOver: false } server) return;
            server.IsOver = true;
            foreach (var asker in server.Fighters ?? server.Askers) Judge(server, asker, players.GetValueOrDefault(asker.Player, EConduct.Absent));
        }
        // Whoever hears it may be asked something by who waits for this lock.
        Over?.Invoke(session, players);
    }

    void Judge(Server server, Asker player, EConduct conduct) => m_Absences.Add(player, conduct, AreAmongThemselves(server));

    /// <summary>They play at one address, or have found each other in a queue of their own, where no stranger looks.</summary>
    static bool AreAmongThemselves(Server server) => !server.Order.Task.Result.IsPaid || server.Askers.All(asker => asker.Address == server.Askers[0].Address);

    /// <summary>As <see cref="PaidFights.Pays"/>.</summary>
    public bool Pays(string player, string session, DateTimeOffset end) => m_PaidFights.Pays(player, session, end);

    /// <summary>
    /// Tells one of its players the way. False for anybody else, for what is no match server, and for whom somebody else has named while strangers who
    /// were found for him still wait: his party's leader could lead him away from each of them, and it would be he who let them down.
    /// </summary>
    public bool LetIn(string id, string player)
    {
        lock (m_Lock)
        {
            if (m_Servers.GetValueOrDefault(id) is not { IsFree: false } server || server.Order.Task.Result is var order && !order.Players.Contains(player)) return false;
            if (!Asked(server) && m_Servers.Values.Any(other => other is { Askers.Count: > 1, Here: null } && Asked(other) && !other.OnTheirWay.Contains(player))) return false;
            if (server.OnTheirWay.Add(player) && server.Fighters is { } fighters && server.Askers.Except(fighters).FirstOrDefault(asker => asker.Player == player) is { } late) m_Absences.Excuse(late);
            return true;
        }

        bool Asked(Server server) => server.Askers.Any(asker => asker.Player == player);
    }

    /// <summary>Those of all matches.</summary>
    public IReadOnlySet<string> Players { get { lock (m_Lock) return m_Servers.Values.SelectMany(PlayersOf).ToHashSet(); } }

    /// <summary>The one for which he has asked, or to which he has gone, and that he has not left while its server runs.</summary>
    public MatchOrder? MatchOf(string player)
    {
        lock (m_Lock) return m_Servers.Values.FirstOrDefault(server => PlayersOf(server).Contains(player))?.Order.Task.Result;
    }

    static IEnumerable<string> PlayersOf(Server server) => server.Here ?? server.OnTheirWay.Concat(server.Askers.Select(static asker => asker.Player));
}
