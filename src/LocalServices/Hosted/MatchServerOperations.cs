using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Content;
using PawBrawl.LocalServices.Matches;

namespace PawBrawl.LocalServices.Hosted;

/// <summary>What players need to get into a match.</summary>
sealed class MatchServerOperations(Build[] builds, Passes passes)
{
    /// <summary>It is given at the sign-in, and shown whenever the player joins such a server.</summary>
    static readonly TimeSpan s_TokenLifetime = TimeSpan.FromDays(1);

    readonly BuildAliases m_Aliases = new([.. builds.Select(build => new BuildAlias($"Main_{build.Version}", $"main-{build.Version}")), new BuildAlias("Debug", "debug")]);

    public void AddTo(Operations api)
    {
        api.Ask(nameof(ListBuildAliases), _ => m_Aliases);
        api.Ask(nameof(GetNetworkingToken), call => new NetworkingToken(passes.For(call.Player, GetNetworkingToken.c_Session, s_TokenLifetime)));
    }
}
