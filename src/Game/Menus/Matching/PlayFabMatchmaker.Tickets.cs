/*
 * Turns measured region latencies into a ticket and carries it to its end: a ticket is joined or
 * created, polled, and then leads to a match, a new search or expiry. Requests go through Ask, so
 * a cancellation is mostly just a flag, m_AskedToCancel, which the next answer checks before
 * anything else and turns into Cancel. m_Poll and m_TicketId together mark the ticket being
 * followed; EndTicket clears both, and answers that still arrive afterwards are recognised by that
 * and dropped.
 */
using System.Collections;
using PawBrawl.App.Flow;
using PawBrawl.Backend.Hosted;
using PawBrawl.Menus.Party;
using PawBrawl.Online.Boot;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Online.Session;
using EPartyType = PawBrawl.Online.Parties.EPartyType;

namespace PawBrawl.Menus.Matching;

/// <summary>The ticket: written or joined, followed until it ends, and the match that it led to.</summary>
public sealed partial class PlayFabMatchmaker
{
    void SubmitTicket(IReadOnlyDictionary<string, int> latencies)
    {
        TQLog.Info("Submitting ticket...");
        Tell(c_WaitingForMatch);
        var player = new MatchmakingPlayerRecord(ClientPlayFabManager.EntityKey, new(1, [.. latencies.Select(static region => new RegionLatency(region.Key, region.Value))], Revision.CompleteRevision, WantedModes()));
        if (!string.IsNullOrEmpty(TicketToJoin))
        {
            string id = TicketToJoin;
            Ask(new JoinMatchmakingTicket(s_QueueName, id, player, Revision.NetworkVersion), _ =>
            {
                TQLog.Info($"Matchmaking ticket successfully joined! Ticket ID: {id}");
                Follow(id);
            }, error => TryAgainUnless(error, s_FinalForJoining, "Problems occured while joining matchmaking ticket:"));
        }
        else Ask(new CreateMatchmakingTicket(s_QueueName, player, [.. m_MembersToMatchWith], GiveUpOfTicket(), Revision.NetworkVersion), ticket =>
        {
            TQLog.Info($"Matchmaking ticket successfully created! Ticket ID: {ticket.TicketId}");
            m_TicketId = ticket.TicketId;
            OnMatchmakingTicketCreated?.Invoke(ticket.TicketId);
            Follow(ticket.TicketId);
        }, error => TryAgainUnless(error, s_FinalForCreating, "Problems occured while creating matchmaking ticket:"));
    }

    /// <summary>
    /// A player alone whose rank has an entry in the title data gets that duration; a party, an
    /// unknown rank or a missing entry falls back to GiveUpAfterSeconds.
    /// </summary>
    int GiveUpOfTicket() => !FusionPartyManager.IsActive && PlayerRank is { } rank && ClientPlayFabManager.TitleData?.Gameplay?.MatchmakingDurations is { } durations
        && durations.TryGetValue(rank, out int seconds) ? seconds : GiveUpAfterSeconds;

    /// <summary>Friends who search together want to be on one side.</summary>
    static List<string> WantedModes()
    {
        List<string> modes = [nameof(EArenaGameMode.TeamVersus)];
        // A squad of two or more asks for TeamVersus alone; a squad with one member, another party
        // type or no party accepts both modes.
        if (!FusionPartyManager.IsActive || FusionPartyManager.CurrentPartyType != EPartyType.Squad || FusionPartyManager.CurrentMembers.Count == 1) modes.Add(nameof(EArenaGameMode.FreeForAll));
        TQLog.Info($"Wanted game modes for matchmaking are: {string.Join(", ", modes)}");
        return modes;
    }

    void Follow(string ticketId)
    {
        m_TicketId = ticketId;
        // A cancellation made while the ticket was being written had no id to send. The id is
        // stored first because Cancel tells the services only about a ticket whose id it knows.
        if (m_AskedToCancel) Cancel();
        else m_Poll = StartRoutine(Poll());
    }

