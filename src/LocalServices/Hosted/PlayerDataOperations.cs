/*
 * Hands out the title's texts and what is kept for each player: the texts their game saves, those
 * only the services write, and the account's details. Only Update writes here. It stores first and
 * measures afterwards, so its limits hold only because a thrown ApiError undoes the whole change.
 */
using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Accounts;
using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Content;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Hosted;

/// <summary>The title's settings, and what is kept for each player.</summary>
sealed class PlayerDataOperations(ServiceContent content)
{
    /// <summary>
    /// The refusal in Update spells this number out, so both have to change together.
    /// </summary>
    const int c_LongestKey = 100;

    /// <summary>Others are shown what stands there.</summary>
    static readonly string[] s_Shown = [DataKeys.c_BuddiesTeam, DataKeys.c_FashionLoadout];

    public void AddTo(Operations api)
    {
        // Written out once when the operations are added; each request then gets the same answer.
        var titleData = HostedApi.WriteOnce(new TextData(new(content.TitleTexts)));
        api.AskCommon(nameof(GetTitleData), _ => titleData);
        // The first reader gives private texts too, the second only public ones, for when someone
        // else asks.
        api.AskAbout(nameof(GetUserData), (call, player) => Read(call.Data, player, onlyPublic: false), (call, player) => Read(call.Data, player, onlyPublic: true));
        api.Change(nameof(UpdateUserData), Update, longestText: Limits.OfPlayer.SavedLetters);
        api.AskAbout(nameof(GetUserReadOnlyData), (call, player) => new TextData(ReadOnlyData.Of(call.Data, player, AccountOperations.AccountOf(call.Data, player))));
        api.AskAbout(nameof(GetAccountInfo), (call, player) => Logins.InfoOf(call.Data, player, AccountOperations.AccountOf(call.Data, player)));
    }

    /// <summary>
    /// The flag is compared as a number: 0 lets private and public texts through, 1 only the
    /// public.
    /// </summary>
    static UserData Read(Database data, string player, bool onlyPublic) => new(data
        .List("SELECT key, value, public FROM player_data WHERE player = ?1 AND public >= ?2", row => (Key: row.Text(0), Record: new UserDataRecord(row.Text(1), row.Flag(2) ? EUserDataPermission.Public : EUserDataPermission.Private)), player, onlyPublic)
        .ToDictionary(entry => entry.Key, entry => entry.Record));

    /// <summary>Stores the new texts and removes the keys that are no longer used, both or neither.</summary>
    static object Update(PlayerCall call)
    {
        // Has to be measured before anything is stored, as the last check allows a player to stay
        // at this size.
        var (_, before) = SizeOf(call);
        // The permission goes for all texts of the request; anything but the exact name of Public
        // saves them as private.
        var (data, isPublic) = (call.Arguments.TextsByKey("data"), call.Arguments.Text("permission") == nameof(EUserDataPermission.Public));
        var old = call.Arguments.Texts("keysToRemove");
        if (data.Count > Limits.OfPlayer.SavedTexts || old.Count > Limits.OfPlayer.SavedTexts) throw ApiError.Invalid($"At most {Limits.OfPlayer.SavedTexts.Most} keys are kept for a player.");
        foreach (var (key, value) in data)
        {
            if (key.Length is 0 or > c_LongestKey) throw ApiError.Invalid("A key has up to 100 characters.");
            // Loadout reads these for other players through the same PlayerJson.Read, so a text
            // that it would turn down is refused before it is stored.
            if (s_Shown.Contains(key) && PlayerJson.Read(value) == null) throw ApiError.Invalid($"'{key}' is not what games write there.");
            PlayerData.Set(call.Data, call.Player, key, value, isPublic, call.Now);
        }
        // A key that is both written and listed for removal stays, with its new value.
        foreach (var key in old.Where(key => !data.ContainsKey(key)))
            call.Data.Run("DELETE FROM player_data WHERE player = ?1 AND key = ?2", call.Player, key);
        // Counts all that is stored now, including keys that this request did not touch. If the
        // limit is 1000 bytes and 1500 were there before, 1500 still pass and 1501 do not.
        var (keys, length) = SizeOf(call);
        // Programs can be any number of players who have never fought.
        int most = call.Data.Any("SELECT 1 FROM players WHERE id = ?1 AND battles > 0", call.Player) ? Limits.OfPlayer.SavedLetters : Limits.OfPlayer.SavedLettersOfNew;
        // Whoever had more when more was kept may still save, but no more than that.
        if (keys > Limits.OfPlayer.SavedTexts || length > Math.Max(most, before)) throw ApiError.Invalid($"At most {Limits.OfPlayer.SavedTexts.Most} keys and {most} bytes are kept for a player.");
        return true;
    }

    /// <summary>
    /// The casts make LENGTH count bytes instead of characters, so an accented letter weighs more
    /// than a plain one. SUM over no rows is NULL, hence the 0.
    /// </summary>
    static (int Keys, int Bytes) SizeOf(PlayerCall call) =>
        call.Data.First("SELECT COUNT(*), COALESCE(SUM(LENGTH(CAST(key AS BLOB)) + LENGTH(CAST(value AS BLOB))), 0) FROM player_data WHERE player = ?1", static row => (row.Int(0), row.Int(1)), call.Player);
}
