/*
 * Times how long the sound engine takes to load its recipes and scores, with and without recording
 * clips, and then what share of a core it needs to mix a dense fight. Load gives each timing a new
 * engine; the last one is kept for the memory figure and passed to Fight, which drives it by
 * simulated frames rather than in real time.
 */
using System.Diagnostics;
using PawBrawl.Engine.Programs;
using PawBrawl.Engine.Sound;
using PawBrawl.Harness;

namespace PawBrawl.Benchmarks.Listening;

/// <summary>Making all sounds of the game at its start, and mixing a full fight.</summary>
public sealed class SoundMakingBenchmark : Benchmark
{
    const double c_Frame = 1 / 60.0;

    public override IEnumerable<Figure> Measure()
    {
        string Read(string file) => File.ReadAllText(Path.Combine(ProgramOptions.FindContent(), "Static", "Sounds", file));
        var (recipes, scores) = (Read("Master.txt"), Read("Master.strings.txt"));

        yield return new("sounds: reading recipes and scores", Time(() => Load(recipes, scores, record: false).Dispose()), "ms");
        yield return new("sounds: all clips and notes made", Time(() => Load(recipes, scores, record: true).Dispose(), 5), "ms");

        using var engine = Load(recipes, scores, record: true);
        yield return new("sounds: memory of all clips and notes", engine.RecordedBytes / 1e6, "MB");

        engine.Create("PawBrawl_Music_Gameplay")!.Start();
        var blows = engine.Events.Where(name => name.StartsWith("PawBrawl_") && (name.Contains("Hit") || name.Contains("Attack") || name.Contains("Swing"))).ToArray();
        // This run's result is dropped: it warms up code and engine for the 120 seconds that
        // count.
        Fight(engine, blows, 30);
        yield return new("mixing a full fight with music, of one core", Fight(engine, blows, 120), "%", 1);
    }

    static SoundEngine Load(string recipes, string scores, bool record)
    {
        var engine = new SoundEngine();
        engine.Open(new SoundRecorder());
        Task.WaitAll(engine.LoadBank("Master", recipes, record), engine.LoadBank("Master.strings", scores, record));
        return engine;
    }

    /// <summary>Twelve blows a second; the share of a core that their mix takes.</summary>
    static double Fight(SoundEngine engine, string[] blows, double seconds)
    {
        // Each run pulls from a recorder of its own, opened in place of the engine's earlier one.
        var recorder = new SoundRecorder();
        engine.Open(recorder);
        var buffer = new float[SoundFormat.SampleRate / 60 * 2];
        var busy = new Stopwatch();
        for (var frame = 0; frame < seconds / c_Frame; frame++)
        {
            // 60 frames over 5 gives twelve blows a second. The factor 7 mixes their order: with
            // 10 names the indexes go 0, 7, 4, 1. An empty list would divide by zero.
            if (frame % 5 == 0) engine.Create(blows[frame / 5 * 7 % blows.Length])!.Start();
            busy.Start();
            engine.Update(c_Frame);
            recorder.Pull(buffer);
            busy.Stop();
        }
        // Only Update and Pull ran under the watch: 1.2 busy seconds in 120 simulated ones are 1
        // %.
        return busy.Elapsed.TotalSeconds / seconds * 100;
    }
}
