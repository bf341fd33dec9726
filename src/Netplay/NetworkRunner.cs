using System.Net;
using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Engine.Content;
using PawBrawl.Netplay.Replication;
using PawBrawl.Netplay.Sessions;
using PawBrawl.Netplay.Transport;

namespace PawBrawl.Netplay;

/// <summary>
/// A session: starts or joins it, knows its players and spawns its objects. Networked objects placed in scenes become
/// part of it by themselves, whether their scene was loaded before or comes later.
/// </summary>
public sealed class NetworkRunner : Component
{
    readonly List<PlayerRef> m_Players = [];
    readonly InputSink m_Input = new();
    SceneFactory? m_Factory;
    SessionEnd? m_End;
    Func<uint>? m_AskForInput;
    SessionEntry? m_Entry;

    /// <summary>With this runner and the player. On every peer, for every player, this one included.</summary>
    public event Action<NetworkRunner, PlayerRef>? PlayerJoined;
    public event Action<NetworkRunner, PlayerRef>? PlayerLeft;

    /// <summary>Each tick, on peers that are players: what this peer does.</summary>
    public event Action<NetworkRunner, InputSink>? InputWanted;

    public event Action<NetworkRunner>? ConnectedToServer;
    public event Action<NetworkRunner, EShutdownReason>? DisconnectedFromServer;
    public event Action<NetworkRunner, EShutdownReason>? ConnectFailed;

    /// <summary>The session is over for this peer; its objects are gone already.</summary>
    public event Action<NetworkRunner, EShutdownReason>? ShutDown;

    public EGameMode Mode { get; private set; }
    public bool IsRunning => m_End != null;

    /// <summary>Decides the session's state: a server, a host or a single game.</summary>
    public bool IsServer => m_End is { World.IsServer: true };

    /// <summary>False on a dedicated server.</summary>
    public bool IsPlayer => !LocalPlayer.IsNone;

    public PlayerRef LocalPlayer => m_End?.World.LocalPlayer ?? PlayerRef.None;

    /// <summary>Connected players in the order in which they joined.</summary>
    public IReadOnlyList<PlayerRef> ActivePlayers => m_Players;

    public string SessionName { get; private set; } = "";
    public IReadOnlyDictionary<string, int> SessionProperties { get; private set; } = new Dictionary<string, int>();

    /// <summary>The simulated tick. A client's runs ahead of the server's, so that inputs arrive for the tick they were made in.</summary>
    public int Tick => m_End?.Tick ?? 0;

    /// <summary>Seconds a tick.</summary>
    public float DeltaTime => (float)World.Clock.FixedStep;

    /// <summary>Networked objects in the order in which they were spawned.</summary>
    public IReadOnlyList<NetworkObject> Objects => m_End?.World.Objects ?? [];

    /// <summary>Host only: whether newcomers are taken in.</summary>
    public bool IsOpen
    {
        get => m_End is HostEnd { IsOpen: true };
        set { if (m_End is HostEnd host) host.IsOpen = value; }
    }

    /// <summary>Ends once the session runs, or with the reason why it cannot. What the directory throws comes through.</summary>
    public async Task<StartResult> StartGame(StartArguments arguments)
    {
        if (m_End != null || m_Factory != null) return new StartResult(EShutdownReason.Error);
        SessionName = arguments.SessionName;
        var factory = m_Factory = new SceneFactory(Networking.Current, arguments.Templates);
        EShutdownReason reason;
        try { reason = await Start(arguments, factory); }
        catch
        {
            if (m_Factory == factory) End(EShutdownReason.Error, tell: false);
            throw;
        }
        if (m_Factory != factory) return new StartResult(EShutdownReason.Error); // shut down meanwhile
        if (reason == EShutdownReason.Ok) return new StartResult(reason);

        End(reason, tell: false);
        ConnectFailed?.Invoke(this, reason);
        return new StartResult(reason);
    }

    /// <summary>Ends the session for this peer, and for all if it is the host.</summary>
    public void Shutdown(bool destroyObject = true, EShutdownReason reason = EShutdownReason.Ok)
    {
        if (m_Factory != null) End(reason, tell: m_End != null);
        if (destroyObject && !IsDestroyed) Object.Destroy();
    }

