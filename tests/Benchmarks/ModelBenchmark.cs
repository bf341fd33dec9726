/*
 * Measures how long a fixed cast of models takes to load in match and shadow detail: into an empty
 * cache folder, without a cache folder, and from the filled one. The order matters, since the
 * first build runs on cold code and leaves the files that the cached timing and the disk figure
 * depend on. Triangle counts of the match models follow before the folder is deleted.
 */
using PawBrawl.Engine.Models;
using PawBrawl.Engine.Programs;

namespace PawBrawl.Benchmarks;

/// <summary>Building the cast as a first start does, and reading it back as every later one.</summary>
public sealed class ModelBenchmark : Benchmark
{
    static readonly string[] s_Buddies =
        ["Vuzizo", "Reduruza", "Duzod", "Vuvavuvez", "Glidekin", "Ridazov", "Zuririr", "Verovo", "Viveruz", "Ravozu", "Ridev", "Fluffkin"];
    static readonly string[] s_Avatar =
        ["Head/FaceBright", "Hair/HairWave", "Hair/HairWave_Top", "UpperBody/TunicSunny", "LowerBody/TrousersSunny", "Gloves/GlovesSunny", "Shoes/BootsSunny"];

    public override IEnumerable<Figure> Measure()
    {
        string content = ProgramOptions.FindContent(), cache = Directory.CreateTempSubdirectory("meshes").FullName;
        var buddies = s_Buddies.Select(name => $"Characters/{name}/{name}").ToArray();
        var avatar = s_Avatar.Select(part => "Characters/Voduz/" + part).ToArray();
        // Twelve buddies, one more character and seven avatar parts make 20 models, to which come
        // all that the library finds under "Weapons".
        string[] cast = [.. buddies, "Characters/Direverid/Direverid", .. avatar, .. new ModelLibrary(content).Find("Weapons")];

        var first = System.Diagnostics.Stopwatch.StartNew();
        // Every Build gets a new library, so models held by an earlier one cannot shorten the
        // time.
        Build(new(content, cache), cast);
        yield return new($"the cast built for the first time ({cast.Length} models, match and shadow)", first.Elapsed.TotalMilliseconds, "ms");
        yield return new("the cast built by a warm program", Time(() => Build(new(content), cast), 5), "ms");
        yield return new("the cast read from the cache", Time(() => Build(new(content, cache), cast), 5), "ms");
        yield return new("the cache on disk, a model", Directory.GetFiles(cache).Sum(file => new FileInfo(file).Length) / 1024d / cast.Length, "KB");

        var library = new ModelLibrary(content, cache);
        // The budget is for one buddy, hence the average; an avatar wears all seven parts at once,
        // hence the sum on the next figure.
        yield return new("triangles of a buddy in a match", buddies.Average(name => library.Load(name, EModelDetail.Match).TriangleCount), "", 1250);
        yield return new("triangles of a dressed avatar in a match", avatar.Sum(name => library.Load(name, EModelDetail.Match).TriangleCount), "", 2000);
        Directory.Delete(cache, true);
    }

    /// <summary>
    /// All loads are started before the wait, so the time is that of the whole batch and not a sum
    /// of single loads.
    /// </summary>
    static void Build(ModelLibrary library, string[] cast) =>
        Task.WaitAll(cast.SelectMany(name => new[] { library.LoadAsync(name, EModelDetail.Match), library.LoadAsync(name, EModelDetail.Shadow) }).ToArray<Task>());
}
