using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Content;
using PawBrawl.LocalServices.Hosted;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Battles;

/// <param name="LastClaimedWins">How many of the wins had been paid before.</param>
/// <param name="Gifts">What each win of a day brings.</param>
sealed record WinsOfTheDay(DateTimeOffset ResetDate, int Wins, int LastClaimedWins, IReadOnlyList<GrantedItem> Rewards, IReadOnlyList<GiftOfWin> Gifts);

/// <param name="Step">The win, from 1.</param>
sealed record GiftOfWin(string FriendlyId, int Amount, int Step);

/// <summary>The first wins of a day pay extra. Days begin at midnight UTC.</summary>
sealed class DailyWins(Reward[][] rewards, Inventory inventory)
{
    readonly GiftOfWin[] m_Gifts = [.. rewards.SelectMany((win, index) => win.Select(gift => new GiftOfWin(gift.FriendlyId, gift.Amount, index + 1)))];

    public void AddTo(Operations api) => api.Change("battleClaimWinsOfTheDay", call => Claim(call.Data, call.Player, call.Now));

    public void Add(Database data, string player, DateTimeOffset now)
    {
        Claim(data, player, now, onlyOfEarlierDays: true);
        data.Run("UPDATE players SET wins = MIN(wins + 1, ?2) WHERE id = ?1", player, rewards.Length);
    }

    /// <summary>Wins of an earlier day that nobody claimed are paid as well, before the count starts anew.</summary>
    WinsOfTheDay Claim(Database data, string player, DateTimeOffset now, bool onlyOfEarlierDays = false)
    {
        var today = DayOf(now);
        var (day, wins, claimed) = data.First("SELECT wins_day, wins, wins_claimed FROM players WHERE id = ?1", row => (row.Int(0), Math.Min(row.Int(1), rewards.Length), Math.Min(row.Int(2), rewards.Length)), player);
        var isOver = day != today;
        if (isOver && wins == claimed) (wins, claimed) = (0, 0);
        if (!isOver && onlyOfEarlierDays) return new WinsOfTheDay(now, wins, claimed, [], m_Gifts);

        var granted = inventory.Grant(data, player, rewards[claimed..wins].SelectMany(win => win));
        if (isOver || wins > claimed)
            data.Run("UPDATE players SET wins_day = ?2, wins = ?3, wins_claimed = ?3 WHERE id = ?1", player, today, isOver ? 0 : wins);
        if (isOver) (wins, claimed) = (0, 0);
        return new WinsOfTheDay(DateTimeOffset.UnixEpoch.AddDays(today + 1), wins, claimed, granted, m_Gifts);
    }

    static int DayOf(DateTimeOffset time) => (int)(time - DateTimeOffset.UnixEpoch).TotalDays;
}
