/*
 * Builds the sign-in answer as a typed LoginResult. Make takes the facts about the player or
 * account from InfoOf, which can also be called alone when no session is involved, and joins them
 * with the tickets of a session that the caller has already made.
 */
using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Hosted;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Accounts;

/// <summary>What sign-ins answer.</summary>
static class Logins
{
    /// <param name="player">None for an account without a player; the account's own id stands in its place.</param>
    /// <param name="customId">The one that the player came in by.</param>
    public static LoginResult Make(Database data, string? player, string? account, NewSession session, bool newlyCreated, string? customId = null)
    {
        var info = InfoOf(data, player, account);
        // The database keeps only a digest of a custom id, so the readable one has to come from
        // the caller. Without it CustomIdInfo is left unset.
        if (customId != null) info = info with { AccountInfo = info.AccountInfo! with { CustomIdInfo = new(customId) } };
        return new()
        {
            PlayFabId = info.AccountInfo!.PlayFabId, SessionTicket = session.Ticket, NewlyCreated = newlyCreated,
            EntityToken = new(info.AccountInfo.TitlePlayerAccount!, session.EntityToken), InfoPayload = info,
        };
    }

    public static LoginInfo InfoOf(Database data, string? player, string? account)
    {
        // The player goes first when both are given; without one, account must not be null.
        var id = player ?? account!;
        // Both queries give the same three columns, so what follows need not know which was asked.
        // For an account alone, its id also serves as entity id.
        var (entity, name, created) = player == null
            ? data.First("SELECT id, username, created FROM accounts WHERE id = ?1", row => (row.Text(0), row.Text(1), row.Time(2)), account)
            : data.First("SELECT entity_id, name, created FROM players WHERE id = ?1", row => (row.Text(0), row.Text(1), row.Time(2)), player);
        return new()
        {
            AccountInfo = new() { PlayFabId = id, Created = created, DisplayName = name, TitlePlayerAccount = new(entity, EntityKey.c_Player) },
            PlayerProfile = new() { PlayerId = id, DisplayName = name, Created = created },
            UserReadOnlyData = ReadOnlyData.Of(data, player, account).ToDictionary(entry => entry.Key, entry => new TextRecord(entry.Value)),
        };
    }
}
