using System.Net;
using PawBrawl.Backend.Hosted;
using PawBrawl.Services.Platform;

namespace PawBrawl.Backend.Client;

/// <summary>
/// The machines of others on which the player has an account or is a guest, and by which identifier each knows this device. It alone opens
/// a guest's player: whoever runs one of them must not learn what opens him on the others, or where he plays alone.
/// </summary>
/// <param name="folder">Where the player's saves are.</param>
/// <param name="ask">Who is at an address; none when nobody answers there.</param>
public sealed class KnownServers(string folder, Func<string, Task<KnownServers.Host?>> ask)
{
    const string c_File = "Servers.txt";
    const int c_LongestAnswer = 4096;

    static readonly TimeSpan s_Patience = TimeSpan.FromSeconds(4);

    /// <param name="Device">None for one that knows the device's own identifier: it was met on this machine, or before each had another.</param>
    sealed record Known(string Name, string Address, string Device);

    /// <summary>Where the player knows a machine, another one answers now.</summary>
    /// <param name="accept">To be called when he has read that: if he tries again, he wants that one.</param>
    public sealed class StrangerException(string address, Action accept) : IOException($"Another server answers at {address} than before.")
    {
        public void Accept() => accept();
    }

    readonly HashSet<string> m_Accepted = [];

    /// <param name="Name">By which it is known, see <see cref="ServicesLine"/>.</param>
    /// <param name="Formerly">What it called itself before it had a key.</param>
    /// <param name="Number">The address by number: the player may know it by that one and come by a name, or the other way round.</param>
    public sealed record Host(string Name, string Formerly, string Number = "");

    public KnownServers(string folder) : this(folder, AskName) { }

    /// <summary>For <see cref="ServiceAddress.Own"/>: they are recognised before anything is told them. Fails when nobody answers, or somebody else.</summary>
    public async Task<Uri> Meet(Uri services)
    {
        string address = services.GetLeftPart(UriPartial.Authority);
        if (services.IsLoopback) await NoteOwn(address);
        else Device.GivenIdentifier = await Recognise(address);
        return services;
    }

    /// <summary>Whoever is on this machine can read the saves anyway, and hears the device's own identifier. He is known by that when he is reached from elsewhere, or has moved.</summary>
    public async Task NoteOwn(string address)
    {
        if (await ask(address) is not { } own) return;
        var all = Read();
        if (!all.Exists(server => server.Name == own.Name)) Save([.. all, new(own.Name, address, "")]);
    }

    /// <summary>For a match server, which has the services' secret: on another machine it speaks with them alone.</summary>
    public static void Trust(ReadOnlySpan<byte> secret)
    {
        using var certificate = ServicesLine.Certificate(secret);
        JsonWeb.Server = ServicesLine.NameOf(certificate);
    }

    /// <summary>Another machine may have its address now, and it may have another address.</summary>
    /// <returns>By what the machine knows this device; none for the device's own identifier.</returns>
    public async Task<string?> Recognise(string address)
    {
        var (name, formerly, number) = await ask(address) ?? throw new IOException($"Nobody answers at {address}.");
        var all = Read();
        int at = all.FindIndex(server => server.Address == address && server.Name == name);
        var there = all.FindAll(server => server.Address == address || server.Address == number);
        if (there.Exists(static server => ServicesLine.IsKey(server.Name)) && !there.Exists(server => server.Name == name) && !m_Accepted.Contains(name)) throw new StrangerException(address, () => m_Accepted.Add(name));
        // Wherever it is: who only passes on what it says hears nothing.
        if (at < 0) at = all.FindIndex(server => server.Name == name);
        // A key cannot be taken over by calling oneself so.
        if (at < 0 && formerly.All(char.IsAsciiLetterOrDigit)) at = all.FindIndex(server => server.Address == address && server.Name == formerly);
        var known = at < 0 ? null : all[at];
        var found = known != null ? known with { Name = name, Address = address } : new(name, address, Guid.NewGuid().ToString("N"));
        bool isNew = found != known, isNewNumber = number.Length > 0 && number != address && !all.Exists(server => server.Name == name && server.Address == number);
        if (isNew || isNewNumber)
        {
            // Of one that has moved both addresses are kept: who sits at the old one then is a stranger.
            if (isNew && known?.Address == address) all.RemoveAt(at);
            if (isNew) all.Add(found);
            // He may come by it another time, when somebody else has it.
            if (isNewNumber) all.Add(found with { Address = number });
            Save(all);
        }
        return found.Device.Length > 0 ? found.Device : null;
    }

    List<Known> Read() => Path.Join(folder, c_File) is var path && IO.FileExists(path)
        ? [.. File.ReadAllLines(path).Select(static line => line.Split(' ')).Where(static parts => parts.Length == 3).Select(static parts => new Known(parts[0], parts[1], parts[2]))] : [];

    void Save(List<Known> all) => IO.SavePrivateFile(folder, c_File, string.Concat(all.Select(static server => $"{server.Name} {server.Address} {server.Device}\n")));

    static async Task<Host?> AskName(string address)
    {
        string name = "";
        IPEndPoint? end = null;
        using var http = new HttpClient(ServicesLine.Connect(shown => (name = shown).Length > 0, reached => end = reached)) { Timeout = s_Patience, MaxResponseContentBufferSize = c_LongestAnswer };
        try
        {
            string[] said = (await http.GetStringAsync(new Uri(new Uri(address), HostedProtocol.c_Name))).Split(' ');
            JsonWeb.Server = name;
            string number = ServicesLine.NameOf(end!.Address, end.Port);
            // By the address of a router that passes everything on, nothing else is reached.
            ServiceAddress.Answers = number == said[^1] && said is [.., var answers, _] && IPAddress.TryParse(answers, out var from) ? (end.Address, from) : null;
            return new(name, said[0], $"{Uri.UriSchemeHttp}://{number}");
        }
        catch (Exception e) when (e is HttpRequestException or TaskCanceledException) { return null; }
    }
}
