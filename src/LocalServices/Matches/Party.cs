using System.Collections.Concurrent;
using PawBrawl.Netplay;
using PawBrawl.Netplay.Replication;

namespace PawBrawl.LocalServices.Matches;

/// <summary>
/// What the services know of a party. Whoever looks at its sessions holds it: they take their time, and nobody else is to wait for it.
/// </summary>
/// <param name="arguments">What the founder wants. Whoever opens a session of it anew after a match has no say in it.</param>
sealed class Party(string founder, StartArguments arguments, string version)
{
    /// <summary>So many names are kept of a kind. Guests who look in, one after the other, would fill memory and disk.</summary>
    const int c_MostKept = 100;

    public readonly StartArguments Arguments = arguments;
    public readonly string Version = version;
    public readonly string Founder = founder;

    /// <summary>He had hardly fought when he began it.</summary>
    public bool IsOfBeginner { get; init; }

    /// <summary>Whose share it takes. Its founder's name stands for it from a restart of the services until somebody has come back.</summary>
    public string Address { get; set; } = founder;

    /// <summary>Bytes that all parties of its address may send. Guests there who change all they have without end fill no line.</summary>
    public Allowance Traffic { get; set; } = new(1_000_000, 1 / 200_000.0);

    /// <summary>With the time at which each left; the latest there is while he is there.</summary>
    public readonly ConcurrentDictionary<string, DateTimeOffset> Members = [];
    public readonly Dictionary<string, SharedRelay> Sessions = [];

    /// <summary>Whom its members have invited. They need not guess its name.</summary>
    public readonly ConcurrentDictionary<string, bool> Invited = [];

    /// <summary>Friends of the first in its order who have asked for the way.</summary>
    public readonly ConcurrentDictionary<string, bool> Friends = [];

    /// <summary>Who was sent away, until somebody who is in it invites him.</summary>
    public readonly ConcurrentDictionary<string, bool> Unwanted = [];

    /// <summary>
    /// Who is there or expected back, as they first came. In all its sessions the first of them who is there leads; the first of all decides
    /// who stays.
    /// </summary>
    public readonly List<string> Order = [founder];

    /// <summary>Who has gone into a match with the first of them, and is not back yet.</summary>
    public readonly HashSet<string> Travellers = [];

    /// <summary>What its members have in a session, as the founder showed when he began it: he was there before all others.</summary>
    public IReadOnlyList<ObjectLayout> Kinds = [];
    public DateTimeOffset Begun, Used;

    /// <summary>Who has led it when he closed it to newcomers, also while its members are away; none while it is open.</summary>
    public string? ClosedBy;
    public bool IsOver;

    /// <summary>How many sessions it has, for those who do not hold it.</summary>
    public volatile int Ports;

    /// <summary>The code by which friends join.</summary>
    public string Code => Arguments.SessionName;

    public bool Has(string player) => Members.ContainsKey(player);

    /// <summary>Nobody ever came to its founder.</summary>
    public bool IsLonely => Members.Count <= 1 && Has(Founder);

    /// <summary>Whose share it takes. From who has left it, or was sent away, it passes to his friends. For whoever holds it.</summary>
    public string? Owner => Order.FirstOrDefault() ?? (Has(Founder) ? Founder : null);

    /// <summary>He is there. When too many are known, one who has no place any more is forgotten, who left longest ago.</summary>
    /// <returns>False when he had his place.</returns>
    public bool Admit(string player)
    {
        Members[player] = DateTimeOffset.MaxValue;
        if (Order.Contains(player)) return false;
        Order.Add(player);
        if (Members.Count > c_MostKept && Members.Where(member => !Order.Contains(member.Key)).DefaultIfEmpty().MinBy(static member => member.Value).Key is { } oldest) Members.TryRemove(oldest, out _);
        return true;
    }

    /// <summary>Adds somebody to those who are invited or unwanted. Of too many one is forgotten.</summary>
    public static void Keep(ConcurrentDictionary<string, bool> names, string player)
    {
        if (names.Count >= c_MostKept && !names.ContainsKey(player)) names.TryRemove(names.Keys.First(), out _);
        names[player] = true;
    }

    /// <summary>What outlives the services. A search does not, so nor does what it has closed the party for.</summary>
    public sealed record Note(string Founder, bool IsOfBeginner, string Version, string Region, int PlayerCount, IReadOnlyDictionary<string, int> Properties, string[] Members, string[] Order, string[] Invited, string[] Unwanted, ObjectLayout[] Kinds);

    /// <summary>For whoever holds it.</summary>
    public Note Write() => new(Founder, IsOfBeginner, Version, Arguments.Region, Arguments.PlayerCount, Arguments.Properties, [.. Members.Keys], [.. Order], [.. Invited.Keys], [.. Unwanted.Keys], [.. Kinds]);

    /// <summary>As it was, with everybody on his way back.</summary>
    public static Party Read(string code, Note note, DateTimeOffset now)
    {
        var arguments = new StartArguments(EGameMode.Shared, code) { Region = note.Region, PlayerCount = note.PlayerCount, Properties = note.Properties };
        var party = new Party(note.Founder, arguments, note.Version) { IsOfBeginner = note.IsOfBeginner, Begun = now, Used = now, Kinds = note.Kinds };
        party.Order.Clear();
        party.Order.AddRange(note.Order);
        foreach (string member in note.Members) party.Members[member] = now;
        foreach (string friend in note.Invited) party.Invited[friend] = true;
        foreach (string player in note.Unwanted) party.Unwanted[player] = true;
        return party;
    }
}
