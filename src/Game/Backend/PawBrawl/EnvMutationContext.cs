using PawBrawl.Backend.Client;

namespace Tarvo.Data.PawBrawl;

/// <summary>The mutation context of the environment that this program runs in.</summary>
public sealed class EnvMutationContext() : MutationContext(TQSettings.Instance is { } settings ? settings.GraphQLEndpointURL : "");
