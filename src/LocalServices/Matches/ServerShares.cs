namespace PawBrawl.LocalServices.Matches;

/// <summary>
/// How match servers are shared out when there are few. No network address has players in more than it leaves to all others: when a few take each
/// one that becomes free, they end up with as many each as are left. New guests leave a quarter to those who have played before; only somebody from
/// where nobody plays may go on until an eighth is left.
/// </summary>
static class ServerShares
{
    /// <param name="taken">Who plays, by servers.</param>
    /// <param name="most">Servers that there can be.</param>
    public static bool AllowOneMore(IEnumerable<IReadOnlyList<Asker>> taken, IReadOnlyList<Asker> askers, int most)
    {
        var all = taken.ToList();
        return HasRoom(all, most) && (!AreNew(askers) || HasRoom(all.FindAll(AreNew), most * 3 / 4) || CountOwn(all) == 0 && all.Count < most * 7 / 8);

        bool HasRoom(List<IReadOnlyList<Asker>> others, int most) => CountOwn(others) < most - others.Count;

        // Who has the fewest decides: strangers who find each other do not stand in his way.
        int CountOwn(List<IReadOnlyList<Asker>> others) => askers.Min(asker => others.Count(players => players.Any(player => player.Address == asker.Address)));
    }

    static bool AreNew(IReadOnlyList<Asker> players) => players.All(static player => player.IsNew);
}
