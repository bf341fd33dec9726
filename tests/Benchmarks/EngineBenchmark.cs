using System.Text;
using PawBrawl.Engine;
using PawBrawl.Engine.Content;
using PawBrawl.Harness;

namespace PawBrawl.Benchmarks;

/// <summary>The bare engine: many objects a frame, and a large scene coming in.</summary>
public sealed class EngineBenchmark : Benchmark
{
    public override IEnumerable<Figure> Measure()
    {
        using (var game = new TestGame())
        {
            for (int i = 0; i < 10_000; i++) new SceneObject("Spinner").Add<Spinner>();
            yield return new("10,000 objects with an update: frame", Time(() => game.Frames(), 100), "ms", 1);
            yield return new("10,000 objects with an update: allocated a frame", Allocated(() => game.Frames()), "B", 0);
        }

        string folder = Directory.CreateTempSubdirectory("bench").FullName;
        var text = new StringBuilder("<Scene>");
        for (int i = 0; i < 500; i++)
            text.Append($"<Object name='Crate{i}' pos='{i},0,0'><Spinner speed='{i}'/><Object name='Lid' turn='0,{i % 360},0'><Spinner/></Object><Object name='Lock'/><Object name='Key'/></Object>");
        File.WriteAllText(Path.Combine(folder, "Big.scene"), text.Append("</Scene>").ToString());
        using (var game = new TestGame(new GameOptions { Headless = true, ContentFolder = folder }))
        {
            var types = new ContentTypes(typeof(EngineBenchmark).Assembly);
            yield return new("scene of 2,000 objects: from file to first frame", Time(() =>
            {
                game.Loop.Scenes.Source = new Assets(folder, types);
                var load = game.Loop.Scenes.Load("Big")!;
                while (!load.IsDone) game.Frames();
            }, 9), "ms", 50);
        }
        Directory.Delete(folder, recursive: true);
    }
}

public sealed class Spinner : Component
{
    public float Speed { get; set; } = 1;
    float m_Angle;
    protected override void OnUpdate() => m_Angle += Speed * World.Clock.Delta;
}
