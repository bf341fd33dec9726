using System.Globalization;
using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Accounts;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Hosted;

/// <summary>The part of a player's data that only the services write, as the texts that the game reads by their keys.</summary>
static class ReadOnlyData
{
    /// <param name="player">None for an account that has no player yet.</param>
    /// <param name="account">None for a guest.</param>
    public static Dictionary<string, string> Of(Database data, string? player, string? account)
    {
        var texts = new Dictionary<string, string>();
        if (account != null)
        {
            var (username, verified, bound) = data.First("SELECT username, verified, player IS NOT NULL FROM accounts WHERE id = ?1",
                row => (row.Text(0), row.Flag(1), row.Flag(2)), account);
            texts[DataKeys.c_AccountId] = account;
            texts[DataKeys.c_AccountName] = username;
            texts[DataKeys.c_IsVerified] = Text(verified);
            texts[DataKeys.c_IsBound] = Text(bound);
            texts[DataKeys.c_ReferralCode] = ReferralCodes.Of(account);
        }
        if (player != null)
        {
            var (battles, rating, forfeited, starterPack) = data.First("SELECT battles, rating, forfeited, starter_pack FROM players WHERE id = ?1",
                row => (row.Int(0), row.Real(1), row.Real(2), row.Flag(3)), player);
            texts[DataKeys.c_BattleCount] = battles.ToString(CultureInfo.InvariantCulture);
            texts[DataKeys.c_Rating] = rating.ToString(CultureInfo.InvariantCulture);
            texts[DataKeys.c_Strength] = (rating + forfeited).ToString(CultureInfo.InvariantCulture);
            texts[DataKeys.c_StarterPack] = Text(starterPack);
        }
        return texts;
    }

    static string Text(bool value) => value ? "true" : "false";
}
