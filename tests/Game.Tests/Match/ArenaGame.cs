/*
 * Sets up a running SparringMatch for tests, on a bare floor or in a loaded scene, and offers ways
 * to add units, a camera and an interface. It wraps a TestGame, whose frames drive everything:
 * loading, starting and spawning finish only while frames run, so each of these steps waits with
 * Until. OpenScreen belongs before AddPlayer, and Dispose ends the game and removes its data
 * folder.
 */
using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Physics;
using PawBrawl.Engine.Programs;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Sparring;
using PawBrawl.Match.Units;
using PawBrawl.Netplay;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Services.Screens;

namespace PawBrawl.Game.Tests.Match;

/// <summary>A fight on a flat floor, with the game's own content and no window.</summary>
sealed class ArenaGame : IDisposable
{
    /// <summary>There only if something was saved.</summary>
    readonly string m_Folder = Path.Combine(Path.GetTempPath(), "arena-" + Guid.NewGuid());
    readonly TestGame m_Game;

    public ArenaGame(string? scene = null, bool headless = true, bool isServer = false)
    {
        m_Game = new TestGame(new GameOptions { Headless = headless, IsServer = isServer, ContentFolder = ProgramOptions.FindContent(), DataFolder = m_Folder });
        m_Game.AddContent();
        GameRules.ServerTable = []; // only the built-in ones, whatever the game's are just now
        // Has to come before the match starts, so that its sheets are read from this path.
        RSD.SetRSDPath(SparringMatch.c_Sheets);
        if (scene != null)
        {
            var load = World.Scenes.Load(scene)!;
            // Loading advances with the frames; the three extra ones let the new objects settle.
            m_Game.Until(() => load.IsDone);
            m_Game.Frames(3);
        }
        else new SceneObject("Floor") { Position = new(0, -1, 0) }.Add<BoxCollider>(b => b.Size = new(80, 2, 80));
        // Start hands back a task that needs frames to complete. Reading Result before that would
        // block the very thread that runs them.
        var start = SparringMatch.Start(new StartArguments(EGameMode.Single, "test"));
        m_Game.Until(() => start.IsCompleted);
        Match = start.Result!;
    }

    public SparringMatch Match { get; }

    /// <summary>Steered by <see cref="PawBrawl.Match.Control.PlayerControls"/>.</summary>
    public VoduzNetworker AddPlayer(Vector3 position) => Settled(Match.AddPlayer(Match.Runner.LocalPlayer, EPawBrawlTeam.Red, position));

    /// <summary>
    /// Unless fights is true the partner is peaceful, so a test can place a target that doesn't
    /// interfere.
    /// </summary>
    public VoduzNetworker AddEnemy(Vector3 position, bool fights = false)
    {
        var enemy = Match.AddPartner(EPawBrawlTeam.Blue, position);
        enemy.Get<SparringPartner>()!.IsPeaceful = !fights;
        return Settled(enemy);
    }

    /// <summary>Cameras count from now on, though nothing is drawn.</summary>
    public void See() => m_Game.Loop.Add(new Visuals());

    /// <summary>The match's interface and devices to play with, seen from above. To be called before the player comes.</summary>
    public InputDevices OpenScreen()
    {
        See();
        var devices = m_Game.Loop.Add(new InputDevices { MouseIsFinger = true });
        m_Game.Loop.Add(new UserInterface());
        // The direction is the negated position, so the camera looks straight at the origin.
        new SceneObject("Camera") { Position = new(0, 18, -14), Rotation = Angles.Facing(new(0, -18, 14)) }.Add<Camera>();
        var packages = SparringMatch.LoadPackages(EBundle.UI);
        // The interface packages must be loaded before the canvas below is fetched from the assets
        // and copied.
        m_Game.Until(() => packages.IsCompleted);
        GameRules.SelectGameRule(EPawBrawlMap.LD02, EArenaGameMode.FreeForAll, playerCount: 2);
        Finder.AddRoot(ERoot.Canvas, World.Assets.Load<SceneObject>("MainMenu/PBPlayCanvas")!.Copy(keepName: true));
        m_Game.Frames(3);
        return devices;
    }

    public void Frames(int count = 1) => m_Game.Frames(count);
    public void Seconds(double seconds) => m_Game.Seconds(seconds);
    /// <summary>
    /// Runs frames until the condition holds; seconds limits the wait.
    /// </summary>
    public void Until(Func<bool> holds, double seconds = 10) => m_Game.Until(holds, seconds);
    public string Log => string.Join('\n', m_Game.Lines);
    public List<string> TakeErrors() => m_Game.TakeErrors();

    public void Dispose()
    {
        // The folder is deleted even if ending the game throws, and only afterwards, since the
        // game uses it as its DataFolder.
        try { m_Game.Dispose(); }
        finally { TestFolder.Delete(m_Folder); }
    }

    /// <summary>
    /// Waits until the unit reports its late spawn and then three frames more, so callers get one
    /// that is ready for use.
    /// </summary>
    T Settled<T>(T unit) where T : UnitNetworker
    {
        m_Game.Until(() => unit.IsLateSpawned);
        m_Game.Frames(3);
        return unit;
    }
}
