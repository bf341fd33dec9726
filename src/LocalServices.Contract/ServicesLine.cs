using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;

namespace PawBrawl.Backend.Hosted;

/// <summary>
/// Encrypted lines to services on other machines. Nobody vouches for the server of a friend, so games know it by its public key, wherever
/// it is: who takes its place has another one, and who only passes on what it says hears nothing.
/// </summary>
public static class ServicesLine
{
    /// <summary>An encrypted line begins with it, and no other.</summary>
    public const byte c_FirstByte = 22;

    /// <summary>No plain name has such a sign.</summary>
    const string c_Key = "key:";

    static readonly TimeSpan s_Patience = TimeSpan.FromSeconds(10), s_NextTry = TimeSpan.FromMilliseconds(300);

    /// <param name="secret">Of 32 bytes. As long as services have it they are the same.</param>
    public static X509Certificate2 Certificate(ReadOnlySpan<byte> secret)
    {
        var exponent = HMACSHA256.HashData(secret, "services"u8);
        exponent[0] &= 0x7F; // less than the curve's order, whatever it is
        using var key = ECDsa.Create(new ECParameters { Curve = ECCurve.NamedCurves.nistP256, D = exponent });
        using var made = new CertificateRequest("CN=PawBrawl", key, HashAlgorithmName.SHA256).CreateSelfSigned(DateTimeOffset.UnixEpoch, DateTimeOffset.UnixEpoch.AddYears(200));
        // Windows encrypts with no key that exists in memory only.
        return X509CertificateLoader.LoadPkcs12(made.Export(X509ContentType.Pkcs12), password: null);
    }

    public static string NameOf(X509Certificate2 certificate) => c_Key + Convert.ToHexString(SHA256.HashData(certificate.PublicKey.ExportSubjectPublicKeyInfo()));

    public static bool IsKey(string name) => name.StartsWith(c_Key);

    /// <summary>Services say with their name where they were asked: by another address somebody may only pass on what they say.</summary>
    public static string NameOf(IPAddress? address, int port) => $"{(address is { IsIPv4MappedToIPv6: true } ? address.MapToIPv4() : address)}:{port}";

    /// <summary>
    /// From which of this machine's numbers datagrams go to somebody. It may be another one than he came by, where a machine has two in one
    /// network, and he takes them only from the one he sends to.
    /// </summary>
    public static IPAddress? AnswersTo(IPAddress? somebody)
    {
        if (somebody == null) return null;
        using var socket = new Socket(somebody.AddressFamily, SocketType.Dgram, ProtocolType.Udp);
        try { socket.Connect(somebody, 9); } // sends nothing
        catch (SocketException) { return null; }
        return (socket.LocalEndPoint as IPEndPoint)?.Address;
    }

    /// <param name="isRight">Whether these are the services that are meant, by their name. Nothing is said to others.</param>
    /// <param name="reached">Hears where a line has gone: an address by name may mean several machines.</param>
    public static SocketsHttpHandler Connect(Predicate<string> isRight, Action<IPEndPoint>? reached = null) => new()
    {
        UseProxy = false,
        AutomaticDecompression = DecompressionMethods.GZip,
        ConnectTimeout = s_Patience,
        ConnectCallback = async (context, stop) =>
        {
            var socket = await Reach(context.DnsEndPoint, stop);
            try
            {
                var line = new SslStream(new NetworkStream(socket, ownsSocket: true));
                await line.AuthenticateAsClientAsync(new()
                {
                    TargetHost = context.DnsEndPoint.Host,
                    RemoteCertificateValidationCallback = (_, shown, _, _) => shown is X509Certificate2 certificate && isRight(NameOf(certificate)),
                }, stop);
                reached?.Invoke((IPEndPoint)socket.RemoteEndPoint!);
                return line;
            }
            catch
            {
                socket.Dispose();
                throw;
            }
        },
    };

    /// <summary>Of several numbers that a name has, some may lead nowhere, and nothing says so: each further one is tried soon after the one before.</summary>
    static async Task<Socket> Reach(DnsEndPoint name, CancellationToken stop)
    {
        using var enough = CancellationTokenSource.CreateLinkedTokenSource(stop);
        var numbers = await Dns.GetHostAddressesAsync(name.Host, stop);
        List<Task<Socket>> tries = [.. numbers.Select((number, i) => Reach(new IPEndPoint(number, name.Port), i * s_NextTry, enough.Token))];
        while (true)
        {
            var first = await Task.WhenAny(tries);
            tries.Remove(first);
            if (!first.IsCompletedSuccessfully && tries.Count > 0) continue;
            await enough.CancelAsync();
            // Two may have been reached at the same time.
            foreach (var other in tries) _ = other.ContinueWith(static late => late.Result.Dispose(), TaskContinuationOptions.OnlyOnRanToCompletion);
            return await first;
        }
    }

    static async Task<Socket> Reach(IPEndPoint number, TimeSpan wait, CancellationToken stop)
    {
        await Task.Delay(wait, stop);
        var socket = new Socket(number.AddressFamily, SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        try
        {
            await socket.ConnectAsync(number, stop);
            return socket;
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }
}
