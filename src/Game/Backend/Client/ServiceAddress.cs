using System.Globalization;
using System.Net;
using PawBrawl.Backend.Hosted;

namespace PawBrawl.Backend.Client;

/// <summary>
/// Where the services answer when the program brings its own or was told of some. Otherwise the settings of the environment
/// say it.
/// </summary>
public static class ServiceAddress
{
    /// <summary>The services' own address, known once they run. Set before the game starts.</summary>
    public static Task<Uri>? Own { get; set; }

    /// <summary>Starts the program's own services again if they have failed.</summary>
    public static Action? Revive { get; set; }

    /// <summary>The game's API there; none without own services.</summary>
    public static string? Endpoint => At(HostedProtocol.c_Game);

    /// <summary>The hosted service's operations there.</summary>
    public static string? HostedEndpoint => At(HostedProtocol.c_Hosted);

    /// <summary>The land map's API there.</summary>
    public static string? LandEndpoint => At(HostedProtocol.c_StarHollow);

    /// <summary>They run on this machine, so that no network is needed.</summary>
    public static bool IsLocal => Own is { IsCompletedSuccessfully: false } || Own is { } own && own.Result.IsLoopback;

    /// <summary>Where the last encrypted line has gone: of several machines that one name means, the one that was recognised.</summary>
    public static IPAddress? Number { get; set; }

    /// <summary>Who comes to the one number of a machine may get its datagrams from another one: matches and parties are there then.</summary>
    public static (IPAddress Asked, IPAddress From)? Answers { get; set; }

    /// <summary>An address that may be only a port (":7000"), which is then one of the services' own machine.</summary>
    public static string Complete(string address) => !address.StartsWith(':') ? address
        : Number != null ? ServicesLine.NameOf(Number.Equals(Answers?.Asked) ? Answers?.From : Number, int.Parse(address.AsSpan(1), CultureInfo.InvariantCulture))
        : (Own is { IsCompletedSuccessfully: true } own ? own.Result : new Uri(TQSettings.Instance.Live()?.HostedEndpointURL ?? "http://127.0.0.1")).Host + address;

    static string? At(string path) => Own is { IsCompletedSuccessfully: true } own ? new Uri(own.Result, path).ToString() : null;
}
