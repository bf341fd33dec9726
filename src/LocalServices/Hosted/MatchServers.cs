using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Hosted;

/// <summary>The match servers that may report battles.</summary>
static class MatchServers
{
    /// <returns>The token that the server process is started with.</returns>
    public static string Register(Database data, string id, DateTimeOffset now)
    {
        var token = Secrets.NewTicket();
        data.Run("INSERT INTO match_servers (id, token, started) VALUES (?1, ?2, ?3)", id, Secrets.Digest(token), now);
        return token;
    }

    /// <returns>The server's id, or none when no running server has this token.</returns>
    public static string? Check(Database data, string token) =>
        data.First("SELECT id FROM match_servers WHERE token = ?1 AND ended IS NULL", row => row.Text(0), Secrets.Digest(token));
}
