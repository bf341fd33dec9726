using System.Text;

namespace PawBrawl.Services.Web;

/// <summary>
/// One GET. Only http and https addresses are asked, and no answer may grow without end. Waits for its first user; the services
/// are asked by <c>GraphQLManagerPawBrawl</c> and <c>HostedClient</c>.
/// </summary>
public sealed class WebRequest(string url) : IDisposable
{
    /// <summary>Bytes of the largest answer that is taken.</summary>
    public const long c_LargestAnswer = 256L << 20;

    const int c_Piece = 1 << 16;

    static HttpClient? s_Client;

    readonly CancellationTokenSource m_Abort = new();

    public byte[] Data { get; private set; } = [];

    public string Text => Encoding.UTF8.GetString(Data);

    /// <summary>What went wrong; none after a success.</summary>
    public string? Error { get; private set; }

    /// <summary>0 to 1, as far as the length is known.</summary>
    public float Progress { get; private set; }

    public static bool IsWebAddress(string url) =>
        Uri.TryCreate(url, UriKind.Absolute, out var address) && (address.Scheme == Uri.UriSchemeHttp || address.Scheme == Uri.UriSchemeHttps);

    /// <summary>Ends when the answer is in, good or not. Never fails itself.</summary>
    /// <param name="into">Takes the answer instead of <see cref="Data"/>.</param>
    public async Task Send(Stream? into = null)
    {
        if (!IsWebAddress(url))
        {
            Error = "Malformed URL: only http and https addresses are loaded";
            return;
        }
        try
        {
            s_Client ??= new() { Timeout = Timeout.InfiniteTimeSpan };
            using var answer = await s_Client.GetAsync(url, HttpCompletionOption.ResponseHeadersRead, m_Abort.Token);
            if (!answer.IsSuccessStatusCode)
            {
                Error = $"HTTP/{answer.Version} {(int)answer.StatusCode} {answer.ReasonPhrase}";
                return;
            }
            using var memory = new MemoryStream();
            await Copy(answer.Content, into ?? memory);
            if (into == null) Data = memory.ToArray();
            Progress = 1;
        }
        catch (Exception e) when (e is HttpRequestException or IOException or OperationCanceledException or UnauthorizedAccessException)
        {
            Error = e.Message;
        }
    }

    /// <summary>Also ends a request that is still running.</summary>
    public void Dispose() => m_Abort.Cancel();

    async Task Copy(HttpContent content, Stream into)
    {
        var length = content.Headers.ContentLength ?? 0;
        if (length > c_LargestAnswer) throw new IOException("The answer is too large");

        using var body = await content.ReadAsStreamAsync(m_Abort.Token);
        var piece = new byte[c_Piece];
        var total = 0L;
        for (int count; (count = await body.ReadAsync(piece, m_Abort.Token)) > 0;)
        {
            total += count;
            if (total > c_LargestAnswer) throw new IOException("The answer is too large");
            if (length > 0) Progress = total / (float)length;
            await into.WriteAsync(piece.AsMemory(0, count), m_Abort.Token);
        }
    }
}
