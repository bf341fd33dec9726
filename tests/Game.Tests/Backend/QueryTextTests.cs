/*
 * Compares the GraphQL text and variables that query objects build, without sending anything. The
 * shared contexts create a query, steps such as Include, IncludeAll and SubSelect give a changed
 * one, and Query or ToString produces the text. Same cuts the text at line breaks and compares
 * line by line, so spaces and indentation count.
 */
using Tarvo.Data.PawBrawl;
using Lands = Tarvo.Data.StarHollow;

namespace PawBrawl.Game.Tests.Backend;

public sealed class QueryTextTests
{
    static readonly QueryContext s_Queries = new("http://127.0.0.1/");
    static readonly MutationContext s_Mutations = new("http://127.0.0.1/");
    static readonly UserAuthInputData s_Auth = new() { SessionTicket = "t", DeviceId = "d" };

    [Fact]
    public void An_include_adds_a_nested_list_to_the_plain_members() => Same(
        s_Queries.MailboxInbox(s_Auth).Include(m => m.RewardsList).Query,
        "query ($auth: UserAuthInput!) { result: mailboxInbox (auth: $auth) { ",
        "  isRead", "  isClaimed", "  title", "  receivedDate", "  subTitle", "  paragraph", "  id",
        "  rewardsList {", "    friendlyId", "    amount", "  }", " } }");

    /// <summary>
    /// No braces follow the arguments; the empty string is the blank line that remains where a
    /// selection would be.
    /// </summary>
    [Fact]
    public void A_yes_or_no_answer_has_no_selection() => Same(
        s_Mutations.MailboxInboxClaim("m", s_Auth).Query,
        "mutation ($inboxId: String!, $auth: UserAuthInput!) { result: mailboxInboxClaim (inboxId: $inboxId, auth: $auth) ", "", " }");

    /// <summary>
    /// The spaces around the missing brackets stay, which gives two of them after query and after
    /// version.
    /// </summary>
    [Fact]
    public void No_arguments_leave_no_brackets() => Same(s_Queries.Version().Query, "query  { result: version  ", "", " }");

    /// <summary>
    /// The selection comes from the members that the lambda reads: l.Id and l.Biome become id and
    /// biome.
    /// </summary>
    [Fact]
    public void A_selector_asks_only_for_what_it_reads() => Same(
        new Lands.QueryContext("http://127.0.0.1/").GetLands(["8a"], new()).SubSelect(l => new { l.Id, l.Biome }).Query,
        "query ($ids: [ID!]!, $auth: UserAuthInput!) { result: getLands (ids: $ids, auth: $auth) { ", "    id", "    biome", " } }");

    /// <summary>
    /// The uneven indentation is what the builder gives, and it is compared as it stands.
    /// </summary>
    [Fact]
    public void Include_all_goes_through_every_record() => Same(
        s_Mutations.PlayerProfileGetLevelUpRewards(s_Auth).IncludeAll(true).Query,
        "mutation ($auth: UserAuthInput!) { result: playerProfileGetLevelUpRewards (auth: $auth) { ",
        "  level", "    previousLevelProgress {", "   progress", "  objective", "  }", "  nextLevelProgress {", "   progress", "  objective", "  }",
        "  rewards {", "   friendlyId", "  stackId", "  amount", "  displayPropertiesSerializedJSON", "  }", " } }");

    [Fact]
    public void Steps_leave_their_query_as_it_was_and_forget_include_all()
    {
        var plain = s_Queries.ZenithLeague(s_Auth);
        string before = plain.Query;
        var all = plain.IncludeAll(true);
        Assert.Contains("rewards {", all.Query);
        // The Include that follows IncludeAll adds only its own path, so previousSeason is not
        // selected here.
        Assert.DoesNotContain("previousSeason", all.Include(s => s.PlayerProfile).Query);
        // Select leads the path on from rank to a member below it, so rewards is nested inside
        // rank.
        Assert.Contains("rank {\n    rewards {", plain.Include(s => s.Rank!.Select(r => r.Rewards)).Query);
        Assert.Equal(before, plain.Query);
    }

    [Fact]
    public void A_path_that_names_no_member_is_refused()
    {
        Assert.StartsWith("Invalid Include Path Expression", Assert.Throws<ArgumentException>(() => s_Queries.MailboxInbox(s_Auth).Include(m => m)).Message);
        Assert.Throws<ArgumentException>(() => s_Queries.ZenithLeague(s_Auth).Include(s => s.Rank!.Select(r => 1)));
        // SubSelect accepts this selector, and the refusal comes only when Query is read; a bad
        // Include path is refused in the call itself.
        var odd = s_Queries.MailboxInbox(s_Auth).SubSelect(m => m);
        Assert.Equal("Selector of type Parameter is not implemented yet", Assert.Throws<NotSupportedException>(() => odd.Query).Message);
    }

    [Fact]
    public void Absent_arguments_stay_out_and_every_letter_survives()
    {
        // A null argument disappears from the query text as well as from the variables.
        var invites = s_Queries.PartyGetPlayerInvites(s_Auth, null);
        Assert.DoesNotContain("fromDate", invites.ToString());
        Assert.Equal(["auth"], invites.QueryVariables.Keys);

        string body = s_Queries.PlayerProfileSearch("Zoé", EPlayerProfileSortCategory.LAST_LOGIN, true, 0, 10, s_Auth).ToString();
        Assert.All(body, letter => Assert.InRange(letter, ' ', '~'));
        Assert.EndsWith("""
            "variables":{"search":"Zo\u00e9","category":"LAST_LOGIN","ascending":true,"offset":0,"limit":10,"auth":{"sessionTicket":"t","deviceId":"d"}}}
            """, body);
    }

    /// <summary>
    /// The expected lines come first in Assert.Equal, so a failure names the first line that
    /// differs.
    /// </summary>
    static void Same(string query, params string[] lines) => Assert.Equal(lines, query.Split('\n'));
}
