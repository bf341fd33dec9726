using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Accounts;

/// <summary>Who tries a password.</summary>
/// <param name="Device">The digest of a device on which the account was open before; none for any other.</param>
sealed record Guesser(string Address, string? Device)
{
    /// <param name="account">None for an unknown address.</param>
    public static Guesser Of(Database data, string? account, string deviceId, string address) => new(address,
        Secrets.Digest(deviceId) is var device && data.Any("SELECT 1 FROM sessions WHERE account = ?1 AND device = ?2", account, device) ? device : null);
}

/// <summary>
/// The one place where passwords are compared, so that nobody can guess them one after the other. Wrong ones lock out who sent
/// them: the account's owner, on a device of his, never suffers for those of others.
/// </summary>
sealed class PasswordGuard(TimeProvider clock)
{
    /// <summary>For one account from one place, also on one day, from one place at all, and for one account from all unknown places together.</summary>
    readonly RateLimit m_Wrong = new(clock, Limits.OfPlayer.WrongPasswords), m_OfDay = new(clock, Limits.OfPlayer.WrongPasswordsOfDay), m_OfAddress = new(clock, Limits.OfAddress.WrongPasswords), m_OfAccount = new(clock, Limits.OfPlayer.WrongPasswordsOfStrangers);

    /// <summary>In place of the last one when it is spent: otherwise strangers in a few places would lock out an owner who has a new device.</summary>
    readonly RateLimit m_Then = new(clock, Limits.OfPlayer.WrongPasswordsThen);

    /// <summary>To compare one takes a processor a tenth of a second, also when it is right.</summary>
    readonly RateLimit m_All = new(clock, Limits.OfAddress.Passwords);

    readonly RecentPasswords m_Recent = new(clock);

    public async Task Check(string email, string password, string? hash, Guesser who)
    {
        if (!await IsRight(email, password, hash, who)) throw AccountRules.WrongCredentials();
    }

    /// <summary>To be called in the transaction that lets somebody in: meanwhile the owner may have chosen another password, to be rid of him.</summary>
    public static void CheckIsSame(Database data, string? account, string? hash)
    {
        if (!data.Any("SELECT 1 FROM accounts WHERE id = ?1 AND password = ?2", account, hash)) throw AccountRules.WrongCredentials();
    }

    /// <param name="hash">None for an unknown address: that takes as long and is never right.</param>
    public async Task<bool> IsRight(string email, string password, string? hash, Guesser who)
    {
        if (!AccountRules.IsEmail(email)) return false;
        // Whoever has tried many and then chosen a new one by letter comes in with that.
        string account = $"{email} {hash}", place = $"{account} {who.Device ?? who.Address}";
        (RateLimit Limit, string Key)[] counts = who.Device != null ? [(m_Wrong, place)] : [(m_Wrong, place), (m_OfDay, place), (m_OfAddress, who.Address), m_OfAccount.IsSpent(account) ? (m_Then, place) : (m_OfAccount, account)];
        foreach (var (limit, key) in counts) limit.Check(key);
        if (hash != null && m_Recent.Has(hash, password)) return true;
        m_All.Check(who.Device ?? who.Address);
        m_All.Add(who.Device ?? who.Address);
        // Counted before it is known, or many at once would all be tried.
        foreach (var (limit, key) in counts) limit.Add(key);
        if (!await Passwords.Verify(password, hash, who.Address)) return false;
        foreach (var (limit, key) in counts) limit.TakeBack(key);
        m_Recent.Add(hash!, password);
        return true;
    }
}
