/*
 * Drives one headless game with its own network runner through calls a test can make from outside,
 * mostly with plain strings and numbers. Start has to come first: it loads the content, chooses
 * the transport and creates the runner that Spawn needs, and Frame then moves the game on. Spawn
 * returns a UID, and nearly all other calls take that UID and look up the Recorder this program
 * holds under it. The lookups and the network settings are static, so each program needs statics
 * of its own.
 */
using System.Collections.Concurrent;
using PawBrawl.Engine.Content;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Walking;
using PawBrawl.Netplay;
using PawBrawl.Netplay.Sessions;

namespace PawBrawl.Game.Tests.Match.Units;

/// <summary>One of several programs in a session, with entities to watch.</summary>
public sealed class MatchProgram : IDisposable
{
    readonly TestGame m_Game = new(new GameOptions { Headless = true });
    readonly List<string> m_Teams = [];
    NetworkRunner? m_Runner;
    string? m_Watched;

    public void Start(string content, int mode, ConcurrentDictionary<string, string> sessions, Func<string, Action<string, byte[]>, Action<string, byte[]>> open)
    {
        // The assets, session directory and transport factory are all set before StartGame below,
        // so the runner starts with them in place.
        var assets = m_Game.Loop.Add(new Assets(content, new ContentTypes(typeof(World).Assembly, typeof(TQNetworker).Assembly, typeof(Recorder).Assembly)));
        m_Game.Loop.Scenes.Source = assets;
        Networking.Current.Directory = new LocalDirectory(sessions);
        Networking.Current.NewTransport = () => new SimulatedTransport(open, $"program {mode}");
        m_Runner = new SceneObject("Runner").Add<NetworkRunner>();
        m_Runner.StartGame(new StartArguments((EGameMode)mode, "Match"));
    }

    public void Frame() => m_Game.Frames();

    public string Spawn(int owner)
    {
        var template = World.Get<Assets>().Load<SceneObject>("Entity")!;
        // The owner's number becomes the entity's input player, and the team is set in the
        // callback that runs before the spawn.
        return m_Runner!.Spawn(template, input: new PlayerRef(owner), before: (_, o) => o.Get<Recorder>()!.Team = EPawBrawlTeam.Blue).UID;
    }

    public bool Knows(string uid) => TQNetworker.GetInstance<Recorder>(uid) != null;

    /// <summary>The hooks since the last call.</summary>
    public string Hooks(string uid)
    {
        // This is the entity's own list, not a copy, so it is joined before it is cleared. A
        // second call with no frame between gives an empty string.
        var hooks = Find(uid).Hooks;
        string all = string.Join(" ", hooks);
        hooks.Clear();
        return all;
    }

    public void WatchTeam(string uid)
    {
        // Teams reads this UID, so WatchTeam must be called before it.
        m_Watched = uid;
        Find(uid).OnTeamChanged += team => m_Teams.Add(team.ToString());
    }

    /// <summary>
    /// The present team comes first, then each change heard: "Green Green" is Green now after one
    /// change to Green. Trim drops the space left when nothing was heard.
    /// </summary>
    public string Teams() => $"{Find(m_Watched!).Team} {string.Join(" ", m_Teams)}".Trim();
    public void ChangeTeam(string uid, string team) => Find(uid).ChangeTeam(Enum.Parse<EPawBrawlTeam>(team));
    public void StopNetwork(string uid) => Find(uid).StopNetwork();
    public void RemoveAnimator(string uid) => Find(uid).RemoveNetworkBehaviour<NetworkAnimator>();

    /// <summary>How many networked components the entities have.</summary>
    public int Networkers() => TQNetworker.GetInstances<Recorder>().Length;
    public void Despawn(string uid) => Find(uid).Despawn();
    public int Entities() => EntityNetworker.Instances.Count;

    public void Compensate(string uid) => AnimatorOf(uid).EnableInputLagCompensation();
    public void SetSpeed(string uid, float speed) => AnimatorOf(uid).SetSpeed(speed);
    public void Walk(string uid, float speed) => AnimatorOf(uid).Animator!.SetNumber("Speed", speed);
    public void SetBool(string uid, string name) => AnimatorOf(uid).SetBool(name, true);
    public string Shown(string uid) => $"{AnimatorOf(uid).Animator!.GetNumber("Speed"):0.###} {AnimatorOf(uid).Animator!.GetBool("Stun")}";

    public string Stats(string uid) => string.Join(" ", Find(uid).Object.GetAll<NetworkedStats>().Select(s => $"{s.GetUniqueID()}:{s.NbKill}"));
    /// <summary>
    /// The unit is an index in the order of GetAll, so 1 is the second component that Stats prints.
    /// </summary>
    public void CountKill(string uid, int unit) => Find(uid).Object.GetAll<NetworkedStats>()[unit].NbKill++;

    public void Dispose() => m_Game.Dispose();

    /// <summary>
    /// An unknown UID gives null here in spite of the "!", and the callers then fail on it. Knows
    /// is the call that may ask about an entity that is gone.
    /// </summary>
    static Recorder Find(string uid) => TQNetworker.GetInstance<Recorder>(uid)!;
    static NetworkAnimator AnimatorOf(string uid) => Find(uid).Get<NetworkAnimator>()!;
}
