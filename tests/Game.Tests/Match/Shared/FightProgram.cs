using System.Collections.Concurrent;
using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Loadouts;
using PawBrawl.Engine.Physics;
using PawBrawl.Engine.Programs;
using PawBrawl.Match.Control;
using PawBrawl.Match.Pilots;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Skills.Pickups;
using PawBrawl.Match.Sparring;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Summoning;
using PawBrawl.Match.Units;
using PawBrawl.Netplay;
using PawBrawl.Netplay.Sessions;

namespace PawBrawl.Game.Tests.Match.Shared;

/// <summary>One of several programs that fight in one session.</summary>
public class FightProgram : IDisposable
{
    readonly TestGame m_Game;
    readonly HashSet<SceneObject> m_Sparks = [];
    Task<SparringMatch?>? m_Start;

    public FightProgram() : this(headless: true) { }

    protected FightProgram(bool headless) => m_Game = new TestGame(new GameOptions { Headless = headless, ContentFolder = ProgramOptions.FindContent() });

    /// <param name="open">A simulated line; real sockets without it.</param>
    public void Start(int mode, ConcurrentDictionary<string, string> sessions, Func<string, Action<string, byte[]>, Action<string, byte[]>>? open = null)
    {
        m_Game.AddContent();
        RSD.SetRSDPath(SparringMatch.c_Sheets);
        new SceneObject("Floor") { Position = new(0, -1, 0) }.Add<BoxCollider>(b => b.Size = new(80, 2, 80));
        Networking.Current.Directory = new LocalDirectory(sessions);
        if (open != null) Networking.Current.NewTransport = () => new SimulatedTransport(open, $"program {Guid.NewGuid()}");
        // They come from other threads, for which the clock that both programs share does not wait.
        var packages = SparringMatch.LoadPackages();
        m_Game.Until(() => packages.IsCompleted);
        m_Start = SparringMatch.Start(new StartArguments((EGameMode)mode, "Match"));
    }

    public int Fighters => VoduzNetworker.Players.Count(p => p.IsLateSpawned);

    public bool IsReady() => m_Start!.IsCompleted;
    public int Player() => m_Start!.Result!.Runner.LocalPlayer.PlayerId;

    public void Frame()
    {
        m_Game.Frames();
        var sparks = World.Scenes.Active.Objects.Where(static o => o.Active && o.Name.StartsWith("OnHit_")).ToList();
        Sparks += sparks.Count(m_Sparks.Add);
        m_Sparks.IntersectWith(sparks);
        MostShots = Math.Max(MostShots, World.Scenes.Active.Objects.Count(static o => o.Active && o.Get<SSProjectile>() != null));
    }

    /// <summary>Hits as somebody at this program has seen them, those that the host has counted, and how many flew at once.</summary>
    public int Sparks { get; private set; }
    public int Hits { get; private set; }
    public int MostShots { get; private set; }

    /// <summary>It takes long to knock out, and its hits are counted.</summary>
    public void Arm(int avatar, string weapon)
    {
        var armed = VoduzNetworker.Players[avatar];
        (armed.Weapon, armed.LifeMax, armed.Life) = (weapon, 1000, 1000);
        armed.OnDamaged += (_, _, _) => Hits++;
    }

    public void AddPlayer(int player, float x, float z) => m_Start!.Result!.AddPlayer(new PlayerRef(player), EPawBrawlTeam.Red, new Vector3(x, 0, z));

    public void AddRival(int player, float x, float z) => m_Start!.Result!.AddPlayer(new PlayerRef(player), EPawBrawlTeam.Blue, new Vector3(x, 0, z));

    public void AddPartner(float x, float z, bool isPeaceful) =>
        m_Start!.Result!.AddPartner(EPawBrawlTeam.Blue, new Vector3(x, 0, z)).Get<SparringPartner>()!.IsPeaceful = isPeaceful;

    public void Hide(int avatar, float seconds) => VoduzNetworker.Players[avatar].UnitHider.StartHide(seconds, nearbyDistance: 0);
    public bool Sees(int avatar) => VoduzNetworker.MainPlayer.PlayerVisibility.IsVisible(VoduzNetworker.Players[avatar]);

    public void GiveBuddies(int avatar, string team) =>
        VoduzNetworker.Players[avatar].SetBuddyTeams(team.Split(' ').Index().ToDictionary(static b => EUnitType.Buddy1 + b.Index, static b => new BuddySlot(b.Item)));

    public void AskBuddy(int buddy, bool recall, float x, float z) =>
        PlayerControls.AskBuddy(EUnitType.Buddy1 + buddy, recall ? EBuddyInvokerInput.Recall : EBuddyInvokerInput.Invocation, new Vector3(x, 0, z));

    /// <summary>Whose they are, who they are, and how much life they have.</summary>
    public string Buddies() => string.Join(' ', BuddyNetworker.Buddies.Select(static b => $"{b.VoduzMaster?.PlayerNumber}:{b.BuddyId}:{b.Life}").Order());
    public float[] BuddyAt() => BuddyNetworker.Buddies is [var buddy, ..] && buddy.Object.Position is var p ? [p.X, p.Y, p.Z] : [];
    public string Views(int avatar) => VoduzNetworker.Players[avatar] is var a ? $"{a.InvokerView1} {a.InvokerView2} {a.InvokersActivated}" : "";
    public string Passives(int avatar) => string.Join(' ', VoduzNetworker.Players[avatar].UnitProperties.GetAllActivePassiveEffect());

    /// <param name="x">Where it comes from, at the height of the middle.</param>
    public void Control(int avatar, string type, float value, float x) =>
        VoduzNetworker.Players[avatar].FighterStateMachine!.ApplyControl(new() { Type = Enum.Parse<EFighterSpecialState>(type), Value = value }, new(x, 0, 0), null, null);

    public void Put(int avatar, float x, float z) => VoduzNetworker.Players[avatar].RPC_Teleport(new(x, 0, z));
    public void Move(float x, float z) => PlayerControls.Move = new Vector2(x, z);
    public void Leave() => m_Start!.Result!.Runner.Shutdown();
    public void Attack() => PlayerControls.Attack();

    public float[] Position(int avatar) => VoduzNetworker.Players[avatar].Object.Position is var p ? [p.X, p.Y, p.Z] : [];
    public float Speed(int avatar) => VoduzNetworker.Players[avatar].Velocity.Length();
    public float Life(int avatar) => VoduzNetworker.Players[avatar].Life;
    public int Crystals(int avatar) => VoduzNetworker.Players[avatar].CrystalCount;
    public void Spill(int crystals) => PickupManager.CreateCrystalDrop(Vector3.Zero, crystals);
    public string Items() => string.Join(' ', TQNetworker.GetInstances<ItemNetworker>().Select(i => $"{i.Item} {i.Object.Position:0.0}").Order());
    public bool IsKilled(int avatar) => VoduzNetworker.Players[avatar].Killed;
    public float Pace(int avatar) => VoduzNetworker.Players[avatar].NetworkAnimator!.Animator!.Speed;
    public string Movement(int avatar) => VoduzNetworker.Players[avatar].NetworkAnimator!.Animator!.StateName();

    public (int Count, float Last) Corrections() => VoduzNetworker.MainPlayer.Get<VoduzInputControllerNetworker>() is { } moves ? (moves.Corrections, moves.LastCorrection) : default;

    public void Dispose() => m_Game.Dispose();
}

/// <summary>Shows effects as a program with a window does.</summary>
public sealed class SeeingFightProgram() : FightProgram(headless: false);
