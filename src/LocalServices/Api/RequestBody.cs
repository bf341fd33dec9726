using System.Buffers;

namespace PawBrawl.LocalServices.Api;

/// <summary>
/// What somebody has sent. Its memory is used again: long ones would soon make the whole program stop to tidy up.
/// </summary>
sealed class RequestBody : IDisposable
{
    public const int c_Short = 16 * 1024;
    const int c_First = 4096;

    byte[] m_Bytes = ArrayPool<byte>.Shared.Rent(c_First);
    int m_Length;

    /// <summary>Until it is disposed.</summary>
    public ReadOnlyMemory<byte> Bytes => m_Bytes.AsMemory(0, m_Length);

    public static string AddressOf(HttpRequest http) => http.HttpContext.Connection.RemoteIpAddress?.ToString() ?? "";

    /// <param name="hold">Hears how much memory it takes, once that is more than a little.</param>
    /// <exception cref="ApiError">It is longer than any sensible request.</exception>
    public static async Task<RequestBody> Read(HttpRequest http, int mostBytes, Action<int> hold)
    {
        var body = new RequestBody();
        try
        {
            // Grows with what has come: how much will is only said.
            for (int read; (read = await http.Body.ReadAsync(body.m_Bytes.AsMemory(body.m_Length), http.HttpContext.RequestAborted)) > 0;)
            {
                body.m_Length += read;
                if (body.m_Length >= mostBytes) throw new ApiError("QUERY_TOO_LARGE", $"The request is larger than {mostBytes / 1024} KB.");
                if (body.m_Length < body.m_Bytes.Length) continue;
                body.Grow();
                hold(body.m_Bytes.Length);
            }
            return body;
        }
        catch
        {
            body.Dispose();
            throw;
        }
    }

    public Stream Open() => new MemoryStream(m_Bytes, 0, m_Length, writable: false);

    /// <summary>Also when it has been understood and waits for its answer.</summary>
    public void Dispose()
    {
        if (m_Bytes.Length > 0) ArrayPool<byte>.Shared.Return(m_Bytes);
        (m_Bytes, m_Length) = ([], 0);
    }

    void Grow()
    {
        var larger = ArrayPool<byte>.Shared.Rent(2 * m_Bytes.Length);
        Bytes.CopyTo(larger);
        ArrayPool<byte>.Shared.Return(m_Bytes);
        m_Bytes = larger;
    }
}
