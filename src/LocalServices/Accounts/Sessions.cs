using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Accounts;

/// <summary>A sign-in on one device. An account that is not bound to a player yet has sessions without one.</summary>
/// <param name="Glimpse">It only shows an account, to be bound or signed in to; other devices keep their place, and nobody plays with it.</param>
/// <param name="Replaced">Another device has signed in to the same player since.</param>
/// <param name="Ended">When the player signed out.</param>
sealed record Session(string TicketDigest, string DeviceDigest, string? Player, string? Account, bool Glimpse, bool Replaced, DateTimeOffset? Ended);

/// <summary>The secrets of a new session; nobody else ever sees them again.</summary>
sealed record NewSession(string Ticket, string EntityToken);

static class Sessions
{
    static readonly TimeSpan s_Lifetime = TimeSpan.FromDays(90);

    /// <summary>
    /// Changing from a guest to an account signs the account's glimpse out and then signs in with its ticket, so that one
    /// can still be exchanged shortly after. Who signs out of his game means it.
    /// </summary>
    static readonly TimeSpan s_RefreshAfterEnd = TimeSpan.FromHours(1);

    /// <summary>Of one player or account, the newest first. Whoever has an older one signs in again.</summary>
    const int c_MostKept = 20;

    /// <param name="auth">A UserAuthInput.</param>
    public static Session? Find(Database data, Input auth, DateTimeOffset now) => Find(data, auth.Text("sessionTicket"), auth.Text("deviceId"), now);

    /// <summary>None unless this very device got the ticket, not too long ago. A guest's device opens his player in any case.</summary>
    public static Session? Find(Database data, string ticket, string deviceId, DateTimeOffset now) => data.First("""
        SELECT ticket, device, player, account, glimpse, replaced, ended FROM sessions
        WHERE ticket = ?1 AND device = ?2 AND (created > ?3 OR EXISTS (SELECT 1 FROM guests WHERE device = ?2 AND guests.player = sessions.player))
        """,
        row => new Session(row.Text(0), row.Text(1), row.OptionalText(2), row.OptionalText(3), row.Flag(4), row.Flag(5), row.OptionalTime(6)),
        Secrets.Digest(ticket), Secrets.Digest(deviceId), now - s_Lifetime);

    /// <summary>The session, which must be live, not replaced and more than a glimpse.</summary>
    public static Session Require(Database data, Input auth, DateTimeOffset now) => Require(data, auth.Text("sessionTicket"), auth.Text("deviceId"), now);

    public static Session Require(Database data, string ticket, string deviceId, DateTimeOffset now) =>
        RequireAny(data, ticket, deviceId, now) is { Glimpse: false } session ? session : throw ApiError.NotSignedIn();

    /// <summary>A glimpse will do.</summary>
    public static Session RequireAny(Database data, string ticket, string deviceId, DateTimeOffset now) => Find(data, ticket, deviceId, now) switch
    {
        null or { Ended: not null } => throw ApiError.NotSignedIn(),
        { Replaced: true } => throw ApiError.SessionReplaced(),
        var session => session,
    };

    public static Session RequireForRefresh(Database data, Input auth, DateTimeOffset now)
    {
        var session = Find(data, auth, now);
        return session != null && (session.Ended == null || session.Glimpse && now - session.Ended < s_RefreshAfterEnd) ? session : throw ApiError.NotSignedIn();
    }

    /// <summary>The player's other devices lose their place, unless it is a glimpse.</summary>
    public static NewSession Start(Database data, string? player, string? account, string deviceId, DateTimeOffset now, bool glimpse = false)
    {
        if (deviceId.Length == 0) throw ApiError.Invalid("A device id is needed to sign in.");
        var device = Secrets.Digest(deviceId);
        // Others that have ended stay: by them an account's devices are known.
        data.Run("DELETE FROM sessions WHERE (player = ?1 OR account = ?2) AND (created < ?3 OR glimpse = 1 AND ended < ?4)",
            player, account, now - s_Lifetime, now - s_RefreshAfterEnd);
        data.Run("DELETE FROM sessions WHERE ticket IN (SELECT ticket FROM sessions WHERE player = ?1 OR account = ?2 ORDER BY created DESC LIMIT -1 OFFSET ?3)", player, account, c_MostKept - 1);
        if (!glimpse) data.Run("UPDATE sessions SET replaced = 1 WHERE player = ?1 AND device <> ?2", player, device);

        var session = new NewSession(Secrets.NewTicket(), Secrets.NewTicket());
        data.Run("INSERT INTO sessions (ticket, entity_token, player, account, device, created, glimpse) VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7)",
            Secrets.Digest(session.Ticket), Secrets.Digest(session.EntityToken), player, account, device, now, glimpse);
        return session;
    }
}
