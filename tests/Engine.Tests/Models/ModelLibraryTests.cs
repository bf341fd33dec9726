/*
 * Checks the cache of built meshes: when it is used, and when a mesh is built anew. Each test gets
 * its own temporary folder with one recipe, Stone, and a Cache folder inside it. Fresh
 * ModelLibrary objects stand for a new start of the program, as they share nothing but the files.
 */
using PawBrawl.Engine.Models;

namespace PawBrawl.Engine.Tests.Models;

public sealed class ModelLibraryTests : IDisposable
{
    readonly string m_Folder = Directory.CreateTempSubdirectory("models").FullName;

    string Cache => Path.Combine(m_Folder, "Cache");
    string Stone => Path.Combine(m_Folder, "Stone.model");

    public ModelLibraryTests() => File.WriteAllText(Stone, "stone 0 0 0 DDD4DB 9F95B4\npiece Leaves\nblades 0 0 0 3 .2 00FF00 FFFF00");

    public void Dispose() => Directory.Delete(m_Folder, true);

    [Fact]
    public void A_mesh_from_the_cache_is_the_one_that_was_built()
    {
        var built = new ModelLibrary(m_Folder, Cache).Load("Stone", EModelDetail.Match);
        // The old date is a marker: had the second library written the file again, the date would
        // be a new one.
        File.SetLastWriteTime(Assert.Single(Directory.GetFiles(Cache)), DateTime.UnixEpoch);
        var kept = new ModelLibrary(m_Folder, Cache).Load("Stone", EModelDetail.Match);
        Assert.Equal(DateTime.UnixEpoch, File.GetLastWriteTime(Assert.Single(Directory.GetFiles(Cache))));
        Assert.Equivalent(built, kept);
        // The recipe's "piece Leaves" must come back from the cache with its surface.
        Assert.Equal(ESurface.Leaf, Assert.Single(kept.Pieces).Surface);
    }

    [Fact]
    public void A_changed_recipe_or_a_broken_file_is_built_anew()
    {
        var library = new ModelLibrary(m_Folder, Cache);
        var built = library.Load("Stone", EModelDetail.Match);
        var file = Assert.Single(Directory.GetFiles(Cache));
        // Cuts the cached file to its first 200 bytes, so that reading it must fail and the mesh
        // is built again.
        File.WriteAllBytes(file, File.ReadAllBytes(file)[..200]);
        Assert.Equivalent(built, new ModelLibrary(m_Folder, Cache).Load("Stone", EModelDetail.Match));

        File.WriteAllText(Stone, "gem 0 0 0 .2 .5 B3168A FF4FC0 FFD9F4");
        // A minute ahead, so the recipe's time surely differs from the earlier one, however coarse
        // the file system's clock is.
        File.SetLastWriteTimeUtc(Stone, DateTime.UtcNow.AddMinutes(1));
        // A library keeps handing out the mesh it has loaded until Refresh notices the change.
        Assert.Same(built, library.Load("Stone", EModelDetail.Match));
        Assert.True(library.Refresh());
        Assert.NotEqual(built.TriangleCount, library.Load("Stone", EModelDetail.Match).TriangleCount);
    }
}
