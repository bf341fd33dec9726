namespace PawBrawl.LocalServices.Api;

/// <summary>Who stands behind each request, and that his connection is his.</summary>
sealed class Visitors(Callers callers, Turns turns, Connections connections)
{
    public Turns Turns => turns;

    /// <param name="auth">As for <see cref="Callers.Find"/>.</param>
    public Caller Find(HttpRequest http, Input auth)
    {
        var caller = callers.Find(auth, RequestBody.AddressOf(http));
        if (!caller.IsStranger) connections.Claim(http.HttpContext.Connection.Id, caller.Id);
        return caller;
    }
}
