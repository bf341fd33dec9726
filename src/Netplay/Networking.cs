using PawBrawl.Engine;
using PawBrawl.Netplay.Replication;
using PawBrawl.Netplay.Sessions;
using PawBrawl.Netplay.Transport;

namespace PawBrawl.Netplay;

/// <summary>The program's network settings, and the frame's calls to its sessions.</summary>
public sealed class Networking : LoopSystem
{
    readonly List<NetworkRunner> m_Runners = [];
    readonly List<BackgroundEnd> m_Background = [];
    readonly Dictionary<Scene, List<SceneObject>> m_Placed = [];

    public Networking() => World.Scenes.Unloaded += scene => m_Placed.Remove(scene);

    public ISessionDirectory Directory { get; set; } = new LocalDirectory();

    /// <summary>Makes the line of a new session.</summary>
    public Func<ITransport> NewTransport { get; set; } = static () => new UdpTransport();

    /// <summary>Key of the players' tickets. A host without one takes everybody in and knows nobody's user id.</summary>
    public byte[] TicketKey { get; set; } = [];

    /// <summary>Only programs of equal versions play together.</summary>
    public string Version { get; set; } = "";

    /// <summary>The running game's, added on first use.</summary>
    public static Networking Current => World.Loop.TryGet<Networking>() ?? World.Loop.Add(new Networking());

    internal void Add(NetworkRunner runner) => m_Runners.Add(runner);
    internal void Remove(NetworkRunner runner) => m_Runners.Remove(runner);

    /// <summary>
    /// The scene's networked objects, as they stood when it was first asked for. Their numbers follow the scene's file, so
    /// they are the same on all peers, and stay the same from one session to the next.
    /// </summary>
    internal IReadOnlyList<SceneObject> PlacedIn(Scene scene)
    {
        if (!m_Placed.TryGetValue(scene, out var placed)) m_Placed[scene] = placed = [.. scene.Objects.SelectMany(Networked)];
        return placed;

        static IEnumerable<SceneObject> Networked(SceneObject o) => o.Get<NetworkBehaviour>() != null ? [o] : o.Children.SelectMany(Networked);
    }

    internal AdmissionRules RulesFor(StartArguments arguments) => new(Version, arguments.SessionName, arguments.PlayerCount, TicketKey, arguments.Admitted);

    /// <summary>Opens a shared session inside this program. It goes on when the player who opened it leaves.</summary>
    internal async Task<SessionEntry?> OpenShared(StartArguments arguments)
    {
        var transport = NewTransport();
        var entry = new SessionEntry(arguments.SessionName, arguments.Region, transport.Listen());
        if (!await Directory.Announce(entry))
        {
            transport.Dispose();
            return await Directory.Find(arguments.SessionName, arguments.Region);
        }
        var world = new NetworkWorld(isServer: true, new NoObjects(), isShared: true);
        var relay = new HostEnd(world, RulesFor(arguments), transport, playsAlong: false, SessionProperty.Write(arguments.Properties));
        m_Background.Add(new BackgroundEnd(relay, entry, isRelay: true));
        return entry;
    }

    /// <summary>Moves an ended session on until everybody has its last state.</summary>
    internal void FinishLater(SessionEnd end, SessionEntry? entry) => m_Background.Add(new BackgroundEnd(end, entry, isRelay: false));

    protected override void Receive() => Each(static r => r.Receive());
    protected override void BeginTick() => Each(static r => r.BeginTick());
    protected override void EndTick() => Each(static r => r.EndTick());

    protected override void Send()
    {
        Each(static r => r.Send());
        for (int i = m_Background.Count - 1; i >= 0; i--)
        {
            if (m_Background[i].Move(World.Clock.RealTime)) continue;
            Finish(m_Background[i]);
            m_Background.RemoveAt(i);
        }
    }

    protected override void Stop()
    {
        foreach (var ended in m_Background)
        {
            ended.Hurry();
            Finish(ended);
        }
        m_Background.Clear();
    }

    void Finish(BackgroundEnd ended)
    {
        ended.End.Dispose();
        if (ended.Entry != null) _ = Directory.Withdraw(ended.Entry);
    }

    /// <summary>A runner may end inside its own step.</summary>
    void Each(Action<NetworkRunner> step)
    {
        for (int i = m_Runners.Count - 1; i >= 0; i--)
            if (i < m_Runners.Count) step(m_Runners[i]);
    }
}
