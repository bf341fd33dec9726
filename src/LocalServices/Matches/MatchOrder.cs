namespace PawBrawl.LocalServices.Matches;

/// <summary>What a match server is to run, and for whom.</summary>
/// <param name="SessionCookie">The rules, as whoever asked for the match wrote them.</param>
/// <param name="Players">Nobody else is let in.</param>
sealed record MatchOrder(string SessionId, string Region, string SessionCookie, IReadOnlyList<string> Players);
