namespace PawBrawl.Online.Parties;

/// <summary>What a member says after a match.</summary>
public enum EPlayAgainState { None, Accepted, Refused }
