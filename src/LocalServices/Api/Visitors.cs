using PawBrawl.Backend.Hosted;

namespace PawBrawl.LocalServices.Api;

/// <summary>Who stands behind each request, and that his connection is his.</summary>
sealed class Visitors(Callers callers, Turns turns, Postage postage, Connections connections)
{
    /// <summary>A line may be slow, but who does not read at all is seen by how much lies here for him.</summary>
    const int c_Piece = 32 * 1024;

    /// <summary>Who has asked, for whoever sends the answer.</summary>
    static readonly object s_Caller = new();

    static readonly TimeSpan s_Pause = TimeSpan.FromSeconds(1);

    public Turns Turns => turns;

    /// <summary>
    /// To where requests are understood, and who sends them is found: that is quickly done, but anybody may send thousands. Who was known on the same
    /// connection waits for no stranger at his address.
    /// </summary>
    /// <returns>To be disposed after that.</returns>
    public ValueTask<IDisposable> Enter(HttpRequest http) =>
        turns.Enter(Caller.Stranger(RequestBody.AddressOf(http)) with { Queue = connections.OwnerOf(http.HttpContext.Connection.Id) }, isQuick: true, http.HttpContext.RequestAborted);

    /// <param name="auth">As for <see cref="Callers.Find"/>.</param>
    public Caller Find(HttpRequest http, Input auth)
    {
        var caller = callers.Find(auth, RequestBody.AddressOf(http));
        if (!caller.IsStranger) connections.Claim(http.HttpContext.Connection.Id, caller.Id);
        http.HttpContext.Items[s_Caller] = caller;
        return caller;
    }

    /// <summary>As he was found; a stranger before that.</summary>
    public static Caller CallerOf(HttpContext http) => http.Items[s_Caller] as Caller ?? Caller.Stranger(RequestBody.AddressOf(http.Request));

    /// <summary>So much of what he asks or is answered lies here.</summary>
    public void Hold(HttpContext http, int bytes) => connections.Hold(http.Connection.Id, bytes);

    /// <summary>Whoever asks for too much hears it after a moment, or he would only ask the faster.</summary>
    public static Task Refuse(HttpContext http, ApiError error) => error.Kind == HostedError.c_TooMany ? Pause(http) : Task.CompletedTask;

    /// <summary>Before the answer to what no game asks for: nobody's turn is needed for it, so a line could say thousands a second.</summary>
    public static Task Pause(HttpContext http) => Task.Delay(s_Pause, http.RequestAborted);

    /// <summary>What is no operation, and tells nobody who asks: he shares with all at his address who want the same page.</summary>
    public async Task Show(HttpContext http, int cost, Func<Task> show)
    {
        string address = RequestBody.AddressOf(http.Request);
        try
        {
            await turns.Take(Caller.Stranger(address) with { Id = $"{http.Request.Path} {address}" }, cost, length: 0, ETurn.Elsewhere, http.RequestAborted, async () =>
            {
                await show();
                return null;
            });
        }
        catch (ApiError)
        {
            await Pause(http);
            http.Response.StatusCode = StatusCodes.Status429TooManyRequests;
        }
    }

    public async Task Send(HttpContext http, ReadOnlyMemory<byte> answer)
    {
        (http.Response.ContentType, http.Response.ContentLength) = ("application/json; charset=utf-8", answer.Length);
        Hold(http, answer.Length);
        try
        {
            // Match servers of a machine have one address, and matches wait for what they need.
            var caller = CallerOf(http);
            if (!caller.IsServer) await postage.Pay(caller, answer.Length, http.RequestAborted);
            for (int sent = 0; sent < answer.Length; sent += c_Piece)
                await http.Response.Body.WriteAsync(answer.Slice(sent, Math.Min(c_Piece, answer.Length - sent)), http.RequestAborted);
        }
        // Too many wait at his address. His game asks again, after a moment like all who ask for too much.
        catch (OperationCanceledException) when (!http.RequestAborted.IsCancellationRequested && !http.Response.HasStarted)
        {
            await Pause(http);
            (http.Response.StatusCode, http.Response.ContentLength) = (StatusCodes.Status429TooManyRequests, 0);
        }
        finally { Hold(http, 0); }
    }
}
