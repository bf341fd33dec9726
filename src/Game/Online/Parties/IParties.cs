namespace PawBrawl.Online.Parties;

/// <summary>The player's party, as far as invitations need it.</summary>
public interface IParties
{
    bool IsActive { get; }

    /// <summary>Nobody has joined the player's party.</summary>
    bool IsAlone { get; }

    /// <summary>The player looks for a match.</summary>
    bool IsMatchmaking { get; }

    /// <summary>Of the present party; none without one.</summary>
    string? CurrentSessionName { get; }

    void JoinParty(string sessionName, EPartyType type);
}
