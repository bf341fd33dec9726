using PawBrawl.Backend.Client;

namespace Tarvo.Data.StarHollow;

static class Endpoints
{
    const string c_Alone = "http://127.0.0.1:5080/starhollow/graphql";

    /// <summary>The land map of the program's own services; without some, of those that run alone on this machine.</summary>
    public static string Default => ServiceAddress.LandEndpoint ?? c_Alone;
}
