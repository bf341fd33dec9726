using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Social;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Accounts;

/// <summary>Every account has a code to share. Who names it when he makes his own asks to be that player's friend.</summary>
static class ReferralCodes
{
    /// <summary>It follows the letter with which an id begins.</summary>
    const int c_Length = 6;

    public static string Of(string account) => account.Substring(1, c_Length);

    /// <summary>Once the new account has its player. A code that is nobody's does nothing, and one of several players' does neither.</summary>
    public static void Use(Database data, string account, string player, string address, DateTimeOffset now, Doorbell bell)
    {
        var friends = data.List("""
            SELECT friend.player FROM accounts JOIN accounts friend ON substr(friend.id, 2, ?2) = upper(accounts.referral_code)
            WHERE accounts.id = ?1 AND friend.player IS NOT NULL AND friend.player <> ?3 LIMIT 2
            """, row => row.Text(0), account, c_Length, player);
        if (friends is not [var friend]) return;
        try { Friends.Ask(data, player, address, friend, now, bell); }
        catch (ApiError) { /* The friend has no room for him, which is no reason to refuse an account. */ }
    }
}
