using PawBrawl.LocalServices.Accounts;

namespace PawBrawl.LocalServices.Matches;

/// <summary>
/// Who was brought together with others of late, and let them wait, only stood there or left them. For a while he plays
/// against bots. Programs can make thousands of new guests: those of one network address count together.
/// </summary>
sealed class Absences(TimeProvider clock)
{
    readonly RateLimit m_OfPlayer = new(clock, Limits.OfPlayer.Absences), m_OfNewGuests = new(clock, Limits.OfAddress.Absences);

    public void Add(Asker player)
    {
        m_OfPlayer.Add(player.Player);
        if (player.IsNew) m_OfNewGuests.Add(player.Address);
    }

    public bool AreMany(Asker player) => m_OfPlayer.IsSpent(player.Player) || player.IsNew && m_OfNewGuests.IsSpent(player.Address);
}
