using PawBrawl.LocalServices.Social;

namespace PawBrawl.LocalServices.Matches;

/// <summary>Somebody for whose match there is a server, and where he asks from.</summary>
/// <param name="Battles">Matches that he has played to their end.</param>
sealed record Asker(string Player, string Address, int Battles)
{
    /// <summary>Programs can make thousands of such players.</summary>
    public bool IsNew => Battles == 0;

    /// <summary>Programs can make hundreds of those who are not.</summary>
    public bool IsKnown => Battles >= Doorbell.c_Known;
}
