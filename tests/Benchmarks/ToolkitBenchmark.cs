/*
 * Fills a grid with copies of a button, lets an animation run on some of them, and measures frames
 * with and without painting. The Loop object is copied into a button and played there. Before
 * anything is measured, the atlas has to be complete and the code has to have run often.
 */
using PawBrawl.Engine;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Programs;
using PawBrawl.Harness;
using PawBrawl.UI.Motion;

namespace PawBrawl.Benchmarks;

/// <summary>A full menu in motion: what its animations cost, and then the painting that follows from them.</summary>
public sealed class ToolkitBenchmark : Benchmark
{
    const int c_Controls = 300, c_Animated = 50;

    public override IEnumerable<Figure> Measure()
    {
        using var game = new TestGame(new GameOptions { Headless = true, ContentFolder = ProgramOptions.FindContent() });
        var assets = game.AddContent();
        game.Loop.Add(new InputDevices());
        var ui = game.Loop.Add(new UserInterface());

        var canvas = new SceneObject("Canvas").Add<Canvas>();
        var grid = new SceneObject("Grid", canvas.Object);
        grid.Add<Area>().At = EAnchor.Fill;
        grid.Add<Engine.Interface.Layout.Grid>(g => (g.Cell, g.Gap) = (new(60, 36), 4));
        var button = assets.Load<SceneObject>("UI/Kit/Button")!;
        var loop = assets.Load<SceneObject>("UI/Toolkit/Loop")!;
        for (int i = 0; i < c_Controls; i++)
        {
            var copy = button.Copy(grid);
            // 300 / 50 makes every sixth control move: 0, 6, up to 294. The division is whole, so
            // c_Controls should be a multiple of c_Animated.
            if (i % (c_Controls / c_Animated) == 0) loop.Copy(copy).Get<UI_CommonAnimator>()!.Play();
        }
        void Paint()
        {
            game.Frames();
            // Goes through the whole result, so that parts made only on demand are made too.
            foreach (var _ in ui.Paint()) { }
        }
        // Painting is what asks for the atlas entries, so it is repeated until none is waiting.
        game.Until(() => { Paint(); return ui.Atlas.Waiting == 0; });
        for (int i = 0; i < 1000; i++) game.Frames(); // until the compiler has done its best

        string name = $"{c_Controls} controls, {c_Animated} running animations: ";
        yield return new(name + "frame", Time(() => game.Frames(), 100), "ms", 0.3);
        yield return new(name + "allocated a frame", Allocated(() => game.Frames()), "B", 0);
        yield return new(name + "frame with painting", Time(Paint, 100), "ms");
    }
}
