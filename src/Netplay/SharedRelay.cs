using System.Collections.Concurrent;
using PawBrawl.Netplay.Replication;
using PawBrawl.Netplay.Sessions;
using PawBrawl.Netplay.Transport;

namespace PawBrawl.Netplay;

/// <summary>A shared session that none of its players holds: whoever leaves, the others go on. It needs no game around it.</summary>
public sealed class SharedRelay : IDisposable
{
    readonly HostEnd m_End;
    readonly BackgroundEnd m_Mover;
    double m_UsedAt = double.NaN;

    /// <param name="version">That of the games which may join.</param>
    /// <param name="ticketKey">Of the players' tickets; without one nobody is asked for any.</param>
    /// <param name="order">Ids of the players of an earlier session, who keep the order in which they came there. The first of them who is there leads.</param>
    /// <param name="isKnown">Who may come also while it is closed, by user id. Without it all who have been in it.</param>
    /// <param name="unwanted">Ids of those who were sent away, from here or from another session with which it is shared.</param>
    /// <param name="traffic">Bytes that it may send besides a few of its own. Sessions that come from one place share it.</param>
    /// <param name="kinds"><see cref="Kinds"/> of an earlier session of the same players. When there are any, only the first of them brings others.</param>
    public SharedRelay(StartArguments arguments, string version, byte[] ticketKey, ITransport transport, IReadOnlyCollection<string>? order = null, Func<string, bool>? isKnown = null, ConcurrentDictionary<string, bool>? unwanted = null, IEnumerable<ObjectLayout>? kinds = null, Allowance? traffic = null)
    {
        Address = transport.Listen();
        var world = new NetworkWorld(isServer: true, new NoObjects(), isShared: true);
        world.Know(kinds ?? []);
        m_End = new HostEnd(world, new(version, arguments.SessionName, arguments.PlayerCount, ticketKey) { Order = order ?? [], IsKnown = isKnown, Unwanted = unwanted ?? [], Traffic = traffic }, transport, playsAlong: false, SessionProperty.Write(arguments.Properties));
        m_Mover = new BackgroundEnd(m_End, null, isRelay: true);
        m_End.PlayerJoined += player =>
        {
            if (m_End.UserId(player) is { } user) PlayerJoined?.Invoke(user);
        };
    }

    /// <summary>With the user id that the player's ticket proves.</summary>
    public event Action<string>? PlayerJoined;

    /// <summary>The same for one who has gone, however.</summary>
    public event Action<string>? PlayerLeft { add => m_End.UserLeft += value; remove => m_End.UserLeft -= value; }

    public string Address { get; }

    /// <summary>Of those who are in it the one who first came, by his user id; none while it is empty.</summary>
    public string? Leader => m_End.FirstUser;
    public int PlayerCount => m_End.OtherPlayers;

    /// <summary>Seconds since anybody was in it, or since it was made.</summary>
    public double EmptyFor { get; private set; }

    /// <summary>The first kinds of objects that its players made.</summary>
    public IEnumerable<ObjectLayout> Kinds => m_End.World.Layouts.Take(HeldStates.c_MostOwnLayouts);

    /// <summary>Whether newcomers are taken in. Players who have been in it can always come back.</summary>
    public bool IsOpen { get => m_End.IsOpen; set => m_End.IsOpen = value; }

    /// <summary>Ends a player's part in it, whether he is there or not. Should he come again, he is the last. Never to be called while it moves.</summary>
    public void PutOut(string userId) => m_End.PutOut(userId);

    /// <summary>
    /// Whether somebody who comes back when it is full, by his user id, takes the place of whoever came last after him. Without it all do whose
    /// number is known.
    /// </summary>
    public Func<string, bool>? KeepsPlace { set => m_End.KeepsPlace = value; }

    /// <summary>By his user id, if he is there.</summary>
    public bool Has(string userId) => m_End.Has(userId);

    /// <summary>User ids of those who have been there for so many seconds and have made nothing from this template for themselves.</summary>
    public IReadOnlyList<string> FindWithout(string template, double seconds) => m_End.FindWithout(template, seconds);

    /// <summary>Somebody has been told its address, and is on his way. Never to be called while it moves.</summary>
    public void Await() => m_Mover.Await();

    /// <summary>Moves the session on; to be called about 60 times a second, from one thread at a time.</summary>
    /// <param name="now">Seconds of a clock that never stands still.</param>
    /// <returns>False when nobody has been in it for a while: it is to be disposed.</returns>
    public bool Move(double now)
    {
        if (PlayerCount > 0 || double.IsNaN(m_UsedAt)) m_UsedAt = now;
        EmptyFor = now - m_UsedAt;
        return m_Mover.Move(now);
    }

    public void Dispose() => m_End.Dispose();
}
