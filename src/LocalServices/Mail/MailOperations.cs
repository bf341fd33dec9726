/*
 * Registers the inbox operations of players and the message operations of the tools, and carries
 * out the latter. Player calls pass straight on to Mailbox, which owns the mails table. A message
 * for many is first a row in messages, written by CreateMessage; Publish later turns it into one
 * mail for each recipient. The tools can also send a single mail directly, which leaves no row in
 * messages.
 */
using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Content;
using PawBrawl.LocalServices.League;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Mail;

/// <summary>A message that operators write first and publish later, to some players or to everybody.</summary>
sealed record Message(
    string Id, string Title, string SubTitle, string Paragraph, Reward[] RewardsList, bool Published, DateTimeOffset? PublshedDate,
    string[] PlayfabIds, string? SegmentId);

sealed class MailOperations(Mailbox mailbox, Seasons seasons, Catalog catalog)
{
    /// <summary>The one segment there is.</summary>
    const string c_Everybody = "all";

    /// <summary>
    /// ReadMessage reads these by position, so a change of order here must be made there too.
    /// </summary>
    const string c_MessageColumns = "id, title, subtitle, paragraph, rewards, published, players, segment";

    public void AddTo(Operations api)
    {
        api.AskUpToDate("mailboxInbox", call => seasons.IsDue(call.Data, call.Player, call.Now), call => seasons.Enter(call.Data, call.Player, call.Now),
            call => mailbox.Inbox(call.Data, call.Player, call.Now), Turns.c_Read);
        api.Change("mailboxInboxRead", call => Mailbox.Read(call.Data, call.Player, call.Arguments.Text("inboxId"), call.Now));
        api.Change("mailboxInboxReadAll", call => Mailbox.ReadAll(call.Data, call.Player));
        api.Change("mailboxInboxClaim", call => mailbox.Claim(call.Data, call.Player, call.Arguments.Text("inboxId"), call.Now));
        api.Change("mailboxInboxClaimAll", call => mailbox.ClaimAll(call.Data, call.Player, call.Now));
        api.Change("mailboxInboxClear", call => Mailbox.Clear(call.Data, call.Player, call.Arguments.Text("inboxId")));
        api.Change("mailboxInboxClearAll", call => Mailbox.ClearAll(call.Data, call.Player));

        // False lists the drafts, true what has been published, newest creation first.
        api.FromTools("mailbox", call => call.Data.List($"SELECT {c_MessageColumns} FROM messages WHERE (published IS NOT NULL) = ?1 ORDER BY created DESC",
            ReadMessage, call.Arguments.Flag("published")));
        api.FromTools("mailboxCreateMessage", CreateMessage);
        api.FromTools("mailBoxPublish", Publish);
        api.FromTools("mailboxSendInbox", call =>
        {
            var input = call.Arguments.Record("inboxInput");
            // Without a source the conflict rule in Mailbox.Send finds no match, since SQL holds
            // nulls to be distinct: sent twice, it arrives twice.
            mailbox.Send(call.Data, CheckPlayer(call.Data, input.Text("playerId")), source: null, TextOf(input), RewardsOf(input), call.Now);
            return true;
        });
    }

    object CreateMessage(Call call)
    {
        var input = call.Arguments.Record("mailInput");
        var (players, segment, text) = (input.Texts("playfabIds"), input.OptionalText("segmentId"), TextOf(input));
        // Publish compares the segment only with c_Everybody; whatever else passes here leaves the
        // message to the listed players.
        if (segment is not (null or "" or c_Everybody)) throw ApiError.Invalid($"There is no segment '{segment}'; '{c_Everybody}' are all players.");
        // One unknown or deleted player refuses the whole message before its row is written.
        foreach (var player in players) CheckPlayer(call.Data, player);
        var id = Secrets.NewId('N');
        // Leaves out published, which stays null and marks a draft.
        call.Data.Run("INSERT INTO messages (id, title, subtitle, paragraph, rewards, segment, players, created) VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7, ?8)",
            id, text.Title, text.SubTitle, text.Text, StoredJson.Write(RewardsOf(input)), segment, StoredJson.Write(players), call.Now);
        return Find(call.Data, id);
    }

    /// <summary>Published again, a message reaches nobody twice.</summary>
    object Publish(Call call)
    {
        var message = Find(call.Data, call.Arguments.Text("messageId"));
        var text = new MailText(message.Title, message.SubTitle, message.Paragraph);
        // Everybody is looked up now, not at creation, and the message's own list is then ignored.
        // Publishing again thus reaches players who have joined since.
        var players = message.SegmentId == c_Everybody
            ? call.Data.List("SELECT id FROM players WHERE islander = 0 AND deleted = 0", row => row.Text(0))
            : [.. message.PlayfabIds];
        // The message's id is the source, by which Mailbox.Send skips those who have the mail
        // already.
        foreach (var player in players) mailbox.Send(call.Data, player, message.Id, text, message.RewardsList, call.Now);
        // Keeps the first date: published at 10:00 and again at 12:00, it still says 10:00.
        call.Data.Run("UPDATE messages SET published = COALESCE(published, ?2) WHERE id = ?1", message.Id, call.Now);
        return Find(call.Data, message.Id);
    }

    static Message Find(Database data, string id) =>
        data.First($"SELECT {c_MessageColumns} FROM messages WHERE id = ?1", ReadMessage, id) ?? throw ApiError.NotFound("There is no such message.");

    /// <summary>
    /// Column 5 serves twice: as the flag, when it is not null, and as the date.
    /// </summary>
    static Message ReadMessage(Row row) => new(
        row.Text(0), row.Text(1), row.Text(2), row.Text(3), row.Json<Reward[]>(4), !row.IsNull(5), row.OptionalTime(5), row.Json<string[]>(6), row.OptionalText(7));

    static string CheckPlayer(Database data, string player) =>
        data.Any("SELECT 1 FROM players WHERE id = ?1 AND deleted = 0", player) ? player : throw ApiError.NotFound("There is no such player.");

    static MailText TextOf(Input input) => new(input.Text("title"), input.Text("subTitle"), input.Text("paragraph"));

    /// <summary>
    /// Creating and direct sending check the rewards here before they write; Publish takes the
    /// stored ones without another check.
    /// </summary>
    Reward[] RewardsOf(Input input) =>
        catalog.CheckGifts(input.Records("rewardsList").Select(reward => new Reward(reward.Text("friendlyId"), reward.Int("amount"))));
}
