using PawBrawl.Backend.Client;

namespace Tarvo.Data.PawBrawl;

/// <summary>The query context of the environment that this program runs in.</summary>
public sealed class EnvQueryContext() : QueryContext(TQSettings.Instance is { } settings ? settings.GraphQLEndpointURL : "");
