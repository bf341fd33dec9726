using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Content;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Accounts;

/// <summary>
/// Letters to e-mail addresses. Nothing leaves this machine: each letter is a text file in the outbox folder, and its link leads
/// to a page of this server.
/// </summary>
sealed class Letters(string folder, Func<Uri> address, ServiceTexts texts, TimeProvider clock, Action<string>? written = null)
{
    public const string Verify = "verify";
    public const string Reset = "reset";

    /// <summary>The page behind the link speaks like the letter, whatever the browser prefers.</summary>
    public const string c_Language = "in";

    static readonly TimeSpan s_Lifetime = TimeSpan.FromHours(24), s_Kept = TimeSpan.FromDays(7);
    static readonly TimeSpan s_Pause = TimeSpan.FromSeconds(30);

    /// <summary>Of a kind to one account, whoever asks for them. Any of their links is good, as strangers can ask for new ones too.</summary>
    readonly RateLimit m_OfDay = new(clock, Limits.OfPlayer.Letters);

    /// <returns>Writes the letter; to be called once the code is stored. None when the account got the same kind of letter just now, or too many.</returns>
    public Action? Prepare(Database data, string account, string purpose, DateTimeOffset now)
    {
        if (data.Any("SELECT 1 FROM letter_codes WHERE account = ?1 AND purpose = ?2 AND created BETWEEN ?3 AND ?4", account, purpose, now - s_Pause, now)) return null;
        if (m_OfDay.IsSpent(account + purpose)) return null;
        m_OfDay.Add(account + purpose);
        var code = Secrets.NewTicket();
        data.Run("DELETE FROM letter_codes WHERE account = ?1 AND purpose = ?2 AND created <= ?3", account, purpose, now - s_Lifetime);
        data.Run("INSERT INTO letter_codes (code, account, purpose, created) VALUES (?1, ?2, ?3, ?4)", Secrets.Digest(code), account, purpose, now);
        var (email, username) = data.First("SELECT email, username FROM accounts WHERE id = ?1", row => (row.Text(0), row.Text(1)), account);
        return () => Write(account, email, username, purpose, code, now);
    }

    /// <summary>The account a link was sent to, or none when the link is used up or too old.</summary>
    public static string? AccountOf(Database data, string code, string purpose, DateTimeOffset now) => data.First(
        "SELECT account FROM letter_codes WHERE code = ?1 AND purpose = ?2 AND created > ?3", row => row.Text(0),
        Secrets.Digest(code), purpose, now - s_Lifetime);

    /// <summary>With all others that did the same.</summary>
    public static void UseUp(Database data, string account, string purpose) => data.Run("DELETE FROM letter_codes WHERE account = ?1 AND purpose = ?2", account, purpose);

    void Write(string account, string email, string username, string purpose, string code, DateTimeOffset now)
    {
        string kind = purpose == Reset ? "@Letter_Reset" : "@Letter_Verify";
        PrivateFiles.CreateFolder(folder);
        // The links of the old ones have long ceased to work, and who gets a new one needs no other. Their names begin with the time.
        string mark = $"-{purpose}-{account}.txt";
        // Who has forgotten his password needs his letter more than somebody who is to confirm his address.
        var kept = new DirectoryInfo(folder).GetFiles("*.txt").OrderByDescending(static letter => letter.Name.Contains($"-{Reset}-")).ThenByDescending(static letter => letter.Name, StringComparer.Ordinal);
        foreach (var old in kept.Where((letter, i) => letter.Name.EndsWith(mark) || i >= Limits.OfAll.Letters || DateTime.UtcNow - letter.LastWriteTimeUtc > s_Kept)) old.Delete();
        string file = Path.Combine(folder, $"{now:yyyyMMdd-HHmmss}{mark}");
        PrivateFiles.Write(file, $"""
            To: {email}
            Subject: {texts.Say(kind + ".Subject")}

            {texts.Say(ServiceTexts.With("Letter_Hello", username))}

            {texts.Say(kind + ".Text")}
            {new Uri(address(), $"letters/{purpose}?code={code}&{c_Language}={texts.Culture}")}

            {texts.Say("@Letter_End")}

            """);
        written?.Invoke(file);
    }
}
