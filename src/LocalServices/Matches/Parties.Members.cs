using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Api;

namespace PawBrawl.LocalServices.Matches;

/// <summary>Who is in a party, who leads it and who has to go. It is decided here alone: no member's game obeys another's.</summary>
sealed partial class Parties
{
    /// <summary>So long somebody who went is expected back: games look for a party that they have lost for three minutes.</summary>
    static readonly TimeSpan s_Absence = TimeSpan.FromMinutes(3);

    /// <summary>Seconds. Every game makes its record at once; one that stands still for so long has lost its line by then.</summary>
    const double c_LongestHidden = 40;

    /// <summary>Until it is asked again whether he plays.</summary>
    static readonly TimeSpan s_NextLook = TimeSpan.FromSeconds(10);

    /// <summary>Lets newcomers in or keeps them out. For the leader alone.</summary>
    public void SetOpen(string name, bool isOpen, string player)
    {
        if (m_Parties.GetValueOrDefault(name) is not { } party) return;
        lock (party)
            if (party.Sessions.TryGetValue(name, out var relay) && relay.Leader == player) SetOpen(party, isOpen ? null : player);
    }

    void SetOpen(Party party, string? closedBy)
    {
        party.ClosedBy = closedBy;
        foreach (var relay in party.Sessions.Values) relay.IsOpen = closedBy == null;
    }

    /// <summary>
    /// The player leaves the party for good, or sends somebody away: as the first in its order alone. Whoever merely leads until somebody is
    /// back from a match would otherwise rob his friends of their party.
    /// </summary>
    public void EndMembership(string name, string member, string player)
    {
        if (m_Parties.GetValueOrDefault(OpenParty.CodeOf(name)) is not { } party) return;
        lock (party)
        {
            // Nobody else learns from the answer that there is such a party.
            if (!party.Order.Contains(player) || !party.Has(member)) return;
            if (member == player) TakePlace(party, member);
            else if (party.Order.FirstOrDefault() == player) SendAway(party, member);
            else throw ApiError.Invalid("@Refused.LeaderExpected");
        }
    }

    void SendAway(Party party, string member)
    {
        party.Members.TryRemove(member, out _);
        Party.Keep(party.Unwanted, member);
        TakePlace(party, member);
    }

    /// <summary>For whoever holds the party. Should he come again, he is the last in its order.</summary>
    void TakePlace(Party party, string member)
    {
        party.Order.Remove(member);
        party.Travellers.Remove(member);
        m_Changed[party.Code] = true;
        foreach (var relay in party.Sessions.Values) relay.PutOut(member);
    }

    /// <summary>
    /// For whoever holds the party, now and then. Who has gone keeps his place while he is in a match, but for a private room to which he went
    /// without the party, and for a while after that. Who is there without a record is shown to nobody, and would take a friend's place.
    /// </summary>
    void LookAtMembers(Party party)
    {
        if (party.Kinds.Count == 0 && party.Sessions.GetValueOrDefault(party.Code)?.Kinds is { } made && made.Any(static kind => kind.Source == OpenParty.c_Record))
        {
            party.Kinds = [.. made.Where(static kind => kind.Source is OpenParty.c_Record or OpenParty.c_Countdown).DistinctBy(static kind => kind.Source)];
            m_Changed[party.Code] = true;
        }
        foreach (var relay in party.Sessions.Values)
            foreach (string hidden in relay.FindWithout(OpenParty.c_Record, c_LongestHidden)) SendAway(party, hidden);
        // Where somebody closed it who led while his friends fought, and they are back, nobody would know why others do not come in.
        if (party.ClosedBy is { } closer && party.Order.TakeWhile(member => member != closer).Any(earlier => party.Sessions.Values.Any(relay => relay.Leader == earlier))) SetOpen(party, closedBy: null);
        var now = clock.GetUtcNow();
        for (int i = party.Order.Count - 1; i >= 0; i--)
        {
            string member = party.Order[i];
            var absence = now - party.Members.GetValueOrDefault(member);
            if (absence < s_NextLook) continue;
            var match = matchOf?.Invoke(member);
            // Whom the match only names may know nothing of it.
            if (match != null && IsThere(party.Order[0]) && party.Order.Exists(other => other != member && IsThere(other))) party.Travellers.Add(member);
            if (match?.IsPaid == true || match != null && party.Travellers.Contains(member)) party.Members[member] = now;
            else if (absence > s_Absence) TakePlace(party, member);

            bool IsThere(string other) => matchOf!(other)?.SessionId == match.SessionId;
        }
    }

    /// <summary>One of its members invites somebody, who may have been sent away before.</summary>
    public void Invite(string name, string friend)
    {
        if (m_Parties.GetValueOrDefault(name) is not { } party) return;
        lock (party)
        {
            Party.Keep(party.Invited, friend);
            party.Unwanted.TryRemove(friend, out _);
        }
        m_Changed[name] = true;
    }

    /// <summary>He is there, or the first in its order. Others who have gone are not asked: any number of people can look in for a moment.</summary>
    public bool IsMember(string name, string player)
    {
        if (m_Parties.GetValueOrDefault(name) is not { } party) return false;
        lock (party) return party.Order.FirstOrDefault() == player || party.Sessions.Values.Any(session => session.Has(player));
    }

    /// <summary>He is there, or expected back.</summary>
    public bool Has(string name, string player)
    {
        if (m_Parties.GetValueOrDefault(name) is not { } party) return false;
        lock (party) return party.Order.Contains(player);
    }

    /// <summary>All of them have been in one party.</summary>
    public bool HaveMet(IReadOnlyList<string> players) => m_Parties.Values.Any(party => players.All(party.Has));

    /// <summary>Somebody waits there for friends.</summary>
    public bool Awaits(string name)
    {
        if (m_Parties.GetValueOrDefault(name) is not { } party) return false;
        lock (party) return party.Sessions.GetValueOrDefault(name) is { IsOpen: true, PlayerCount: > 0 };
    }
}
