namespace PawBrawl.LocalServices.Matches;

/// <summary>
/// How match servers are shared out when there are few: a quarter is kept for those who have played before, and one for network addresses that have
/// hardly any; no address has more than it leaves to others, nor than three eighths. Whatever a few places or thousands of new guests ask for,
/// somebody from elsewhere finds a server.
/// </summary>
static class ServerShares
{
    /// <summary>Who has played before answers for half of the new guests behind his address, and they for him, as long as there are many.</summary>
    /// <param name="taken">Who plays, by servers.</param>
    /// <param name="most">Servers that there can be.</param>
    /// <param name="hadMany">Of late many were taken from all their addresses: the last quarter is for others, and for new guests the last half.</param>
    public static bool AllowOneMore(IEnumerable<IReadOnlyList<Asker>> taken, IReadOnlyList<Asker> askers, int most, bool hadMany)
    {
        var all = taken.ToList();
        if (hadMany && all.Count >= most * (AreNew(askers) ? 2 : 3) / 4) return false;
        bool areFewLeft = all.Count >= most * 3 / 4;
        if (askers.Min(asker => ShareOf(asker, areFewLeft ? 1 : 0.5)) >= (areFewLeft ? Math.Max(1, most / 16) : most * 3 / 8.0)) return false;
        return HasRoom(all, most) && (!AreNew(askers) || HasRoom(all.FindAll(AreNew), most * 3 / 4));

        // Who has the fewest decides: strangers who find each other do not stand in his way.
        bool HasRoom(List<IReadOnlyList<Asker>> others, int most) =>
            askers.Min(asker => others.Count(players => players.Any(player => player.IsNew == asker.IsNew && player.Address == asker.Address))) < most - others.Count;

        double ShareOf(Asker asker, double neighbours) => all.Sum(players => players.Where(player => player.Address == asker.Address).Select(player => player.IsNew == asker.IsNew ? 1 : neighbours).DefaultIfEmpty().Max());
    }

    static bool AreNew(IReadOnlyList<Asker> players) => players.All(static player => player.IsNew);
}
