namespace PawBrawl.LocalServices.Matches;

/// <summary>
/// How match servers are shared out when there are few: a quarter is kept for those who have played before, and no network address takes more for
/// those of a kind than it leaves to others. Whatever one place or thousands of new guests ask for, somebody from elsewhere finds a server.
/// </summary>
static class ServerShares
{
    /// <param name="taken">Who plays, by servers.</param>
    /// <param name="most">Servers that there can be.</param>
    public static bool AllowOneMore(IEnumerable<IReadOnlyList<Asker>> taken, IReadOnlyList<Asker> askers, int most)
    {
        var all = taken.ToList();
        return HasRoom(all, most) && (!AreNew(askers) || HasRoom(all.FindAll(AreNew), most * 3 / 4));

        bool HasRoom(List<IReadOnlyList<Asker>> others, int most) => others.Count < most && !(AreLikeThem(askers) && others.Count(AreLikeThem) >= most - others.Count);
        bool AreLikeThem(IReadOnlyList<Asker> players) => AreNew(players) == AreNew(askers) && players.All(player => player.Address == askers[0].Address);
    }

    static bool AreNew(IReadOnlyList<Asker> players) => players.All(static player => player.IsNew);
}
