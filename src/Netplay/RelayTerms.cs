using System.Collections.Concurrent;
using PawBrawl.Netplay.Replication;

namespace PawBrawl.Netplay;

/// <summary>What whoever holds a shared session knows of its players. Several sessions of the same players may share it.</summary>
public sealed record RelayTerms
{
    /// <summary>User ids of those who have been in an earlier session, in the order in which they came there and which they keep. The first of them who is there leads.</summary>
    public IReadOnlyCollection<string> Order { get; init; } = [];

    /// <summary>Who may come also while it is closed, by user id. Without it all who have been in it.</summary>
    public Func<string, bool>? IsKnown { get; init; }

    /// <summary>Whether somebody who comes back when it is full, by his user id, takes the place of whoever came last after him. Without it all do whose number is known.</summary>
    public Func<string, bool>? KeepsPlace { get; init; }

    /// <summary>Who comes before strangers, by user id: however many of those come and go, and in place of one who has just come, when it is full.</summary>
    public Func<string, bool>? IsFriend { get; init; }

    /// <summary>User ids of those who were sent away. They cannot come back before their names are taken out.</summary>
    public ConcurrentDictionary<string, bool> Unwanted { get; init; } = [];

    /// <summary><see cref="SharedRelay.Kinds"/> of an earlier session. When there are any, only the first of the players brings others.</summary>
    public IEnumerable<ObjectLayout> Kinds { get; init; } = [];

    /// <summary>Bytes for all sessions that come from one place, once one of them has spent the few of its own. None for as many as they take.</summary>
    public Allowance? Traffic { get; init; }
}
