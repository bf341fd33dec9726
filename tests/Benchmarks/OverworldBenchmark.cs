/*
 * Sets up the overworld map in a headless game and times an idle frame, then a move into the next
 * land. Tell stands in for the services by giving a biome to lands that have none; it runs once
 * during set-up and again in each Move, so that the timed move includes the lands' reaction to
 * their records.
 */
using PawBrawl.Data.Saves;
using PawBrawl.Engine;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Programs;
using PawBrawl.Framework.HexGrid;
using PawBrawl.Framework.Sheets;
using PawBrawl.Harness;
using PawBrawl.Match.Hud.Buttons;
using PawBrawl.Match.Sparring;
using PawBrawl.Modes.Overworld.Lands;
using PawBrawl.Services.Packages;
using Tarvo.Data.StarHollow;

namespace PawBrawl.Benchmarks;

/// <summary>What the map of 169 lands costs the main thread, drawing aside: while the ship hovers, and when it comes into the next land.</summary>
public sealed class OverworldBenchmark : Benchmark
{
    const int c_Lands = 40;

    public override IEnumerable<Figure> Measure()
    {
        using var game = new TestGame(new GameOptions { Headless = true, ContentFolder = ProgramOptions.FindContent() });
        game.AddContent();
        game.Loop.Add(new Visuals());
        RSD.SetRSDPath(SparringMatch.c_Sheets);
        var packages = SparringMatch.LoadPackages(EBundle.Overworld, EBundle.Bosses);
        game.Until(() => packages.IsCompleted);
        new SceneObject("Save").Add<MainSave>();
        new SceneObject("Joystick").Add<Area>().Object.Add<VariableJoystick>();
        World.Assets.Load<SceneObject>("Overworld/Map")!.Copy();
        game.Frames(10);
        Tell();
        // Lets the lands work off their first records, which would otherwise weigh on the idle
        // frame.
        game.Frames(10);
        yield return new("169 lands: a frame without drawing", Time(() => game.Frames()), "ms", 2);
        // Seven rings around a middle land make 1 + 3 * 7 * 8 = 169, and one step uncovers a side
        // of 2 * 7 + 1 = 15.
        yield return new("the next land: 15 new ones, with their records", Time(Move, c_Lands), "ms", 8);
    }

    static void Move()
    {
        OverworldManager.Instance!.MoveToCellAtDirection(EHexDirection.I);
        Tell();
        World.Loop.Frame(TestGame.c_Frame);
    }

    /// <summary>As the services do a moment later.</summary>
    static void Tell()
    {
        // Every child of the manager must carry a Land. The list is complete before any update
        // fires, so handlers may add or remove children.
        foreach (var land in OverworldManager.Instance!.Object.Children.Select(static o => o.Get<Land>()!).Where(static land => !land.Object.IsDying && land.Biome == null).ToList())
        {
            // Whole division gives 512 neighbouring indexes one biome: 1024 to 1535 yield 2,
            // before the remainder wraps it.
            land.LandData.Biome = (ELandBiome)(land.H3Index.Index / 512 % (int)ELandBiome.COUNT);
            land.LandData.FireOnUpdated();
        }
    }
}
