using System.Buffers;

namespace PawBrawl.LocalServices.Api;

/// <summary>What somebody has sent. Its memory is used again: long ones would soon make the whole program stop to tidy up.</summary>
sealed class RequestBody : IDisposable
{
    byte[] m_Bytes = ArrayPool<byte>.Shared.Rent(4096);
    int m_Length;

    /// <summary>Until it is disposed.</summary>
    public ReadOnlyMemory<byte> Bytes => m_Bytes.AsMemory(0, m_Length);

    public static string AddressOf(HttpRequest http) => http.HttpContext.Connection.RemoteIpAddress?.ToString() ?? "";

    /// <exception cref="ApiError">It is longer than any sensible request.</exception>
    public static async Task<RequestBody> Read(HttpRequest http, int mostBytes)
    {
        var body = new RequestBody();
        try
        {
            // Grows with what has come: how much will is only said.
            for (int read; (read = await http.Body.ReadAsync(body.m_Bytes.AsMemory(body.m_Length), http.HttpContext.RequestAborted)) > 0;)
            {
                body.m_Length += read;
                if (body.m_Length > mostBytes) throw new ApiError("QUERY_TOO_LARGE", $"The request is larger than {mostBytes / 1024} KB.");
                if (body.m_Length == body.m_Bytes.Length) body.Grow();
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
