using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Hosted;

/// <summary>The match servers that may report battles.</summary>
static class MatchServers
{
    /// <summary>No match lasts nearly as long, so a server that died unnoticed keeps its rights for this long at most.</summary>
    static readonly TimeSpan s_Lifetime = TimeSpan.FromHours(6);

    /// <param name="started">The token's time begins then. One that has not begun has all of it left.</param>
    /// <returns>The token that the server process is started with.</returns>
    public static string Register(Database data, string id, DateTimeOffset started)
    {
        var token = Secrets.NewTicket();
        data.Run("INSERT INTO match_servers (id, token, started) VALUES (?1, ?2, ?3)", id, Secrets.Digest(token), started);
        return token;
    }

    /// <returns>The server's id, or none when no running server has this token.</returns>
    public static string? Check(Database data, string token, DateTimeOffset now) => data.First(
        "SELECT id FROM match_servers WHERE token = ?1 AND ended IS NULL AND started > ?2", row => row.Text(0), Secrets.Digest(token), now - s_Lifetime);

    /// <summary>From now on its token opens nothing.</summary>
    public static void End(Database data, string id, DateTimeOffset now) =>
        data.Run("UPDATE match_servers SET ended = ?2 WHERE id = ?1 AND ended IS NULL", id, now);
}
