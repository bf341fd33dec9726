namespace PawBrawl.Online.Matchmaking;

/// <summary>A player whom matchmaking has put into a match.</summary>
/// <param name="TeamId">"0" or "1"; empty when the match is to decide.</param>
public sealed record MatchmakingPlayer(string EntityId, string TeamId);
