using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using PawBrawl.Engine.Models.Meshing;
using PawBrawl.Engine.Models.Recipes;

namespace PawBrawl.Engine.Models;

/// <summary>
/// All models of a content folder, built on other threads when first asked for and kept. A model's address is its path
/// there without extension: "Characters/Vuzizo/Vuzizo". With a cache folder, later starts only read finished meshes.
/// </summary>
public sealed class ModelLibrary(string contentFolder, string? cacheFolder = null)
{
    readonly ConcurrentDictionary<(string Address, EModelDetail Detail), Lazy<Task<ModelMesh>>> m_Models = new();
    readonly ConcurrentDictionary<string, DateTime> m_Read = new();

    /// <summary>However many models are asked for, threads are left for what is quick and waited for, such as letters.</summary>
    readonly TaskScheduler m_Builders = new ConcurrentExclusiveSchedulerPair(TaskScheduler.Default, Math.Max(1, Environment.ProcessorCount - 2)).ConcurrentScheduler;

    /// <summary>The task fails with a <see cref="RecipeException"/> that names file and line, or because there is no such model.</summary>
    public Task<ModelMesh> LoadAsync(string address, EModelDetail detail) =>
        m_Models.GetOrAdd((address, detail), key => new(() => Task.Factory.StartNew(() => Make(key.Address, key.Detail), CancellationToken.None, TaskCreationOptions.DenyChildAttach, m_Builders))).Value;

    /// <summary>Waits for the model; ask for many with <see cref="LoadAsync"/> first, and they are built side by side.</summary>
    public ModelMesh Load(string address, EModelDetail detail) => LoadAsync(address, detail).GetAwaiter().GetResult();

    /// <summary>Builds what the cache folder does not have yet of a folder, for those who play, one after the other on this thread.</summary>
    public void BuildAhead(string folder, CancellationToken stop)
    {
        foreach (string address in cacheFolder != null && Directory.Exists(Path.Combine(contentFolder, folder)) ? Find(folder) : [])
            foreach (var detail in (ReadOnlySpan<EModelDetail>)[EModelDetail.Match, EModelDetail.Shadow])
            {
                if (stop.IsCancellationRequested) return;
                var recipe = ReadRecipe(address);
                if (!File.Exists(KeptFile(recipe, detail))) MeshFile.TryWrite(KeptFile(recipe, detail), ModelBuilder.Build(recipe, detail));
            }
    }

    /// <summary>
    /// True when a recipe was changed since it was read. Everything is then made anew when next asked for: recipes build on
    /// each other, and what has not changed comes from the cache.
    /// </summary>
    public bool Refresh()
    {
        if (!HasChanges()) return false;
        Forget();
        return true;
    }

    /// <summary>On any thread.</summary>
    public bool HasChanges() => m_Read.Any(static file => File.GetLastWriteTimeUtc(file.Key) != file.Value);

    public void Forget()
    {
        m_Read.Clear();
        m_Models.Clear();
    }

    /// <summary>Every address below a folder of the content, in order.</summary>
    public IEnumerable<string> Find(string folder = "") =>
        Directory.EnumerateFiles(Path.Combine(contentFolder, folder), "*" + RecipeReader.c_Extension, SearchOption.AllDirectories)
            .Select(file => Path.ChangeExtension(Path.GetRelativePath(contentFolder, file), null).Replace('\\', '/'))
            .Order(StringComparer.Ordinal);

    public ModelRecipe ReadRecipe(string address) => RecipeReader.Read(address, Open);

    string? Open(string address)
    {
        var file = Path.Combine(contentFolder, address + RecipeReader.c_Extension);
        if (!File.Exists(file)) return null;
        m_Read[file] = File.GetLastWriteTimeUtc(file);
        return File.ReadAllText(file);
    }

    ModelMesh Make(string address, EModelDetail detail)
    {
        var recipe = ReadRecipe(address);
        if (cacheFolder is null) return ModelBuilder.Build(recipe, detail);
        var file = KeptFile(recipe, detail);
        if (MeshFile.TryRead(file) is { } kept) return kept;
        var mesh = ModelBuilder.Build(recipe, detail);
        MeshFile.TryWrite(file, mesh);
        return mesh;
    }

    string KeptFile(ModelRecipe recipe, EModelDetail detail)
    {
        var text = $"{ModelBuilder.c_Version} {detail} {recipe.Name}\n{string.Join('\0', recipe.Sources)}";
        return Path.Combine(cacheFolder!, Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)).AsSpan(0, 12)) + ".mesh");
    }
}
