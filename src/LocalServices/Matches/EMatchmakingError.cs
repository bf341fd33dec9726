namespace PawBrawl.LocalServices.Matches;

/// <summary>Refusals of the queue, by the numbers that games know.</summary>
enum EMatchmakingError
{
    InvalidPlayerAttributes = 2002, QueueNotFound = 2016, MatchNotFound = 2017, TicketNotFound = 2018, AlreadyJoinedTicket = 2028, TicketAlreadyCompleted = 2029,
    TooManyPlayersInTicket = 2044, IncompatibleVersion = 2100,
}
