using PawBrawl.Netplay.Sessions;

namespace PawBrawl.LocalServices.Matches;

/// <summary>
/// Signs what players show where they join. Whoever sees one there could pose as its player, so each opens a single session, and only
/// sessions that the services themselves have opened get any.
/// </summary>
/// <param name="key">Match servers check with the same one.</param>
sealed class Passes(byte[] key, TimeProvider clock)
{
    /// <summary>For the way there; whoever is in stays in.</summary>
    static readonly TimeSpan s_Lifetime = TimeSpan.FromMinutes(5);

    public byte[] Key => key;

    public string For(string player, string session, TimeSpan? lifetime = null) => new SessionTicket(player, session, clock.GetUtcNow() + (lifetime ?? s_Lifetime)).Sign(key);
}
