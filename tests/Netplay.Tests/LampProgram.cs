/*
 * Wraps a headless game in methods that answer with plain numbers and text, so that a test can
 * drive it from outside. SetUp or SetUpSockets comes first, then Start, which makes the runner
 * that the later methods rely on. From then on the game moves only when Frame or LoadHall runs it.
 * Lamps are addressed by network id, which means the same lamp in every program of a session, and
 * Log, Lamps and Events tell what happened.
 */
using System.Collections.Concurrent;
using PawBrawl.Engine;
using PawBrawl.Engine.Content;
using PawBrawl.Harness;
using PawBrawl.Netplay.Sessions;

namespace PawBrawl.Netplay.Tests;

/// <summary>A game with lamps, as one of several programs in a test.</summary>
public sealed class LampProgram : IDisposable
{
    readonly TestGame m_Game = new(new GameOptions { Headless = true });
    readonly List<string> m_Events = [];
    NetworkRunner? m_Runner;
    Task<StartResult>? m_Start;

    /// <summary>On a simulated network and the test's clock.</summary>
    public void SetUp(string content, string address, ConcurrentDictionary<string, string> sessions, Func<string, Action<string, byte[]>, Action<string, byte[]>> open, byte[] key)
    {
        SetUpSockets(content, sessions);
        int lines = 0;
        // Each transport gets an address of its own, such as "program 1/1" and then "program 1/2",
        // so a program that starts a second time does not reuse the address of its former line.
        Networking.Current.NewTransport = () => new SimulatedTransport(open, $"{address}/{++lines}");
        Networking.Current.TicketKey = key;
    }

    /// <summary>On real sockets.</summary>
    public void SetUpSockets(string content, ConcurrentDictionary<string, string> sessions)
    {
        var assets = m_Game.Loop.Add(new Assets(content, new ContentTypes(typeof(Lamp).Assembly)));
        m_Game.Loop.Scenes.Source = assets;
        Networking.Current.Directory = new LocalDirectory(sessions);
    }

    public void LoadHall()
    {
        var load = m_Game.Loop.Scenes.Load("Hall", additive: true)!;
        // Runs frames of this game only; the other programs and the shared clock stand still
        // meanwhile.
        m_Game.Until(() => load.IsDone);
    }

    public void Start(int mode, int players, string ticket, string version)
    {
        Networking.Current.Version = version;
        m_Runner = new SceneObject("Runner").Add<NetworkRunner>();
        // The handlers are attached before StartGame, so that joins during the start are written
        // down too.
        m_Runner.PlayerJoined += (_, p) => m_Events.Add($"+{p}");
        m_Runner.PlayerLeft += (_, p) => m_Events.Add($"-{p}");
        m_Runner.ShutDown += (_, reason) => m_Events.Add($"end {reason}");
        m_Start = m_Runner.StartGame(new StartArguments((EGameMode)mode, "Hall") { PlayerCount = players, Ticket = ticket });
    }

    /// <summary>Result of the start; empty while it is still going on.</summary>
    public string Started() => m_Start is { IsCompleted: true } start ? start.Result.Reason.ToString() : "";

    public void Frame() => m_Game.Frames();

    /// <summary>
    /// The tests also pass -1 as owner, for a lamp that outlives the player who spawned it.
    /// </summary>
    public int Spawn(int owner) => m_Runner!.Spawn(World.Get<Assets>().Load<SceneObject>("Things/Lamp")!, new(1, 2, 3), input: new PlayerRef(owner)).Id;

    /// <summary>
    /// Writes to the local copy on whichever peer this is; without authority over the lamp the
    /// value does not reach the others.
    /// </summary>
    public void SetLight(int id, int light) => LampOf(id).Light = light;
    public void Call(int id) => LampOf(id).RPC_Any(1);
    public void CallOwner(int id) => LampOf(id).RPC_Own(1);
    public void Despawn(int id) => m_Runner!.Despawn(m_Runner.Find(id)!);
    public void Leave() => m_Runner!.Shutdown();
    public void Disconnect(int player) => m_Runner!.Disconnect(new PlayerRef(player));
    public string UserId(int player) => m_Runner!.GetPlayerUserId(new PlayerRef(player)) ?? "";

    /// <summary>What happened to a lamp so far; empty when there is none.</summary>
    public string Log(int id) => m_Runner!.Find(id)?.Get<Lamp>() is { } lamp ? string.Join(", ", lamp.Log) : "";

    public string Place(int id) => m_Runner!.Find(id)!.Root.Position.ToString();

    public string Events() => string.Join(" ", m_Events);

    /// <summary>Names and values of all lamps in the order of their ids.</summary>
    public string Lamps() => m_Runner == null ? "" : string.Join(" ", m_Runner.Objects.Where(o => o.Get<Lamp>() != null).OrderBy(o => o.Id).Select(o => $"{o.Root.Name}={o.Get<Lamp>()!.Light}"));

    public void Dispose() => m_Game.Dispose();

    /// <summary>
    /// Throws when the id is unknown here, whereas Log answers with an empty text.
    /// </summary>
    Lamp LampOf(int id) => m_Runner!.Find(id)!.Get<Lamp>()!;
}
