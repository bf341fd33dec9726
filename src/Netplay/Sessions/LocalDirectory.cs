using System.Collections.Concurrent;

namespace PawBrawl.Netplay.Sessions;

/// <summary>The directory of a program that needs no other: sessions by region and name.</summary>
/// <param name="addresses">Give the same table to several programs in one process to let them find each other.</param>
public sealed class LocalDirectory(ConcurrentDictionary<string, string>? addresses = null) : ISessionDirectory
{
    readonly ConcurrentDictionary<string, string> m_Addresses = addresses ?? new();

    public Task<SessionEntry?> Find(string name, string region) =>
        Task.FromResult(m_Addresses.TryGetValue(Key(name, region), out var address) ? new SessionEntry(name, region, address) : null);

    public Task<bool> Announce(SessionEntry session) => Task.FromResult(m_Addresses.TryAdd(Key(session.Name, session.Region), session.Address));

    public Task Withdraw(SessionEntry session)
    {
        m_Addresses.TryRemove(new(Key(session.Name, session.Region), session.Address));
        return Task.CompletedTask;
    }

    static string Key(string name, string region) => $"{region}/{name}";
}
