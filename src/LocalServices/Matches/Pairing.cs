namespace PawBrawl.LocalServices.Matches;

/// <summary>Tickets that play together, and on which side each of them.</summary>
sealed record Pair(IReadOnlyList<Ticket> Tickets, IReadOnlyList<int> Teams, string Mode, string Region);

/// <summary>
/// Who plays with whom. Players of like strength first; the longer somebody waits, the wider the search. Full matches come
/// about at once; others, with bots, when somebody has waited for long enough. Parties stay on one side.
/// </summary>
static class Pairing
{
    public const string c_Teams = "TeamVersus", c_Alone = "FreeForAll";
    const int c_Players = 6, c_TeamSize = 3;

    /// <summary>
    /// Points of rating between the strongest and the weakest of a match: at first, more for each second of waiting, and at most. All there are are
    /// 95, but from 50 on a victory is worth nothing, and who would have won it has better matches against bots.
    /// </summary>
    const double c_Spread = 8, c_SpreadPerSecond = 6, c_LargestSpread = 30;

    /// <summary>A match farther away than this is worse than one with more bots.</summary>
    const int c_LongestLatency = 150;

    /// <summary>So many searches are looked at in one go, and for a full match at so many neighbours of each: otherwise all who search would wait for who fits nowhere.</summary>
    const int c_AtOnce = 120, c_Neighbours = 40;

    /// <summary>Seconds after which a match begins with those who are there. Games ask every six seconds, so that it comes within the first answer.</summary>
    public const double c_Patience = 3.5;

    /// <summary>So long the second of them has waited then, whoever was there before: somebody who is always there would otherwise get each newcomer for himself.</summary>
    public const double c_PatienceOfSecond = 3;

    /// <param name="tickets">All complete. Anybody can name a queue, so those of all together take turns.</param>
    /// <param name="haveFought">Whether two fought each other lately, by their entities. When they find nobody else, they are on one side next time: they could agree on who wins.</param>
    /// <param name="areUnlucky">Whether two have lost together again and again lately. If possible they are not on one side: one of them may want it so.</param>
    public static List<Pair> Find(IEnumerable<Ticket> tickets, DateTimeOffset now, Func<string, string, bool>? haveFought = null, Func<string, string, bool>? areUnlucky = null)
    {
        var found = new List<Pair>();
        foreach (var kind in InTurn(tickets.Where(ticket => !FitsNobody(ticket) && (!ticket.HasToWait || Waits(ticket, now) > c_Patience))).GroupBy(KindOf))
        {
            var waiting = kind.OrderBy(static ticket => ticket.Rating).ThenBy(static ticket => ticket.Created).ToList();
            // From the weakest up, so that nobody is left over between two matches.
            for (int i = 0; i < waiting.Count;)
                if (Gather(waiting, i, now) is { } full && full.Sum(Size) == c_Players) Take(full);
                else i++;
            foreach (var patient in waiting.Where(ticket => Waits(ticket, now) > c_Patience).OrderBy(static ticket => ticket.Created).ToList())
            {
                if (!waiting.Contains(patient) || TogetherWith(patient) is not { Count: > 1 } some) continue;
                if (HaveWaited(some, now)) Take(some);
                else some.ForEach(static ticket => ticket.IsPromised = true);
            }

            // A rival who insists on fighting alone does not keep the others from each other.
            List<Ticket>? TogetherWith(Ticket patient)
            {
                var (near, some) = (waiting, Nearest(waiting, patient, now));
                if (AreRivals(some) && some.Exists(ticket => AreUnlucky(patient, ticket)))
                {
                    near = [.. waiting.Where(ticket => !AreUnlucky(patient, ticket))];
                    some = Nearest(near, patient, now);
                }
                if (!AreRivals(some) || CanBeOnOneSide(some)) return some;
                return CanBeOnOneSide([patient]) ? Nearest([.. near.Where(static ticket => CanBeOnOneSide([ticket]))], patient, now) : null;
            }

            void Take(List<Ticket> together)
            {
                found.Add(AreRivals(together) && CanBeOnOneSide(together) ? new(together, [.. together.Select(static _ => 0)], c_Teams, Region(together).Name) : Seat(together, AreUnlucky));
                waiting.RemoveAll(together.Contains);
            }
        }
        return found;

        bool AreUnlucky(Ticket one, Ticket other) => areUnlucky != null && one != other && one.Members.Exists(mate => other.Members.Exists(stranger => areUnlucky(mate.Entity, stranger.Entity)));

        bool AreRivals(List<Ticket> together)
        {
            if (haveFought == null || together.Count < 2 || together.Sum(Size) > c_TeamSize) return false;
            var players = together.SelectMany(static ticket => ticket.Members).Select(static member => member.Entity).ToList();
            return players.Exists(one => players.Exists(other => haveFought(one, other)));
        }
    }

