using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Content;
using PawBrawl.Netplay.Sessions;

namespace PawBrawl.LocalServices.Hosted;

/// <summary>What players need to get into a match.</summary>
/// <param name="ticketKey">Match servers check the tokens with the same key.</param>
sealed class MatchServerOperations(Build[] builds, byte[] ticketKey)
{
    static readonly TimeSpan s_TokenLifetime = TimeSpan.FromDays(7);

    readonly BuildAliases m_Aliases = new([.. builds.Select(build => new BuildAlias($"Main_{build.Version}", $"main-{build.Version}")), new BuildAlias("Debug", "debug")]);

    public void AddTo(Operations api)
    {
        api.Ask(nameof(ListBuildAliases), _ => m_Aliases);
        api.Ask(nameof(GetNetworkingToken), call => new NetworkingToken(new SessionTicket(call.Player, Session: "", call.Now + s_TokenLifetime).Sign(ticketKey)));
    }
}
