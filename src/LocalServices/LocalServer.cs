using System.Net;
using System.Net.Security;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Content;
using PawBrawl.LocalServices.Hosted;

namespace PawBrawl.LocalServices;

/// <summary>
/// The services behind one web address: /graphql is the game's API, /hosted/ the hosted service's operations, /starhollow/graphql
/// the sister game's API. Runs inside the game or alone.
/// </summary>
public sealed class LocalServer : IDisposable
{
    const string c_Hosted = "/" + HostedProtocol.c_Hosted, c_Letters = "/letters/";

    /// <summary>For each processor. Requests wait for the disk in their threads, and by itself the runtime takes half a second to add one.</summary>
    const int c_Threads = 4;

    readonly WebApplication m_Web;
    readonly TaskCompletionSource<Backend> m_Backend = new(TaskCreationOptions.RunContinuationsAsynchronously);
    readonly TimeProvider m_Clock;

    LocalServer(LocalServerOptions options)
    {
        m_Clock = options.Clock;
        var builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxRequestHeadersTotalSize = 8 * 1024; // They stay in memory as long as the line.
            kestrel.Limits.MaxRequestBodySize = null; // The API has its own limit, and answers it with a readable error.
            kestrel.Listen(IPAddress.Parse(options.Host), options.Port, listen =>
            {
                listen.Protocols = HttpProtocols.Http1;
                listen.Use(next => connection => Connections.Serve(connection, next));
                var lines = new EncryptedLines(ShowCertificate(), Connections);
                listen.Use(next => connection => lines.Serve(connection, next));
            });
        });
        builder.Services.AddSingleton<IConnectionListenerFactory, Entrance>();
        builder.Services.AddSingleton<IHostLifetime, QuietLifetime>();
        m_Web = builder.Build();
        m_Web.Run(Answer);
    }

    /// <summary>Where programs of this machine find the services, with the port that was taken.</summary>
    public Uri Address { get; private set; } = new("http://localhost");

    /// <summary>Where everybody else does, if they are there for others too.</summary>
    public Uri PublicAddress { get; private set; } = new("http://localhost");

    /// <summary>Done when the data is open; fails with what is wrong with it. Requests that come earlier wait.</summary>
    public Task Ready => m_Backend.Task;

    internal Backend Backend => m_Backend.Task.Result;
    internal Connections Connections { get; } = new();

    /// <summary>Returns as soon as the address is known; data and API get ready on another thread.</summary>
    public static LocalServer Start(LocalServerOptions options)
    {
        ThreadPool.GetMinThreads(out int threads, out int others);
        ThreadPool.SetMinThreads(Math.Max(threads, c_Threads * Environment.ProcessorCount), others);
        var server = new LocalServer(options);
        Task.Run(() => server.m_Web.StartAsync()).GetAwaiter().GetResult();
        var port = new Uri(server.m_Web.Urls.Single()).Port;
        bool isForAll = options.Host == "0.0.0.0";
        server.Address = new UriBuilder("http", isForAll ? LocalServerOptions.c_Here : options.Host, port).Uri;
        server.PublicAddress = new UriBuilder("http", isForAll ? options.Address ?? OwnAddress.Find() : options.Host, port).Uri;
        Task.Run(() =>
        {
            try
            {
                server.m_Backend.SetResult(new Backend(options, server));
            }
            catch (Exception e)
            {
                options.Log($"The services cannot start: {e.Message}");
                server.m_Backend.SetException(e);
            }
        });
        return server;
    }

    /// <summary>Match servers check with it who their players are. Waits until the data is open.</summary>
    public byte[] TicketKey => Backend.TicketKey;

    /// <summary>Admits the reports about battles of a match server in this program, which may open one match after the other for months.</summary>
    /// <param name="id">The id it was requested with.</param>
    /// <returns>The entity token to start the server with.</returns>
    public string RegisterMatchServer(string id) => Backend.Store.Write(data => MatchServers.Register(data, id));

    public void Dispose()
    {
        if (Ready.IsCompletedSuccessfully) Backend.Stop();
        using var soon = new CancellationTokenSource(TimeSpan.FromSeconds(2));
        Task.Run(() => m_Web.StopAsync(soon.Token)).GetAwaiter().GetResult();
        ((IDisposable)m_Web).Dispose();
        if (Ready.ContinueWith(ready => ready.IsCompletedSuccessfully).Result) Backend.Dispose();
    }

    async Task<SslServerAuthenticationOptions> ShowCertificate() =>
        new() { ServerCertificateContext = SslStreamCertificateContext.Create(ServicesLine.Certificate((await m_Backend.Task).TicketKey), additionalCertificates: null, offline: true) };

    async Task Answer(HttpContext http)
    {
        Connections.Use(http.Connection.Id);
        http.Response.OnCompleted(() =>
        {
            Connections.Rest(http.Connection.Id);
            return Task.CompletedTask;
        });
        string path = http.Request.Path.Value ?? "";
        if (!path.StartsWith(c_Letters) && http.Request.Headers.Origin.Count > 0)
        {
            // A browser says so: some page that the player has open, and none has any business here.
            await Api.Visitors.Pause(http);
            http.Response.StatusCode = StatusCodes.Status403Forbidden;
            return;
        }
        var backend = await m_Backend.Task;
        ServiceTexts.Asked = http.Request.Headers.AcceptLanguage;
        bool isPost = HttpMethods.IsPost(http.Request.Method);
        if (path is "/" + HostedProtocol.c_Game or "/") await Answer(http, isPost, backend, backend.Game);
        else if (isPost && path.StartsWith(c_Hosted)) await backend.Hosted.Answer(http, path[c_Hosted.Length..]);
        else if (path == "/" + HostedProtocol.c_StarHollow) await Answer(http, isPost, backend, backend.StarHollow.Value);
        else if (path == "/" + HostedProtocol.c_Name) await backend.Visitors.Show(http, Api.Turns.c_Read, () =>
            http.Response.WriteAsync($"{backend.Name} {ServicesLine.AnswersTo(http.Connection.RemoteIpAddress)} {ServicesLine.NameOf(http.Connection.LocalIpAddress, http.Connection.LocalPort)}"));
        else if (path == c_Letters + "verify") await backend.Letters.Verify(http);
        else if (path == c_Letters + "reset") await backend.Letters.Reset(http);
        else
        {
            await Api.Visitors.Pause(http);
            http.Response.StatusCode = StatusCodes.Status404NotFound;
        }
    }

    /// <summary>The schema is long, and no game wants it.</summary>
    static Task Answer(HttpContext http, bool isPost, Backend backend, Api.GraphApi api) => isPost ? api.Answer(http) : backend.Visitors.Show(http, 5 * Api.Turns.c_Many, () =>
    {
        http.Response.ContentType = "text/plain; charset=utf-8";
        return http.Response.WriteAsync(api.Definition);
    });

    /// <summary>The program around it decides when to end. By itself the web server takes the system's word for that, and keeps it to itself.</summary>
    sealed class QuietLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken stop) => Task.CompletedTask;
        public Task StopAsync(CancellationToken stop) => Task.CompletedTask;
    }
}
