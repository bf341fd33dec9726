using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Accounts;

/// <summary>Ids that games make up and keep to themselves. Whoever knows one is let in, so it is as secret as a password.</summary>
static class CustomIds
{
    const int c_MinLength = 16, c_MaxLength = 100, c_KeptIds = 3;

    public static string? Find(Database data, string id) =>
        data.First("SELECT player FROM custom_ids WHERE id = ?1", row => row.Text(0), Secrets.Digest(Check(id)));

    /// <summary>The last few of a player stay good: a game whose answer got lost still knows only the one before.</summary>
    /// <param name="takeOver">Also from another player, who loses it.</param>
    public static bool Link(Database data, string id, string player, bool takeOver, DateTimeOffset now)
    {
        if (!takeOver && Find(data, id) is { } owner && owner != player) throw new ApiError("LINKED_ALREADY", "@Refused.IdLinked");
        data.Run("INSERT INTO custom_ids (id, player, linked) VALUES (?1, ?2, ?3) ON CONFLICT DO UPDATE SET player = ?2, linked = ?3", Secrets.Digest(Check(id)), player, now);
        data.Run("DELETE FROM custom_ids WHERE player = ?1 AND id NOT IN (SELECT id FROM custom_ids WHERE player = ?1 ORDER BY linked DESC LIMIT ?2)", player, c_KeptIds);
        return true;
    }

    static string Check(string id) => id.Length is >= c_MinLength and <= c_MaxLength ? id : throw ApiError.Invalid($"A custom id has {c_MinLength} to {c_MaxLength} characters.");
}
