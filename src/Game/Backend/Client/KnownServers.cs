using System.Net;
using System.Security.Cryptography;
using PawBrawl.Backend.Hosted;
using PawBrawl.Services.Platform;

namespace PawBrawl.Backend.Client;

/// <summary>
/// The machines of others on which the player has an account or is a guest, and by which identifier each knows this device. It alone opens
/// a guest's player: whoever runs one of them must not learn what opens him on the others.
/// </summary>
/// <param name="folder">Where the player's saves are.</param>
/// <param name="ask">What a machine at an address is, and what it said before it could prove that; none when nobody answers there. If the second is true, it must be at this address itself.</param>
public sealed class KnownServers(string folder, Func<string, bool, Task<(string Name, string Formerly)?>> ask)
{
    const string c_File = "Servers.txt";
    const int c_LongestName = 64, c_LongestAnswer = 4096;

    static readonly TimeSpan s_Patience = TimeSpan.FromSeconds(4);

    /// <param name="Device">None for one that has known the device's own identifier since before each had another.</param>
    sealed record Known(string Name, string Address, string Device);

    /// <summary>For <see cref="ServiceAddress.Own"/>: they are recognised before anything is told them. Fails when nobody answers.</summary>
    public static async Task<Uri> Meet(Uri services, string folder)
    {
        // Whoever is on this machine can read the saves anyway.
        if (!services.IsLoopback) Device.GivenIdentifier = await new KnownServers(folder, AskName).Recognise(services.GetLeftPart(UriPartial.Authority));
        return services;
    }

    /// <returns>By what the machine knows this device; none for the device's own identifier.</returns>
    public async Task<string?> Recognise(string address)
    {
        var (name, formerly) = await ask(address, false) ?? throw new IOException($"Nobody answers at {address}.");
        string path = Path.Join(folder, c_File);
        List<Known> all = IO.FileExists(path) ? [.. File.ReadAllLines(path).Select(static line => line.Split(' ')).Where(static parts => parts.Length == 3).Select(static parts => new Known(parts[0], parts[1], parts[2]))] : [];
        var known = all.Find(server => server.Name == name) ?? all.Find(server => server.Name == formerly);
        // Friends' machines move to other addresses. One that is still where it was is another than this one, whatever this one says.
        if (known != null && known.Address != address && (await ask(known.Address, false) is var there && (known.Name == there?.Name || known.Name == there?.Formerly) || (await ask(address, true))?.Name != name))
        {
            name = $"{name}@{address}";
            known = all.Find(server => server.Name == name);
        }
        var found = known != null ? known with { Name = name, Address = address } : new(name, address, Guid.NewGuid().ToString("N"));
        if (found == known) return Shown(found);
        if (known == null) all.Add(found);
        else all[all.IndexOf(known)] = found;
        IO.SavePrivateFile(folder, c_File, string.Concat(all.Select(static known => $"{known.Name} {known.Address} {known.Device}\n")));
        return Shown(found);

        static string? Shown(Known server) => server.Device.Length > 0 ? server.Device : null;
    }

    /// <param name="isItself">Only a number says where it is: whoever owns a name can have it mean another machine from one moment to the next.</param>
    static async Task<(string Name, string Formerly)?> AskName(string address, bool isItself)
    {
        var asked = new Uri(address);
        string question = Convert.ToHexString(RandomNumberGenerator.GetBytes(16));
        if (isItself)
        {
            if (!IPAddress.TryParse(asked.Host, out var place)) return null;
            question = ServicesProof.AskAt(place, question);
        }
        using var http = new HttpClient { Timeout = s_Patience, MaxResponseContentBufferSize = c_LongestAnswer };
        try
        {
            using var answer = await http.GetAsync(new Uri(asked, $"{HostedProtocol.c_Name}?{ServicesProof.c_Question}={question}"));
            var (proven, name) = ServicesProof.Read(answer.IsSuccessStatusCode ? await answer.Content.ReadAsStringAsync() : "", question);
            if (name.Length is 0 or > c_LongestName || !name.All(char.IsAsciiLetterOrDigit)) name = address;
            return (proven ?? name, name);
        }
        catch (Exception e) when (e is HttpRequestException or TaskCanceledException) { return null; }
    }
}