    /// <summary>Makes a networked object on all peers. Only where the session's state is decided.</summary>
    /// <param name="before">Runs inside this call, before any spawn hook: the place for first values.</param>
    public NetworkObject Spawn(SceneObject template, Vector3? position = null, Quaternion? rotation = null, PlayerRef input = default, Action<NetworkRunner, NetworkObject>? before = null)
    {
        if (m_End == null) throw new InvalidOperationException("No session is running.");
        string address = World.Get<Assets>().AddressOf(template) ?? throw new ArgumentException($"'{template.Name}' is no template from a content file, so other peers cannot make it.");
        Placement? placement = position == null && rotation == null ? null : new Placement(position ?? template.Position, rotation ?? template.Rotation);
        var parts = SceneFactory.PartsOf(SceneFactory.Copy(template, placement));
        if (parts.Length == 0) throw new ArgumentException($"'{address}' has no networked component.");
        return m_End.World.Spawn(address, 0, parts, input, o => before?.Invoke(this, o), placement);
    }

    /// <summary>Takes an object from all peers. Does nothing without state authority.</summary>
    public void Despawn(NetworkObject o) => m_End?.World.Despawn(o);

    public NetworkObject? Find(int id) => m_End?.World.Find(id);

    public NetworkObject? GetPlayerObject(PlayerRef player) => m_End?.World.PlayerObject(player);

    /// <summary>Makes an object stand for a player, on all peers.</summary>
    public void SetPlayerObject(PlayerRef player, NetworkObject? o) => m_End?.World.SetPlayerObject(player, o);

    /// <summary>Seconds to the player and back; on a client, to the server.</summary>
    public double GetPlayerRtt(PlayerRef player) => m_End?.RoundTrip(player) * DeltaTime ?? 0;

    /// <summary>As proved by the player's ticket: on a host that has checked it, and on every peer of a shared session.</summary>
    public string? GetPlayerUserId(PlayerRef player) => m_End?.UserId(player);

    /// <summary>Sends a player away. For a host alone: no player of a shared session decides about another.</summary>
    public void Disconnect(PlayerRef player, EShutdownReason reason = EShutdownReason.Disconnected) => (m_End as HostEnd)?.Expel(player, reason);

    /// <summary>For a host: where he plays. A whole household has one address.</summary>
    public IPAddress? GetPlayerAddress(PlayerRef player) => (m_End as HostEnd)?.AddressOf(player);

    protected override void OnDestroyed()
    {
        if (m_Factory != null) End(EShutdownReason.Ok, tell: m_End != null);
    }

    internal uint? InputOf(PlayerRef player) => m_End?.InputOf(player);

    internal void Receive() => m_End?.Receive(World.Clock.RealTime, World.Clock.StepFraction);

    internal void BeginTick() => m_End?.BeginTick(World.Clock.RealTime, m_AskForInput ??= AskForInput);

    internal void EndTick() => m_End?.EndTick();

    internal void Send()
    {
        m_End?.Send(World.Clock.RealTime);
        if (Mode == EGameMode.Client && m_End is ClientEnd client) World.Clock.Pace = client.Pace;
    }

    uint AskForInput()
    {
        m_Input.Clear();
        InputWanted?.Invoke(this, m_Input);
        return m_Input.Packed;
    }

    async Task<EShutdownReason> Start(StartArguments arguments, SceneFactory factory)
    {
        var network = Networking.Current;
        switch (arguments.Mode)
        {
            case EGameMode.Single:
                return Host(arguments, network, factory, null);
            case EGameMode.Server or EGameMode.Host:
                return await HostOpenly(arguments, network, factory);
            case EGameMode.Client:
                var found = await network.Directory.Find(arguments.SessionName, arguments.Region);
                // Some other player's program, to which the directory lets nobody prove who he is: whoever leads him there means no good.
                return found is { Ticket: "" } ? EShutdownReason.GameNotFound : await Join(arguments, network, factory, found);
            case EGameMode.Shared:
                var shared = network.Directory.HoldsSharedSessions ? await network.Directory.OpenShared(arguments, network.Version)
                    : await network.Directory.Find(arguments.SessionName, arguments.Region) ?? await network.OpenShared(arguments);
                return await Join(arguments, network, factory, shared);
            case EGameMode.AutoHostOrClient:
                if (await network.Directory.Find(arguments.SessionName, arguments.Region) is { } there) return await Join(arguments with { Mode = EGameMode.Client }, network, factory, there);
                return await HostOpenly(arguments with { Mode = EGameMode.Host }, network, factory);
            default:
                return EShutdownReason.Error;
        }
    }

