using PawBrawl.LocalServices.Accounts;

namespace PawBrawl.LocalServices.Matches;

/// <summary>
/// Players who were brought together with others of late, and stayed away, only stood there or left. For a while they play against bots, as
/// do those who come but are late again and again. Programs can make thousands of new guests: those of one network address count together.
/// </summary>
sealed class Absences(TimeProvider clock)
{
    readonly RateLimit m_OfPlayer = new(clock, Limits.OfPlayer.Absences), m_OfNewGuests = new(clock, Limits.OfAddress.Absences), m_LateStarts = new(clock, Limits.OfPlayer.LateStarts);

    public void Add(Asker player)
    {
        m_OfPlayer.Add(player.Player);
        if (player.IsNew) m_OfNewGuests.Add(player.Address);
    }

    public void AddLateStart(Asker player) => m_LateStarts.Add(player.Player);

    public bool AreMany(Asker player) => m_OfPlayer.IsSpent(player.Player) || m_LateStarts.IsSpent(player.Player) || player.IsNew && m_OfNewGuests.IsSpent(player.Address);
}
