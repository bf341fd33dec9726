namespace Tarvo.Data.PawBrawl;

static class Endpoints
{
    /// <summary>The local services; each environment's settings name its own.</summary>
    public const string c_Default = "http://127.0.0.1:5080/graphql";
}
