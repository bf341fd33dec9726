/*
 * Times a headless interface of 300 copied buttons, first while nothing changes and then while the
 * pointer moves and one label gets another text. After that it destroys this canvas and paints the
 * content's interface templates one at a time, keeping the highest draw count. Measure is an
 * iterator, so its steps run in order as the figures are asked for, and they share one game and
 * one UserInterface.
 */
using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Drawing;
using PawBrawl.Engine.Programs;
using PawBrawl.Harness;

namespace PawBrawl.Benchmarks;

/// <summary>A screen with 300 buttons of the kit, and how many pieces the fullest screens are drawn in.</summary>
public sealed class InterfaceBenchmark : Benchmark
{
    public override IEnumerable<Figure> Measure()
    {
        using var game = new TestGame(new GameOptions { Headless = true, ContentFolder = ProgramOptions.FindContent() });
        var assets = game.AddContent();
        var input = game.Loop.Add(new InputDevices());
        var ui = game.Loop.Add(new UserInterface());

        var canvas = new SceneObject("Canvas").Add<Canvas>();
        var grid = new SceneObject("Grid", canvas.Object);
        grid.Add<Area>().At = EAnchor.Fill;
        grid.Add<Engine.Interface.Layout.Grid>(g => (g.Cell, g.Gap) = (new(60, 36), 4));
        var button = assets.Load<SceneObject>("UI/Kit/Button")!;
        for (int i = 0; i < 300; i++) button.Copy(grid).Find("Label")!.Get<Text>()!.Value = $"Go {i}";
        var label = grid.Children[150].Find("Label")!.Get<Text>()!;
        void Settle()
        {
            // The empty loop walks through all that Paint returns, so work that is only done on
            // enumeration falls within the measured time too.
            game.Frames();
            foreach (var _ in ui.Paint()) { }
        }
        // Frames run until the atlas has nothing waiting, or the first figures would include that
        // start-up work.
        game.Until(() => { Settle(); return ui.Atlas.Waiting == 0; });

        yield return new("300 controls, nothing changes: frame", Time(Settle, 50, 10), "ms", 0.05);
        yield return new("300 controls, nothing changes: allocated a frame", Allocated(Settle), "B");
        int n = 0;
        void Change()
        {
            // The steps wrap within 1280 by 720: n = 1 gives (37, 17), n = 40 gives (200, 680).
            input.TellMouse(new Vector2(n * 37 % 1280, n * 17 % 720));
            // Even n writes "Go" and odd n "Stay", so no call sets the text already there.
            label.Value = n++ % 2 == 0 ? "Go" : "Stay";
            Settle();
        }
        WarmUp(() => { for (int i = 0; i < 150; i++) Change(); });
        yield return new("300 controls, pointer moves, a text changes: frame", Time(Change, 50, 10), "ms", 0.5);
        // Without this the 300 buttons would be counted in every screen painted below.
        canvas.Object.DestroyNow();

        int most = 0;
        foreach (var file in assets.Files.Where(f => f.Extension == ".xml").ToList())
        {
            if (assets.Find(typeof(SceneObject), file.Address, "") is not SceneObject template || template.Get<Area>() == null) continue;
            var screen = new SceneObject("Canvas").Add<Canvas>();
            template.Copy(screen.Object);
            game.Frames(2);
            most = Math.Max(most, ui.Paint().Sum(p => p.List.Steps.Count(s => s.Kind == EDrawStep.Quads)));
            screen.Object.DestroyNow();
        }
        // Some miss the game around them.
        game.TakeErrors();
        yield return new("fullest interface screen: draw calls", most, "", 60);
    }
}
