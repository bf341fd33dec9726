/*
 * Builds the answer to a sign-in as a JSON tree. Make has InfoPayload.Read gather names, times and
 * read-only data from the database, adds the session's two tokens and serializes the records
 * below, whose property names thus decide the names in the JSON.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using PawBrawl.LocalServices.Hosted;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Accounts;

/// <summary>What a sign-in answers: the hosted service's login result, one JSON object.</summary>
sealed record LoginResult(string PlayFabId, string SessionTicket, bool NewlyCreated, EntityToken EntityToken, InfoPayload InfoPayload)
{
    /// <param name="player">None for an account without a player; the account's own id stands in its place.</param>
    public static JsonNode Make(Database data, string? player, string? account, NewSession session, bool newlyCreated)
    {
        var info = InfoPayload.Read(data, player, account);
        // The ids are taken from info, so the outer fields cannot differ from those inside the
        // payload.
        var result = new LoginResult(info.AccountInfo.PlayFabId, session.Ticket, newlyCreated, new EntityToken(info.AccountInfo.TitlePlayerAccount, session.EntityToken), info);
        // The web options write property names in camel case, PlayFabId as playFabId, but leave
        // the keys of UserReadOnlyData as they are.
        return JsonSerializer.SerializeToNode(result, JsonSerializerOptions.Web)!;
    }
}

sealed record EntityKey(string Id, string Type);
sealed record EntityToken(EntityKey Entity, string Token);
sealed record InfoPayload(AccountInfo AccountInfo, PlayerProfile PlayerProfile, Dictionary<string, DataRecord> UserReadOnlyData)
{
    public static InfoPayload Read(Database data, string? player, string? account)
    {
        // One of the two must be given: without a player, the account may not be null.
        var id = player ?? account!;
        // An account without a player uses its own id as entity id too, and its username as
        // display name; a player has a separate entity_id.
        var (entity, name, created) = player == null
            ? data.First("SELECT id, username, created FROM accounts WHERE id = ?1", row => (row.Text(0), row.Text(1), row.Time(2)), account)
            : data.First("SELECT entity_id, name, created FROM players WHERE id = ?1", row => (row.Text(0), row.Text(1), row.Time(2)), player);
        var key = new EntityKey(entity, "title_player_account");
        var readOnly = ReadOnlyData.Of(data, player, account).ToDictionary(entry => entry.Key, entry => new DataRecord(entry.Value));
        return new InfoPayload(new AccountInfo(id, created, name, key), new PlayerProfile(id, name, created), readOnly);
    }
}

sealed record AccountInfo(string PlayFabId, DateTimeOffset Created, string DisplayName, EntityKey TitlePlayerAccount);
sealed record PlayerProfile(string PlayerId, string DisplayName, DateTimeOffset Created);
sealed record DataRecord(string Value);