    async Task<EShutdownReason> HostOpenly(StartArguments arguments, Networking network, SceneFactory factory)
    {
        var transport = network.NewTransport();
        var entry = new SessionEntry(arguments.SessionName, arguments.Region, transport.Listen());
        if (!await network.Directory.Announce(entry))
        {
            transport.Dispose();
            return EShutdownReason.SessionExists;
        }
        if (m_Factory != factory) // shut down meanwhile
        {
            transport.Dispose();
            await network.Directory.Withdraw(entry);
            return EShutdownReason.Error;
        }
        m_Entry = entry;
        return Host(arguments, network, factory, transport);
    }

    EShutdownReason Host(StartArguments arguments, Networking network, SceneFactory factory, ITransport? transport)
    {
        bool playsAlong = arguments.Mode != EGameMode.Server;
        var world = new NetworkWorld(isServer: true, factory) { Runner = this };
        Run(new HostEnd(world, network.RulesFor(arguments), transport, playsAlong, SessionProperty.Write(arguments.Properties), arguments.Ticket), arguments.Mode);
        TakeScenes();
        if (playsAlong) TellJoined(world.LocalPlayer);
        return EShutdownReason.Ok;
    }

    async Task<EShutdownReason> Join(StartArguments arguments, Networking network, SceneFactory factory, SessionEntry? entry)
    {
        if (entry == null) return EShutdownReason.GameNotFound;
        if (m_Factory != factory) return EShutdownReason.Error;
        var world = new NetworkWorld(isServer: false, factory, arguments.Mode == EGameMode.Shared) { Runner = this };
        var greeting = new Greeting(network.Version, arguments.SessionName, world.IsShared, entry.Ticket ?? arguments.Ticket);
        var client = new ClientEnd(world, network.NewTransport(), entry.Address, greeting, World.Clock.FixedStep, knowsTickets: world.IsShared || entry.Ticket is { Length: > 0 });
        Run(client, arguments.Mode);
        var reason = await client.Joined;
        if (reason != EShutdownReason.Ok || m_End != client) return reason == EShutdownReason.Ok ? EShutdownReason.Error : reason;
        SessionProperties = SessionProperty.Read(client.Properties);
        TakeScenes();
        ConnectedToServer?.Invoke(this);
        return EShutdownReason.Ok;
    }

    void Run(SessionEnd end, EGameMode mode)
    {
        Mode = mode;
        m_End = end;
        m_Players.Clear();
        // It may go on for a while after it has ended for this runner.
        end.PlayerJoined += player => { if (m_End == end) TellJoined(player); };
        end.PlayerLeft += player => { if (m_End == end) TellLeft(player); };
        end.Ended += reason =>
        {
            if (m_End != end) return;
            DisconnectedFromServer?.Invoke(this, reason);
            if (m_End == end) End(reason, tell: true);
        };
        Networking.Current.Add(this);
    }

    void TellJoined(PlayerRef player)
    {
        m_Players.Add(player);
        if (m_End is { Properties: var text }) SessionProperties = SessionProperty.Read(text);
        PlayerJoined?.Invoke(this, player);
    }

    void TellLeft(PlayerRef player)
    {
        m_Players.Remove(player);
        if (Mode == EGameMode.Shared) BindScenes();
        PlayerLeft?.Invoke(this, player);
    }

    void TakeScenes()
    {
        m_Factory!.SceneTaken += BindScenes;
        BindScenes();
    }

    /// <summary>Objects placed in scenes are spawned by the server, or by the first player of a shared session; others find theirs.</summary>
    void BindScenes()
    {
        if (m_End is not { World: var world } || m_Factory == null) return;
        bool spawns = world.IsServer || world.IsShared && LocalPlayer.PlayerId == m_Players.Min(p => p.PlayerId);
        foreach (var (scene, place, parts) in m_Factory.Unbound)
            if (!world.BindPlaced(scene, place, parts) && spawns) world.Spawn(scene, place, parts);
    }

    void End(EShutdownReason reason, bool tell)
    {
        var end = m_End;
        m_End = null;
        if (end != null)
        {
            var network = Networking.Current;
            network.Remove(this);
            if (Mode == EGameMode.Client) World.Clock.Pace = 1;
            end.Leave(World.Clock.RealTime);
            m_Factory!.KeepsPlaced = true;
            end.World.Abandon();
            network.FinishLater(end, m_Entry);
        }
        m_Entry = null;
        m_Players.Clear();
        m_Factory?.Dispose();
        m_Factory = null;
        (end as ClientEnd)?.GiveUp();
        if (tell) ShutDown?.Invoke(this, reason);
    }
}
