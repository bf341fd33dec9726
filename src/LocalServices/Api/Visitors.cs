namespace PawBrawl.LocalServices.Api;

/// <summary>Who stands behind each request, and that his connection is his.</summary>
sealed class Visitors(Callers callers, Turns turns, Connections connections)
{
    /// <summary>A line may be slow, but who does not read at all is seen by how much lies here for him.</summary>
    const int c_Piece = 32 * 1024;

    public Turns Turns => turns;

    /// <param name="auth">As for <see cref="Callers.Find"/>.</param>
    public Caller Find(HttpRequest http, Input auth)
    {
        var caller = callers.Find(auth, RequestBody.AddressOf(http));
        if (!caller.IsStranger) connections.Claim(http.HttpContext.Connection.Id, caller.Id);
        return caller;
    }

    public async Task Send(HttpContext http, ReadOnlyMemory<byte> answer)
    {
        (http.Response.ContentType, http.Response.ContentLength) = ("application/json; charset=utf-8", answer.Length);
        connections.Hold(http.Connection.Id, answer.Length);
        try
        {
            for (int sent = 0; sent < answer.Length; sent += c_Piece)
                await http.Response.Body.WriteAsync(answer.Slice(sent, Math.Min(c_Piece, answer.Length - sent)), http.RequestAborted);
        }
        finally { connections.Hold(http.Connection.Id, 0); }
    }
}
