using System.Collections.Concurrent;
using PawBrawl.LocalServices.Accounts;
using PawBrawl.LocalServices.Hosted;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Api;

/// <summary>Whose share a request takes.</summary>
/// <param name="Id">Of a player or match server; for strangers their network address, which they share.</param>
/// <param name="Address">Addresses take turns when the services are busy.</param>
/// <param name="Queue">With whom he waits for the turns of his address: players who have finished a match each for himself, all others with their kind.</param>
sealed record Caller(string Id, string Address, string Queue, bool IsStranger)
{
    /// <summary>A match server.</summary>
    public bool IsServer { get; init; }

    public static Caller Stranger(string address) => new(address, address, address, IsStranger: true);
}

/// <summary>
/// Finds out who calls before anything costly is done for him. Only what proves to be right makes him more than a stranger: a
/// made-up ticket would bring a share of its own.
/// </summary>
sealed class Callers(Store store, TimeProvider clock)
{
    const int c_MostKnown = 20_000;

    /// <summary>Then he may have signed out, and somebody who has copied his ticket takes no share of his any more.</summary>
    static readonly TimeSpan s_LookAgainAfter = TimeSpan.FromSeconds(10);

    readonly ConcurrentDictionary<string, (string Id, bool IsVeteran, DateTimeOffset Seen)> m_Known = [];

    /// <param name="auth">The ticket and device of a player, or a match server's token.</param>
    public Caller Find(Input auth, string address)
    {
        string ticket = auth.Text("sessionTicket"), device = auth.Text("deviceId"), token = auth.Text("entityToken");
        return ticket.Length > 0 ? Look($"Player {ticket}\n{device}", address, (data, now) => Sessions.Find(data, ticket, device, now) is { Ended: null } session ? session.Player ?? session.Account : null)
            : token.Length > 0 ? Look($"Server {token}", address, (data, now) => MatchServers.Check(data, token, now)) is { IsStranger: false } server ? server with { IsServer = true } : Caller.Stranger(address)
            : Caller.Stranger(address);
    }

    /// <summary>The same for operations that anybody may use: a sign-in shows who comes back.</summary>
    public Caller FindNewcomer(Input arguments, string address)
    {
        var input = arguments.Record("input") is { Fields: not null } inner ? inner : arguments;
        string device = input.Text("deviceId");
        return input.Text("sessionTicket").Length > 0 ? Find(input, address)
            : device.Length > 0 ? Look($"Device {device}", address, (data, _) => data.First("SELECT player FROM guests WHERE device = ?1", static row => row.Text(0), Secrets.Digest(device)))
            : Caller.Stranger(address);
    }

    /// <param name="proof">With its kind in front: anybody can call his device like somebody's ticket.</param>
    Caller Look(string proof, string address, Func<Database, DateTimeOffset, string?> find)
    {
        var now = clock.GetUtcNow();
        if (!m_Known.TryGetValue(proof, out var known) || (now - known.Seen).Duration() > s_LookAgainAfter)
        {
            known = store.Read(data => find(data, now) is { } id ? (id, data.Any("SELECT 1 FROM players WHERE id = ?1 AND battles > 0", id), now) : default);
            if (known.Id == null) return Caller.Stranger(address);
            if (m_Known.Count >= c_MostKnown) m_Known.Clear();
            m_Known[proof] = known;
        }
        return new(known.Id, address, known.IsVeteran ? known.Id : $"players at {address}", IsStranger: false);
    }
}
