using System.Buffers;

namespace PawBrawl.LocalServices.Api;

/// <summary>
/// What somebody has sent, to be kept until he is answered. Its memory is used again: long ones would soon make the whole program stop to
/// tidy up. Few long ones are read at a time, however many are sent.
/// </summary>
sealed class RequestBody : IDisposable
{
    public const int c_Short = 16 * 1024;
    const int c_First = 4096;

    /// <summary>Nobody who speaks slowly keeps the place from others.</summary>
    static readonly TimeSpan s_LongestSpeech = TimeSpan.FromSeconds(10);

    byte[] m_Bytes = ArrayPool<byte>.Shared.Rent(c_First);
    int m_Length;
    IDisposable? m_Place;

    /// <summary>Until it is disposed.</summary>
    public ReadOnlyMemory<byte> Bytes => m_Bytes.AsMemory(0, m_Length);

    public static string AddressOf(HttpRequest http) => http.HttpContext.Connection.RemoteIpAddress?.ToString() ?? "";

    /// <param name="speak">Gives a place to a long one.</param>
    /// <exception cref="ApiError">It is longer than any sensible request.</exception>
    public static async Task<RequestBody> Read(HttpRequest http, int mostBytes, Func<ValueTask<IDisposable>> speak)
    {
        var body = new RequestBody();
        using var stop = CancellationTokenSource.CreateLinkedTokenSource(http.HttpContext.RequestAborted);
        try
        {
            // Grows with what has come: how much will is only said.
            for (int read; (read = await http.Body.ReadAsync(body.m_Bytes.AsMemory(body.m_Length), stop.Token)) > 0;)
            {
                body.m_Length += read;
                if (body.m_Length >= mostBytes) throw new ApiError("QUERY_TOO_LARGE", $"The request is larger than {mostBytes / 1024} KB.");
                if (body.m_Length < body.m_Bytes.Length) continue;
                if (body.m_Length >= c_Short && body.m_Place == null)
                {
                    body.m_Place = await speak();
                    stop.CancelAfter(s_LongestSpeech);
                }
                body.Grow();
            }
            return body;
        }
        catch (Exception e)
        {
            body.Dispose();
            if (e is not OperationCanceledException || http.HttpContext.RequestAborted.IsCancellationRequested) throw;
            throw new ApiError("QUERY_TOO_SLOW", $"The request took longer than {s_LongestSpeech.TotalSeconds} seconds.");
        }
    }

    public Stream Open() => new MemoryStream(m_Bytes, 0, m_Length, writable: false);

    /// <summary>It has been understood.</summary>
    public void Forget()
    {
        if (m_Bytes.Length > 0) ArrayPool<byte>.Shared.Return(m_Bytes);
        (m_Bytes, m_Length) = ([], 0);
    }

    public void Dispose()
    {
        Forget();
        m_Place?.Dispose();
    }

    void Grow()
    {
        var larger = ArrayPool<byte>.Shared.Rent(2 * m_Bytes.Length);
        Bytes.CopyTo(larger);
        ArrayPool<byte>.Shared.Return(m_Bytes);
        m_Bytes = larger;
    }
}
