using PawBrawl.LocalServices.Accounts;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Social;

/// <summary>How often somebody can ask to be a player's friend, and how often that calls the player away from what he does.</summary>
sealed class Doorbell(TimeProvider clock)
{
    /// <summary>Of one player to another, who may have refused.</summary>
    readonly RateLimit m_Requests = new(clock, Limits.OfPlayer.RequestsToOne);

    /// <summary>Matches after which somebody is known to play. A program can be thousands of guests, and fight a few with each.</summary>
    public const int c_Known = 10;

    /// <summary>Of those who have hardly fought, by whom they ask.</summary>
    readonly RateLimit m_Strangers = new(clock, Limits.OfPlayer.RequestsOfNew);

    /// <summary>Of those who have never ended a match, by where they ask from and whom: programs can be any number of them.</summary>
    readonly RateLimit m_FromOnePlace = new(clock, Limits.OfAddress.RequestsToOne);

    /// <param name="place">The network address of the player.</param>
    /// <returns>False when the request only stands in the friend's list.</returns>
    /// <exception cref="Api.ApiError">The friend has been asked too often.</exception>
    public bool Ring(Database data, string player, string place, string friend)
    {
        int battles = data.Count("SELECT battles FROM players WHERE id = ?1", player);
        m_Requests.Check($"{player} {friend}");
        if (battles == 0)
        {
            m_FromOnePlace.Check($"{place} {friend}");
            m_FromOnePlace.Add($"{place} {friend}");
        }
        m_Requests.Add($"{player} {friend}");
        if (battles >= c_Known) return true;
        if (m_Strangers.IsSpent(friend)) return false;
        m_Strangers.Add(friend);
        return true;
    }
}
