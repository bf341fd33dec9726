namespace PawBrawl.LocalServices.Api;

static class RequestBody
{
    const int c_MaxBytes = 256 * 1024;

    public static string AddressOf(HttpRequest http) => http.HttpContext.Connection.RemoteIpAddress?.ToString() ?? "";

    /// <exception cref="ApiError">It is longer than any sensible request.</exception>
    public static async Task<MemoryStream> Read(HttpRequest http)
    {
        var buffer = new MemoryStream((int)Math.Clamp(http.ContentLength ?? 0, 0, c_MaxBytes));
        var part = new byte[4096];
        for (int read; (read = await http.Body.ReadAsync(part, http.HttpContext.RequestAborted)) > 0;)
        {
            if (buffer.Length + read > c_MaxBytes) throw new ApiError("QUERY_TOO_LARGE", $"The request is larger than {c_MaxBytes / 1024} KB.");
            buffer.Write(part, 0, read);
        }
        buffer.Position = 0;
        return buffer;
    }
}
