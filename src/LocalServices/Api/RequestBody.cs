namespace PawBrawl.LocalServices.Api;

static class RequestBody
{
    public static string AddressOf(HttpRequest http) => http.HttpContext.Connection.RemoteIpAddress?.ToString() ?? "";

    /// <exception cref="ApiError">It is longer than any sensible request.</exception>
    public static async Task<MemoryStream> Read(HttpRequest http, int mostBytes)
    {
        // Grows with what has come: how much will is only said.
        var buffer = new MemoryStream();
        var part = new byte[4096];
        for (int read; (read = await http.Body.ReadAsync(part, http.HttpContext.RequestAborted)) > 0;)
        {
            if (buffer.Length + read > mostBytes) throw new ApiError("QUERY_TOO_LARGE", $"The request is larger than {mostBytes / 1024} KB.");
            buffer.Write(part, 0, read);
        }
        buffer.Position = 0;
        return buffer;
    }
}
