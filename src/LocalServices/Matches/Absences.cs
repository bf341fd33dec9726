using PawBrawl.LocalServices.Accounts;

namespace PawBrawl.LocalServices.Matches;

/// <summary>
/// Players who were brought together with others of late, and stayed away, only stood there or left. For a while they play against bots, as
/// do those who come but are late again and again. Programs can be any number of players who have hardly fought: those of one network address
/// count together.
/// </summary>
sealed class Absences(TimeProvider clock)
{
    readonly RateLimit m_OfPlayer = new(clock, Limits.OfPlayer.Absences), m_OfUnknown = new(clock, Limits.OfAddress.Absences), m_LateStarts = new(clock, Limits.OfPlayer.LateStarts);

    public void Add(Asker player)
    {
        m_OfPlayer.Add(player.Player);
        if (!player.IsKnown) m_OfUnknown.Add(player.Address);
    }

    public void AddLateStart(Asker player) => m_LateStarts.Add(player.Player);

    public bool AreMany(Asker player) => m_OfPlayer.IsSpent(player.Player) || m_LateStarts.IsSpent(player.Player) || !player.IsKnown && m_OfUnknown.IsSpent(player.Address);
}
