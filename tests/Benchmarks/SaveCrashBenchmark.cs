using System.Diagnostics;
using PawBrawl.Framework.Storage;
using PawBrawl.Harness;

namespace PawBrawl.Benchmarks;

/// <summary>
/// Kills programs while they write a save, and looks at what the next start finds: all of the last state they had
/// finished, or all of the one they were writing.
/// </summary>
public sealed class SaveCrashBenchmark : Benchmark
{
    public const string c_Writer = "--write-saves";
    const int c_Keys = 300, c_Kills = 1000;

    public override IEnumerable<Figure> Measure()
    {
        string folder = Directory.CreateTempSubdirectory("crash").FullName;
        int broken = 0, between = 0, written = 0;
        Parallel.For(0, c_Kills, new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) }, kill =>
        {
            int finished = WriteUntilKilled(Path.Combine(folder, kill.ToString()), new Random(kill));
            lock (folder) written += finished;
        });
        // The log and the save's settings are one set per program, so the files are read one after the other.
        using (new TestGame())
            for (int kill = 0; kill < c_Kills; kill++)
            {
                string place = Path.Combine(folder, kill.ToString());
                if (File.Exists(Path.Combine(place, "Saves", "Crash.json.new"))) between++;
                if (!IsWhole(place, int.Parse(File.ReadAllText(Path.Combine(place, "finished"))))) broken++;
            }
        Directory.Delete(folder, recursive: true);
        yield return new($"{c_Kills} programs killed while saving: writes they finished", written, "");
        yield return new($"{c_Kills} programs killed while saving: in the middle of a file", between, "");
        yield return new($"{c_Kills} programs killed while saving: saves lost or broken", broken, "", 0);
    }

    /// <summary>Runs in a program of its own until that is killed. Says each state that is on the disk.</summary>
    public static void Write(string folder)
    {
        var save = Open(folder);
        for (int state = 1; ; state++)
        {
            for (int key = 0; key < c_Keys; key++) save.SetValue($"Key{key}", state);
            save.WriteSave();
            Console.Out.WriteLine(state);
            Console.Out.Flush();
        }
    }

    static int WriteUntilKilled(string folder, Random random)
    {
        Directory.CreateDirectory(folder);
        var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardInput = true, RedirectStandardOutput = true };
        start.ArgumentList.Add(typeof(SaveCrashBenchmark).Assembly.Location);
        start.ArgumentList.Add(c_Writer);
        start.ArgumentList.Add(folder);
        using var writer = Process.Start(start)!;
        int finished = int.Parse(writer.StandardOutput.ReadLine()!);
        Thread.Sleep(TimeSpan.FromMilliseconds(random.NextDouble() * 20));
        writer.Kill();
        // A last line may be cut off: what it would have said is then the state being written.
        foreach (string line in writer.StandardOutput.ReadToEnd().Split('\n')[..^1]) finished = int.Parse(line);
        writer.WaitForExit();
        File.WriteAllText(Path.Combine(folder, "finished"), finished.ToString());
        return finished;
    }

    static bool IsWhole(string folder, int finished)
    {
        var save = Open(folder);
        int state = save.GetValue<int>("Key0");
        return state - finished is 0 or 1 && Enumerable.Range(0, c_Keys).All(key => save.GetValue<int>($"Key{key}") == state)
            && Directory.GetFiles(Path.Combine(folder, "Saves"), "*unreadable*").Length == 0;
    }

    static SaveFile Open(string folder)
    {
        var save = new SaveFile("Crash", EOutputMode.Json, 1, folder);
        for (int key = 0; key < c_Keys; key++) save.AddPatternEntry($"Key{key}", 0);
        save.Initialize();
        return save;
    }
}
