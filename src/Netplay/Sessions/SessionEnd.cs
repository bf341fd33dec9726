using PawBrawl.Netplay.Replication;

namespace PawBrawl.Netplay.Sessions;

/// <summary>This peer's side of a session, moved by the frame. Times are seconds of a clock that never stands still.</summary>
abstract class SessionEnd(NetworkWorld world) : IDisposable
{
    public NetworkWorld World { get; } = world;

    /// <summary>The tick that this peer simulates; a client's runs ahead of the server's.</summary>
    public abstract int Tick { get; }

    public string Properties { get; protected set; } = "";

    public event Action<PlayerRef>? PlayerJoined;
    public event Action<PlayerRef>? PlayerLeft;

    /// <summary>The session is over for this peer, without its own doing.</summary>
    public event Action<EShutdownReason>? Ended;

    /// <param name="tickPhase">How far time is past the last tick, 0 to 1.</param>
    public abstract void Receive(double now, float tickPhase);

    /// <param name="input">This peer's own, if it is a player.</param>
    public abstract void BeginTick(double now, Func<uint> input);

    public abstract void EndTick();

    public abstract void Send(double now);

    /// <summary>None for players whose inputs do not come here.</summary>
    public abstract uint? InputOf(PlayerRef player);

    /// <summary>Ticks to the player and back; on a client, to the server.</summary>
    public abstract float RoundTrip(PlayerRef player);

    /// <summary>As proved by the player's ticket; none when nobody asked for one.</summary>
    public virtual string? UserId(PlayerRef player) => null;

    /// <summary>Says good-bye. Others may still need something from this end, so it is to be moved on until it is done.</summary>
    public abstract void Leave(double now);

    /// <summary>After <see cref="Leave"/>: nothing is left to do.</summary>
    public abstract bool IsDone(double now);

    public abstract void Dispose();

    protected void TellJoined(PlayerRef player) => PlayerJoined?.Invoke(player);
    protected void TellLeft(PlayerRef player) => PlayerLeft?.Invoke(player);
    protected void TellEnded(EShutdownReason reason) => Ended?.Invoke(reason);
}