    /// <summary>
    /// Only within one are searches brought together. Guests who have never ended a match are among themselves: a program can be any number of them,
    /// who lose to somebody on purpose.
    /// </summary>
    public static (string Queue, string Version, bool IsNew) KindOf(Ticket ticket) => (ticket.Queue, ticket.Members[0].Version, ticket.Members.TrueForAll(static member => member.Asker.IsNew));

    /// <summary>Within a party. Who is as strong as some of it would win nothing from the others, and bots suit such friends better.</summary>
    const double c_LargestGap = 50;

    /// <summary>Too far from everywhere, or a party that wants to be against each other, or that is no match for anybody. It would be compared with everybody, over and over.</summary>
    public static bool FitsNobody(Ticket ticket) => Region([ticket]).Latency > c_LongestLatency || ModeOf([ticket]) == null
        || ticket.Members.Max(static member => member.Rating) - ticket.Members.Min(static member => member.Rating) > c_LargestGap;

    /// <summary>When there are too many for one go, network addresses take turns, however many searches some of them have begun.</summary>
    static IEnumerable<Ticket> InTurn(IEnumerable<Ticket> tickets)
    {
        var all = tickets.ToList();
        return all.Count <= c_AtOnce ? all
            : all.GroupBy(static ticket => ticket.Members[0].Asker.Address).SelectMany(static own => own.OrderBy(static _ => Random.Shared.Next()).Index()).OrderBy(static entry => entry.Index).ThenBy(static _ => Random.Shared.Next()).Select(static entry => entry.Item).Take(c_AtOnce);
    }

    static bool CanBeOnOneSide(List<Ticket> together) => together.TrueForAll(static ticket => ticket.Members.TrueForAll(static member => member.Modes.Contains(c_Teams)));

    static int Size(Ticket ticket) => ticket.Members.Count;
    static double Waits(Ticket ticket, DateTimeOffset now) => (now - ticket.Created).TotalSeconds;

    /// <summary>The second of them has, and of those who could not play without newcomers, however many they are, none counts but the first.</summary>
    static bool HaveWaited(List<Ticket> together, DateTimeOffset now) =>
        together.Select(ticket => Waits(ticket, now)).OrderDescending().Skip(1).Where(static time => time < c_Patience + c_PatienceOfSecond).DefaultIfEmpty(c_Patience).Max() > c_PatienceOfSecond;

    /// <summary>Those who fit together from this one upwards, until the match is full.</summary>
    static List<Ticket> Gather(List<Ticket> sorted, int first, DateTimeOffset now)
    {
        var together = new List<Ticket> { sorted[first] };
        for (int i = first + 1; i < Math.Min(sorted.Count, first + c_Neighbours) && together.Sum(Size) < c_Players; i++)
        {
            if (sorted[i].Rating - sorted[first].Rating > Spread(together, sorted[i], now)) break;
            if (Fits(together, sorted[i])) together.Add(sorted[i]);
        }
        return together;
    }

