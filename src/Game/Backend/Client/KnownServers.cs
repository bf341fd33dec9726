using PawBrawl.Backend.Hosted;
using PawBrawl.Services.Platform;

namespace PawBrawl.Backend.Client;

/// <summary>
/// The machines of others on which the player has an account or is a guest, and by which identifier each knows this device. It alone opens
/// a guest's player: whoever runs one of them must not learn what opens him on the others, or where he plays alone.
/// </summary>
/// <param name="folder">Where the player's saves are.</param>
/// <param name="ask">By what the machine at an address is known, see <see cref="ServicesLine"/>, and what it called itself before it had a key; none when nobody answers there.</param>
public sealed class KnownServers(string folder, Func<string, Task<(string Name, string Formerly)?>> ask)
{
    const string c_File = "Servers.txt";
    const int c_LongestAnswer = 4096;

    static readonly TimeSpan s_Patience = TimeSpan.FromSeconds(4);

    /// <param name="Device">None for one that has known the device's own identifier since before each had another.</param>
    sealed record Known(string Name, string Address, string Device);

    /// <summary>For <see cref="ServiceAddress.Own"/>: they are recognised before anything is told them. Fails when nobody answers.</summary>
    public static async Task<Uri> Meet(Uri services, string folder)
    {
        // Whoever is on this machine can read the saves anyway.
        if (services.IsLoopback) return services;
        Device.GivenIdentifier = await new KnownServers(folder, AskName).Recognise(services.GetLeftPart(UriPartial.Authority));
        return services;
    }

    /// <summary>Another machine may have its address now, and it may have another address.</summary>
    /// <returns>By what the machine knows this device; none for the device's own identifier.</returns>
    public async Task<string?> Recognise(string address)
    {
        var (name, formerly) = await ask(address) ?? throw new IOException($"Nobody answers at {address}.");
        string path = Path.Join(folder, c_File);
        List<Known> all = IO.FileExists(path) ? [.. File.ReadAllLines(path).Select(static line => line.Split(' ')).Where(static parts => parts.Length == 3).Select(static parts => new Known(parts[0], parts[1], parts[2]))] : [];
        // Earlier a machine that had moved was taken for another one, so there may be several of the same name.
        int at = all.FindIndex(server => server.Address == address && server.Name == name);
        if (at < 0) at = all.FindIndex(server => server.Name == name);
        // A key cannot be taken over by calling oneself so.
        if (at < 0 && formerly.All(char.IsAsciiLetterOrDigit)) at = all.FindIndex(server => server.Address == address && server.Name == formerly);
        var known = at < 0 ? null : all[at];
        var found = known != null ? known with { Name = name, Address = address } : new(name, address, Guid.NewGuid().ToString("N"));
        if (found != known)
        {
            if (known != null) all.RemoveAt(at);
            all.Add(found);
            IO.SavePrivateFile(folder, c_File, string.Concat(all.Select(static server => $"{server.Name} {server.Address} {server.Device}\n")));
        }
        return found.Device.Length > 0 ? found.Device : null;
    }

    static async Task<(string Name, string Formerly)?> AskName(string address)
    {
        string name = "";
        using var http = new HttpClient(ServicesLine.Connect(shown =>
        {
            name = shown;
            return true;
        })) { Timeout = s_Patience, MaxResponseContentBufferSize = c_LongestAnswer };
        try
        {
            string formerly = await http.GetStringAsync(new Uri(new Uri(address), HostedProtocol.c_Name));
            JsonWeb.Server = name;
            return (name, formerly);
        }
        catch (Exception e) when (e is HttpRequestException or TaskCanceledException) { return null; }
    }
}
