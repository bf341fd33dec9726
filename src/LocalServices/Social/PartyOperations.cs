using PawBrawl.LocalServices.Accounts;
using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Matches;
using PawBrawl.LocalServices.Profiles;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Social;

/// <param name="Id">The party's session name.</param>
sealed record PartyInvite(
    string Id, string PartyType, PublicProfile? PlayerInvited, PublicProfile? InvitedBy, DateTimeOffset CreatedAt, DateTimeOffset ExpiresAt);

/// <summary>Invitations to parties.</summary>
sealed class PartyOperations(ProfileReader profiles, Func<Parties> parties, TimeProvider clock)
{
    const int c_MostAnswers = 10_000;

    /// <summary>Friends in one go, and open invitations to a party.</summary>
    const int c_MostInvited = 50;

    static readonly TimeSpan s_Lifetime = TimeSpan.FromMinutes(5);

    /// <summary>By who invited and who did not come. Each invitation asks a friend whatever he does: he is left in peace by whoever sends one after the other.</summary>
    readonly RateLimit m_Refused = new(clock, Limits.OfPlayer.RefusedInvitations);

    /// <summary>The party of the last answered one, by the same two, for who writes. Games answer before their player is there: only the next invitation knows whether he came.</summary>
    readonly Dictionary<string, string> m_Answered = [];

    public void AddTo(Operations api)
    {
        api.Change("partyInvite", Invite);
        api.Ask("partyGetPlayerInvites", call => Read(call, "player = ?1", call.Player).Where(invite => parties().Awaits(invite.Id)), cost: Turns.c_Many);
        api.Ask("partyGetPartyInvites", PartyInvites, cost: Turns.c_Many);
        api.Change("partyRemovePlayerInvitationToParty", Answer);
    }

    /// <summary>When the newest open invitation came, if there is one.</summary>
    public static DateTimeOffset? Newest(Database data, string player, DateTimeOffset now) =>
        data.First("SELECT MAX(created) FROM party_invites WHERE player = ?1 AND expires > ?2", row => row.OptionalTime(0), player, now);

    /// <summary>Members of a party invite their friends; other ids are passed over.</summary>
    object Invite(PlayerCall call)
    {
        string party = PartyOf(call);
        call.Data.Run("DELETE FROM party_invites WHERE expires <= ?1", call.Now);
        call.Data.Run("""
            DELETE FROM party_invites WHERE invited_by = ?1 AND party <> ?2
              AND party NOT IN (SELECT party FROM party_invites WHERE invited_by = ?1 GROUP BY party ORDER BY MAX(created) DESC LIMIT ?3)
            """, call.Player, party, Limits.OfPlayer.InvitedTo - 1);
        var invited = call.Arguments.Texts("friendsIds").Take(c_MostInvited).Distinct().Where(id => Friends.AreFriends(call.Data, call.Player, id) && !HasRefused(id, call.Player)).ToList();
        string type = call.Arguments.Text("partyType");
        foreach (var friend in invited)
        {
            parties().Invite(party, friend);
            call.Data.Run("""
                INSERT INTO party_invites (party, player, invited_by, type, created, expires) VALUES (?1, ?2, ?3, ?4, ?5, ?6)
                ON CONFLICT DO UPDATE SET invited_by = ?3, type = ?4, created = ?5, expires = ?6
                """, party, friend, call.Player, type, call.Now, call.Now + s_Lifetime);
        }
        LimitInvitations(call.Data, party);
        var inviter = profiles.Public(call.Data, call.Player);
        return invited.Select(friend => new PartyInvite(party, type, profiles.Public(call.Data, friend), inviter, call.Now, call.Now + s_Lifetime)).ToList();
    }

    /// <summary>Of too many those go that are left when all who invite have taken turns, each with his newest first.</summary>
    static void LimitInvitations(Database data, string party)
    {
        var all = data.List("SELECT player, invited_by FROM party_invites WHERE party = ?1 ORDER BY created DESC", static row => (Player: row.Text(0), By: row.Text(1)), party);
        foreach (var (_, invite) in all.GroupBy(static invite => invite.By).SelectMany(static own => own.Index()).OrderBy(static invite => invite.Index).Skip(c_MostInvited))
            data.Run("DELETE FROM party_invites WHERE party = ?1 AND player = ?2", party, invite.Player);
    }

    /// <summary>Yes or no: the invitation is not shown again.</summary>
    object Answer(PlayerCall call)
    {
        string party = call.Arguments.Text("partyId");
        if (call.Data.First("DELETE FROM party_invites WHERE player = ?1 AND party = ?2 RETURNING invited_by", static row => row.Text(0), call.Player, party) is not { } friend) return true;
        HasRefused(call.Player, friend);
        if (m_Answered.Count >= c_MostAnswers) m_Answered.Clear();
        m_Answered[$"{friend} {call.Player}"] = party;
        return true;
    }

    /// <summary>So often that he is not to be asked again yet.</summary>
    bool HasRefused(string player, string friend)
    {
        string both = $"{friend} {player}";
        if (m_Answered.Remove(both, out string? party) && !parties().Has(party, player)) m_Refused.Add(both);
        return m_Refused.IsSpent(both);
    }

    object PartyInvites(PlayerCall call) => Read(call, "party = ?1", PartyOf(call));

    /// <summary>To know a party's session name is not enough, and who names one learns nothing: not even whether there is such a party.</summary>
    string PartyOf(PlayerCall call) => call.Arguments.Text("partyId") is var party && parties().IsMember(party, call.Player) ? party : throw ApiError.NotFound("You have nothing to do with this party.");

    IReadOnlyList<PartyInvite> Read(PlayerCall call, string condition, string value) => call.Data.List($"""
        SELECT party, type, player, invited_by, created, expires FROM party_invites
        WHERE {condition} AND expires > ?2 AND created >= ?3 ORDER BY created DESC, party LIMIT {c_MostInvited}
        """, row => new PartyInvite(
            row.Text(0), row.Text(1), profiles.Public(call.Data, row.Text(2)), profiles.Public(call.Data, row.Text(3)), row.Time(4), row.Time(5)),
        value, call.Now, call.Arguments.Time("fromDate") ?? default);
}