    static List<Ticket> Nearest(List<Ticket> waiting, Ticket patient, DateTimeOffset now)
    {
        var together = new List<Ticket> { patient };
        foreach (var other in waiting.Where(other => other != patient).OrderBy(other => Math.Abs(other.Rating - patient.Rating)))
            if (together.Max(ticket => Math.Abs(other.Rating - ticket.Rating)) <= Spread(together, other, now) && Fits(together, other)) together.Add(other);
        return together;
    }

    /// <summary>Whoever waits longest counts: he would rather play.</summary>
    static double Spread(List<Ticket> together, Ticket next, DateTimeOffset now) =>
        Math.Min(c_Spread + c_SpreadPerSecond * together.Append(next).Max(ticket => Waits(ticket, now)), c_LargestSpread);

    static bool Fits(List<Ticket> together, Ticket next)
    {
        if (together.Sum(Size) + Size(next) > c_Players) return false;
        List<Ticket> all = [.. together, next];
        return Region(all).Latency <= c_LongestLatency && ModeOf(all) is { } mode && (mode == c_Alone ? all.Sum(Size) <= c_Players : Sides(all) != null);
    }

    /// <summary>Teams whenever somebody insists on them, or is not alone: where everybody is for himself, friends would be three against each. Else it changes from match to match.</summary>
    static string? ModeOf(List<Ticket> tickets)
    {
        var wanted = new[] { c_Teams, c_Alone }.Where(mode => tickets.TrueForAll(ticket => (mode == c_Teams || Size(ticket) == 1) && ticket.Members.TrueForAll(member => member.Modes.Contains(mode)))).ToList();
        return wanted.Count == 2 ? wanted[tickets[0].Id[0] % 2] : wanted.FirstOrDefault();
    }

    /// <summary>The one whose farthest player is nearest.</summary>
    static (string Name, int Latency) Region(List<Ticket> tickets)
    {
        var members = tickets.SelectMany(static ticket => ticket.Members).ToList();
        return members[0].Latencies.Keys.Select(region => (region, members.Max(member => member.Latencies.GetValueOrDefault(region, int.MaxValue))))
            .DefaultIfEmpty(("", int.MaxValue)).MinBy(static region => region.Item2);
    }

    /// <summary>The side of each ticket, as even as they get. None when a party would have to be torn apart.</summary>
    /// <param name="areApart">Two who are to be on different sides, if those are not much less even then.</param>
    static int[]? Sides(List<Ticket> tickets, Func<Ticket, Ticket, bool>? areApart = null)
    {
        List<(int, int)> apart = areApart == null ? [] : [.. tickets.Index().SelectMany(one => tickets.Index().Where(other => other.Index > one.Index && areApart(one.Item, other.Item)).Select(other => (one.Index, other.Index)))];
        int? best = null;
        double least = double.MaxValue;
        for (int sides = 0; sides < 1 << tickets.Count; sides++)
        {
            double difference = 0;
            var sizes = new int[2];
            for (int i = 0; i < tickets.Count; i++)
            {
                int side = sides >> i & 1;
                sizes[side] += Size(tickets[i]);
                difference += (side == 0 ? 1 : -1) * tickets[i].Members.Sum(static member => member.Rating + c_Everybody);
            }
            difference = Math.Abs(difference);
            foreach (var (one, other) in apart)
                if ((sides >> one & 1) == (sides >> other & 1)) difference += c_Apart;
            if (sizes.Max() > c_TeamSize || difference >= least) continue;
            (best, least) = (sides, difference);
        }
        return best is { } found ? [.. tickets.Select((_, i) => found >> i & 1)] : null;
    }

    /// <summary>What a player is worth whatever his rating, so that sides are of equal numbers before they are of equal strength.</summary>
    const double c_Everybody = 1000;

    /// <summary>More than the ratings of two sides can differ by, and less than a player.</summary>
    const double c_Apart = 300;

    static Pair Seat(List<Ticket> tickets, Func<Ticket, Ticket, bool> areApart)
    {
        string mode = ModeOf(tickets)!;
        return new(tickets, mode == c_Teams ? Sides(tickets, areApart)! : [.. tickets.Select(static (_, i) => i % 2)], mode, Region(tickets).Name);
    }
}
