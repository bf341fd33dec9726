using System.Collections.Concurrent;
using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Loadouts;
using PawBrawl.Data.Saves;
using PawBrawl.Engine;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Physics;
using PawBrawl.Engine.Programs;
using PawBrawl.Framework.Objects;
using PawBrawl.Framework.Sheets;
using PawBrawl.Harness;
using PawBrawl.Match.Control;
using PawBrawl.Match.Hud;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Sparring;
using PawBrawl.Match.Summoning;
using PawBrawl.Match.Units;
using PawBrawl.Netplay;
using PawBrawl.Netplay.Sessions;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Services.Packages;
using PawBrawl.Services.Screens;

namespace PawBrawl.Benchmarks.Fights;

/// <summary>One of two programs in a fight: the server, or a player with the match's screen and something to press it with.</summary>
public sealed class PressingPlayer : IDisposable
{
    static readonly string[] s_Controls = ["MainBtn", "MainBtn", "Button1", "Button2", "Button3", "VoduzUltimateActionBtn", "VoduzUltimateActionBtn", "OpenButton", "CloseButton", "CommsWheelSlot_02"];

    readonly TestGame m_Game = new(new GameOptions { Headless = true, ContentFolder = ProgramOptions.FindContent(), DataFolder = Directory.CreateTempSubdirectory("presses").FullName });
    readonly Dictionary<int, Vector2> m_Fingers = [];
    InputDevices m_Devices = null!;
    Task? m_Packages;
    Task<SparringMatch?>? m_Start;
    int m_Blows;

    static VoduzNetworker Avatar => VoduzNetworker.Players[0];

    public void Start(int mode, ConcurrentDictionary<string, string> sessions, Func<string, Action<string, byte[]>, Action<string, byte[]>> open)
    {
        m_Game.AddContent();
        RSD.SetRSDPath(SparringMatch.c_Sheets);
        new SceneObject("Floor") { Position = new(0, -1, 0) }.Add<BoxCollider>(b => b.Size = new(80, 2, 80));
        Networking.Current.Directory = new LocalDirectory(sessions);
        Networking.Current.NewTransport = () => new SimulatedTransport(open, $"program {Guid.NewGuid()}");
        m_Packages = SparringMatch.LoadPackages(EBundle.UI);
        m_Game.Until(() => m_Packages.IsCompleted);
        m_Start = SparringMatch.Start(new StartArguments((EGameMode)mode, "Match"));
    }

    public bool IsReady() => m_Start!.IsCompleted;
    public void Frame() => m_Game.Frames();

    public void OpenScreen()
    {
        m_Game.Loop.Add(new Visuals());
        m_Devices = m_Game.Loop.Add(new InputDevices { MouseIsFinger = true });
        m_Game.Loop.Add(new UserInterface());
        new SceneObject("Camera") { Position = new(0, 18, -14), Rotation = Angles.Facing(new(0, -18, 14)) }.Add<Camera>();
        new SceneObject("Saves").Add<MainSave>();
        GameRules.SelectGameRule(EPawBrawlMap.LD02, EArenaGameMode.FreeForAll, playerCount: 2);
        Finder.AddRoot(ERoot.Canvas, World.Assets.Load<SceneObject>("MainMenu/PBPlayCanvas")!.Copy(keepName: true));
        PlayerControls.OnAttacked += _ => m_Blows++;
    }

    public void Choose(bool holdsToFire, bool aimsWithButton) => (MainSave.GameplayHoldToFire, MainSave.GameplayJoystickButton) = (holdsToFire, aimsWithButton);

    public void TakeTeam(string team)
    {
        Avatar.SetBuddyTeams(team.Split(' ').Index().ToDictionary(static b => EUnitType.Buddy1 + b.Index, static b => new BuddySlot(b.Item)));
        // A player's own program knows it from his seat, of which there is none here.
        if (!Avatar.HasStateAuthority) m_Game.TakeErrors();
    }

    // What the server does to the avatar.
    public void AddPlayers()
    {
        m_Start!.Result!.AddPlayer(new PlayerRef(0), EPawBrawlTeam.Red, Vector3.Zero);
        m_Start.Result.AddPartner(EPawBrawlTeam.Blue, new(6, 0, 0)).Get<SparringPartner>()!.IsPeaceful = true;
    }

    public void Fill() => Avatar.FillUtimate();
    public void Give(string ultimate) => Avatar.Ultimate = ultimate;
    public void KnockOut() => Avatar.ForceKill();
    public void Return() => Avatar.Respawn(Vector3.Zero);
    public void Stun() => Avatar.FighterStateMachine!.ApplyControl(new() { Type = EFighterSpecialState.Stun, Value = 0.4f }, new(3, 0, 0), null, null);

    /// <summary>All buddies are at home and can be called.</summary>
    public void Rest()
    {
        Avatar.RecallAllBuddies();
        foreach (var buddy in Avatar.BuddyInvokers.Values) buddy.SetCooldownProgress(1);
    }

    // What the player sees and does.
    public bool IsKilled() => Avatar.Killed;
    public float Charge() => Avatar.UltimateCharge;

    /// <summary>A bit for each that is there: the next one sends the one before it home.</summary>
    public int Buddies() => BuddyNetworker.Buddies.Aggregate(0, static (all, buddy) => all | 1 << (int)buddy.Unit);
    public int Blows() => m_Blows;
    public void Key(string key, bool down) => m_Devices.Tell(Enum.Parse<EKey>(key), down);

    /// <summary>At his own avatar, where everything may go.</summary>
    public void PointAtSelf() => m_Devices.TellMouse(new(640, 360));
    public void ShowControls(bool shown) => PawBrawlUI.Instance!.SetEnableUI(shown);

    public void Touch(int finger, int control, float x, float y, bool mayLift)
    {
        var at = control < s_Controls.Length && World.Find(s_Controls[control]) is { ActiveInHierarchy: true } found ? found.Get<Area>()!.WorldRect().Center : new(x, y);
        bool lifts = mayLift && m_Fingers.Remove(finger);
        if (!lifts) m_Fingers[finger] = at;
        m_Devices.TellFinger(finger, at, !lifts);
    }

    public void LiftAll()
    {
        foreach (var (finger, at) in m_Fingers) m_Devices.TellFinger(finger, at, false);
        m_Fingers.Clear();
    }

    public void Dispose() => m_Game.Dispose();
}
