namespace Tarvo.Data.StarHollow;

static class Endpoints
{
    /// <summary>The land map of the local services.</summary>
    public const string c_Default = "http://127.0.0.1:5080/starhollow/graphql";
}