    /// <summary>The services hold an answer back until there is something new, so one question follows the other.</summary>
    IEnumerator Poll()
    {
        while (true)
        {
            // Counted from the question, not the answer: with an interval of 6, an answer after 2
            // seconds is followed by 4 of waiting, one after 20 by none.
            double next = World.Clock.RealTime + m_PollInterval;
            bool isAnswered = false;
            string id = m_TicketId!;
            Ask(new GetMatchmakingTicket(s_QueueName, id), ticket =>
            {
                isAnswered = true;
                if (m_TicketId == id) OnTicket(ticket);
            }, error =>
            {
                if (m_Poll == null || m_TicketId != id) return;
                EndTicket();
                TryAgainUnless(error, s_FinalForPolling, "Problems occured while getting matchmaking ticket:");
            });
            yield return Wait.Until(() => isAnswered && World.Clock.RealTime >= next);
        }
    }

    void OnTicket(TicketState ticket)
    {
        if (m_Poll == null) return;
        if (m_AskedToCancel)
        {
            Cancel();
            return;
        }
        // The party's callback is copied to a local because Cancel clears the field through
        // EndTicket. It runs last, when the search is already over.
        if (ticket.Status == c_Canceled && m_EndedForParty is { } ended)
        {
            Tell(c_Canceled);
            Cancel();
            ended();
            return;
        }
        TQLog.Info($"Matchmaking status: {ticket.Status}");
        Tell(ticket.Status);
        if (ticket.Status == c_Matched)
        {
            // With the id cleared, a later Cancel sends nothing about a ticket that is already
            // completed.
            EndTicket();
            ReadMatch(ticket.MatchId!);
        }
        else if (ticket.Status == c_Canceled)
        {
            TQLog.Info($"Matchmaking cancellation reason: {ticket.CancellationReason}");
            // The player cancelled and then went on, so this end is his own doing and not a
            // timeout. A member who does not lead writes no ticket of his own here.
            if (m_IsWithdrawn && (!FusionPartyManager.IsActive || FusionPartyManager.IsLeader)) SearchAnew();
            else Expire();
        }
    }

    void ReadMatch(string id)
    {
        TQLog.Info("Starting match...");
        Ask(new GetMatch(s_QueueName, id), match =>
        {
            if (m_AskedToCancel)
            {
                Cancel();
                return;
            }
            TQLog.Info($"Found players: /{string.Concat(match.Members.Select(static member => member.Entity.Id + "/"))}\nFound server on {match.Region}!");
            (IsMatchmaking, CurrentRegion) = (false, match.Region);
            // The team is null if the player is not among the members.
            OnMatchFound?.Invoke(id, match.Members.Find(static member => member.Entity.Id == ClientPlayFabManager.EntityId)?.TeamId,
                [.. match.Members.Select(static member => new MatchmakingPlayer(member.Entity.Id, member.TeamId))]);
        }, error =>
        {
            string report = error.GenerateErrorReport();
            TQLog.Error($"Problems occured while getting match:\n{report}");
            // The player gets no message if he cancelled or the error is in s_ForgottenMatch, but
            // the search ends either way.
            if (!m_AskedToCancel && !s_ForgottenMatch.Contains(error.Error))
                LobbyNotice.RegisterErrorMessage($"{Localization.GetLocalizedText("ErrorCantGetMatchInfo")} {Localization.GetLocalizedText("GameRequiresStableInternet")} ", report);
            Cancel();
        });
    }

    void SearchAnew()
    {
        // This also drops TicketToJoin, so the new search creates a ticket instead of joining the
        // old one.
        EndTicket();
        FindMembersToMatchWith();
        Begin();
    }

    /// <summary>No match came about. The search counts as running until there is a server instead, or none.</summary>
    void Expire()
    {
        EndTicket();
        OnMatchmakingTicketExpired?.Invoke();
    }

    /// <summary>
    /// Clears local state only; whoever must inform the services has to copy the id beforehand, as
    /// Cancel does.
    /// </summary>
    void EndTicket()
    {
        StopPolling();
        (m_TicketId, TicketToJoin, m_IsWithdrawn, m_EndedForParty) = (null, null, false, null);
    }

    void StopPolling()
    {
        m_Poll?.Stop();
        // Null tells OnTicket and IsIdle that nothing is followed; stopping the routine does not
        // recall a question already sent.
        m_Poll = null;
    }
}
