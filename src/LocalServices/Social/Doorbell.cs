using PawBrawl.LocalServices.Accounts;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Social;

/// <summary>How often players are called away from what they do because somebody wants to be their friend, however he asks.</summary>
sealed class Doorbell(TimeProvider clock)
{
    /// <summary>Of one player to another, who may have refused.</summary>
    readonly RateLimit m_Requests = new(clock, Limits.OfPlayer.RequestsToOne);

    /// <summary>Matches after which somebody is known to play. A program can be thousands of guests, and fight a few with each.</summary>
    public const int c_Known = 10;

    /// <summary>Of those who have hardly fought, by whom they ask.</summary>
    readonly RateLimit m_Strangers = new(clock, Limits.OfPlayer.RequestsOfNew);

    /// <returns>False when the request only stands in the friend's list.</returns>
    /// <exception cref="Api.ApiError">He has been asked too often.</exception>
    public bool Ring(Database data, string player, string friend)
    {
        m_Requests.Check($"{player} {friend}");
        m_Requests.Add($"{player} {friend}");
        if (data.Any("SELECT 1 FROM players WHERE id = ?1 AND battles >= ?2", player, c_Known)) return true;
        if (m_Strangers.IsSpent(friend)) return false;
        m_Strangers.Add(friend);
        return true;
    }
}
