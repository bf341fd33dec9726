using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Hosted;

/// <summary>The match servers that may report battles.</summary>
static class MatchServers
{
    /// <summary>No match lasts nearly as long. Servers that an earlier run of the services has left behind keep their rights for it.</summary>
    public static readonly TimeSpan Lifetime = TimeSpan.FromHours(6);

    /// <summary>Until it ends, and whatever the machine's clock does meanwhile.</summary>
    /// <returns>The token that the server process is started with.</returns>
    public static string Register(Database data, string id)
    {
        var token = Secrets.NewTicket();
        data.Run("INSERT INTO match_servers (id, token, started) VALUES (?1, ?2, ?3)", id, Secrets.Digest(token), DateTimeOffset.MaxValue);
        return token;
    }

    /// <summary>To be called when the services start: the time of those that still run begins now.</summary>
    public static void LimitEarlier(Database data, DateTimeOffset now)
    {
        data.Run("DELETE FROM match_servers WHERE ended IS NOT NULL OR started <= ?1", now - Lifetime);
        data.Run("UPDATE match_servers SET started = ?1 WHERE started > ?1", now);
    }

    /// <returns>The server's id, or none when no running server has this token.</returns>
    public static string? Check(Database data, string token, DateTimeOffset now) => data.First(
        "SELECT id FROM match_servers WHERE token = ?1 AND started > ?2", row => row.Text(0), Secrets.Digest(token), now - Lifetime);

    /// <summary>From now on its token opens nothing.</summary>
    public static void End(Database data, string id) => data.Run("DELETE FROM match_servers WHERE id = ?1", id);
}
