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
    public SharedRelay(StartArguments arguments, string version, byte[] ticketKey, ITransport transport, RelayTerms? terms = null)
    {
        terms ??= new();
        Address = transport.Listen();
        var world = new NetworkWorld(isServer: true, new NoObjects(), isShared: true);
        world.Know(terms.Kinds);
        var rules = new AdmissionRules(version, arguments.SessionName, arguments.PlayerCount, ticketKey) { Shared = terms };
        m_End = new HostEnd(world, rules, transport, playsAlong: false, SessionProperty.Write(arguments.Properties));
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
