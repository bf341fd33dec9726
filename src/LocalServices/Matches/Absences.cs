using PawBrawl.LocalServices.Accounts;

namespace PawBrawl.LocalServices.Matches;

/// <summary>
/// Players who were brought together with others of late, and stayed away or only stood there. For a while they play against bots. So do
/// those who came, but were late or left the fight, only that they may do so more often: a line breaks, and nobody chooses that. Programs
/// can be any number of players who have hardly fought: those of one network address count together. Where rivals were let down again and again,
/// whoever has not fought of late does so against bots first; and where that does not help, nobody lets others down twice on a day. How often that is
/// depends on how many fight there to the end: thousands may share an address.
/// </summary>
sealed class Absences(TimeProvider clock)
{
    readonly RateLimit m_OfPlayer = new(clock, Limits.OfPlayer.Absences), m_OfUnknown = new(clock, Limits.OfAddress.Absences), m_Lapses = new(clock, Limits.OfPlayer.Lapses);

    readonly RateLimit m_OfAddress = new(clock, Limits.OfAddress.AllAbsences), m_Fights = new(clock, Limits.OfPlayer.Proof);
    readonly RateLimit m_ManyOfAddress = new(clock, Limits.OfAddress.ManyAbsences), m_OfDay = new(clock, Limits.OfPlayer.AbsencesOfDay);
    readonly RateLimit m_Latecomers = new(clock, Limits.OfAddress.Latecomers), m_LateInCrowd = new(clock, Limits.OfPlayer.LateInCrowd);
    readonly RateLimit m_Fair = new(clock, Limits.OfAddress.FairFights);

    /// <summary>With others, or against bots. The last time counts, or whoever plays all evening would have to prove himself again in the midst of it.</summary>
    public void TellFought(string player)
    {
        m_Fights.Forget(player);
        m_Fights.Add(player);
    }

    /// <param name="areAmongThemselves">No stranger was there. What they do to each other counts for nobody else at their addresses.</param>
    public void Add(Asker player, EConduct conduct, bool areAmongThemselves = false)
    {
        if (conduct is EConduct.Fought or EConduct.Won)
        {
            if (!areAmongThemselves) AddFair(player.Address);
            return;
        }
        (conduct == EConduct.Absent ? m_OfPlayer : m_Lapses).Add(player.Player);
        if (conduct == EConduct.Absent) m_Fights.Forget(player.Player);
        if (conduct == EConduct.Late) m_LateInCrowd.Add(player.Player);
        else if (conduct == EConduct.Absent || !player.IsKnown) m_OfDay.Add(player.Player);
        if (areAmongThemselves) return;
        if (conduct == EConduct.Absent)
        {
            m_OfAddress.Add(player.Address);
            m_ManyOfAddress.Add(player.Address);
        }
        if (conduct == EConduct.Late) m_Latecomers.Add(player.Address);
        else if (!player.IsKnown) m_OfUnknown.Add(player.Address);
    }

    /// <summary>Where hundreds play, somebody always loses his line: no sign of a troublemaker while nearly all others fight.</summary>
    void AddFair(string address)
    {
        m_Fair.Add(address);
        if (!m_Fair.IsSpent(address)) return;
        m_Fair.Forget(address);
        foreach (var limit in (RateLimit[])[m_OfUnknown, m_OfAddress, m_ManyOfAddress, m_Latecomers]) limit.TakeBack(address);
    }

    /// <summary>He was absent when the fight began, but on his way, or came after all: his machine takes its time. Or he only says so, which programs could do all day: for his address it counts.</summary>
    public void Excuse(Asker player)
    {
        m_OfPlayer.TakeBack(player.Player);
        m_Lapses.Add(player.Player);
    }

    public bool AreMany(Asker player)
    {
        bool isInCrowd = !player.IsKnown && m_OfUnknown.IsSpent(player.Address);
        return m_OfPlayer.IsSpent(player.Player) || m_Lapses.IsSpent(player.Player)
            || (isInCrowd || m_OfAddress.IsSpent(player.Address)) && !m_Fights.IsSpent(player.Player)
            || (isInCrowd || m_ManyOfAddress.IsSpent(player.Address)) && m_OfDay.IsSpent(player.Player)
            || m_Latecomers.IsSpent(player.Address) && m_LateInCrowd.IsSpent(player.Player);
    }
}
