using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Content;
using PawBrawl.LocalServices.Hosted;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Mail;

sealed record MailData(
    string Id, bool IsRead, bool IsClaimed, string Title, string SubTitle, string Paragraph, DateTimeOffset ReceivedDate, Reward[] RewardsList);

/// <summary>The players' inboxes.</summary>
sealed class Mailbox(SystemMail[] systemMails, ServiceTexts texts, Inventory inventory)
{
    const string c_Present = "cleared = 0 AND (expires IS NULL OR expires > ?2)";
    const string c_IsClaimed = "(claimed = 1 OR rewards = '[]')";

    /// <param name="source">Where it comes from; of each source a player gets one mail, ever. None for a mail of its own.</param>
    public void Send(Database data, string player, string? source, MailText text, IReadOnlyList<Reward> rewards, DateTimeOffset now, DateTimeOffset? expires = null) =>
        data.Run("""
            INSERT INTO mails (id, player, source, title, subtitle, paragraph, rewards, received, expires) VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7, ?8, ?9)
            ON CONFLICT (player, source) DO NOTHING
            """, Secrets.NewId('M'), player, source, text.Title, text.SubTitle, text.Text, StoredJson.Write(rewards), now, expires);

    /// <summary>The mails that come after exactly so many battles.</summary>
    public void SendForBattles(Database data, string player, int battles, DateTimeOffset now) =>
        Send(data, player, systemMails.Where(mail => mail.AfterBattles == battles), now);

    public void SendForReturn(Database data, string player, TimeSpan away, DateTimeOffset now) =>
        Send(data, player, systemMails.Where(mail => mail.AfterDaysAway <= away.TotalDays), now);

    /// <summary>Newest first, and of those that came together the ones with a gift. A mail without rewards counts as claimed.</summary>
    public IReadOnlyList<MailData> Inbox(Database data, string player, DateTimeOffset now) => [.. data.List($"""
        SELECT id, read, {c_IsClaimed}, title, subtitle, paragraph, received, rewards FROM mails
        WHERE player = ?1 AND {c_Present} ORDER BY received DESC, rewards = '[]', id
        """, row => new MailData(row.Text(0), row.Flag(1), row.Flag(2), texts.Say(row.Text(3)), texts.Say(row.Text(4)), texts.Say(row.Text(5)), row.Time(6), row.Json<Reward[]>(7)), player, now)
        .Select(mail => mail.IsClaimed ? mail : mail with { RewardsList = Pay(data, player, mail.RewardsList) })];

    /// <summary>When the newest unread mail came, if there is one.</summary>
    public static DateTimeOffset? NewestUnread(Database data, string player, DateTimeOffset now) =>
        data.First($"SELECT MAX(received) FROM mails WHERE player = ?1 AND {c_Present} AND read = 0", row => row.OptionalTime(0), player, now);

    /// <summary>Gives the rewards, once; asked again, it only says so again.</summary>
    /// <returns>False when the player has no such mail.</returns>
    public bool Claim(Database data, string player, string mail, DateTimeOffset now)
    {
        var rewards = data.First($"UPDATE mails SET claimed = 1, read = 1 WHERE player = ?1 AND {c_Present} AND id = ?3 AND claimed = 0 RETURNING rewards",
            row => row.Json<Reward[]>(0), player, now, mail);
        if (rewards == null) return data.Any($"SELECT 1 FROM mails WHERE player = ?1 AND {c_Present} AND id = ?3", player, now, mail);
        var paid = Pay(data, player, rewards);
        data.Run("UPDATE mails SET rewards = ?3 WHERE player = ?1 AND id = ?2", player, mail, StoredJson.Write(paid));
        inventory.Grant(data, player, paid.Where(reward => inventory.Knows(reward.FriendlyId)));
        return true;
    }

    public bool ClaimAll(Database data, string player, DateTimeOffset now)
    {
        foreach (var mail in data.List($"SELECT id FROM mails WHERE player = ?1 AND {c_Present} AND claimed = 0", row => row.Text(0), player, now))
            Claim(data, player, mail, now);
        return true;
    }

    public static bool Read(Database data, string player, string mail, DateTimeOffset now) =>
        data.Run($"UPDATE mails SET read = 1 WHERE player = ?1 AND {c_Present} AND id = ?3", player, now, mail) == 1;

    public static bool ReadAll(Database data, string player)
    {
        data.Run("UPDATE mails SET read = 1 WHERE player = ?1 AND read = 0", player);
        return true;
    }

    /// <summary>True as well when it was cleared before.</summary>
    public static bool Clear(Database data, string player, string mail) =>
        data.Run("UPDATE mails SET cleared = 1 WHERE player = ?1 AND id = ?2", player, mail) == 1;

    /// <summary>Clears what is claimed; rewards that still wait stay.</summary>
    public static bool ClearAll(Database data, string player)
    {
        data.Run($"UPDATE mails SET cleared = 1 WHERE player = ?1 AND cleared = 0 AND {c_IsClaimed}", player);
        return true;
    }

    /// <summary>
    /// What he owns already becomes its price, or is left out when it has none. A mail can be older than the catalog; what that has lost
    /// must not lock the rest.
    /// </summary>
    Reward[] Pay(Database data, string player, Reward[] rewards) =>
        [.. rewards.Where(reward => rewards.Length == 1 || !inventory.IsInVain(data, player, reward)).Select(reward => inventory.Knows(reward.FriendlyId) ? inventory.PayOwned(data, player, reward) : reward)];

    void Send(Database data, string player, IEnumerable<SystemMail> mails, DateTimeOffset now)
    {
        foreach (var mail in mails) Send(data, player, mail.Id, MailText.Of(mail.Id), mail.Rewards, now);
    }
}
