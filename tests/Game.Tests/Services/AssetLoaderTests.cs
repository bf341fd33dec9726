/*
 * Checks how asset packages are loaded, read, unloaded and reported when they fail, against small
 * folders of real files that ContentGame provides. Most tests go through the static AssetLoader;
 * two near the end place AssetBundleLoader and AssetDatabaseLoader on an object of their own.
 * Loading answers through a callback in a later frame, so a test runs the game with Wait or Until
 * before it looks at the result. An asset is named by its package and its path in it, without the
 * extension.
 */
using System.IO.Compression;
using System.Runtime.CompilerServices;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.Game.Tests.Services;

public sealed class AssetLoaderTests : IDisposable
{
    /// <summary>
    /// The first part of a path is the package. Crate exists as text and as template, so the wanted
    /// type has to choose between them, and Broken.xml is cut off in the middle so that Status
    /// fails as a whole.
    /// </summary>
    readonly ContentGame m_Content = new(
        ("Skills/Lists/Names.txt", "Ann, Bo"),
        ("Skills/Crate.txt", "beside the template"),
        ("Skills/Crate.xml", "<Object name='Crate'><Camera fieldOfView='33'/><Object name='Lid'/></Object>"),
        ("Status/Note.txt", "hot"),
        ("Status/Broken.xml", "<Object><NoSuch"),
        ("Static/Built.txt", "in"),
        ("LD02/LD02.scene", "<Scene><Object name='Tree'/></Scene>"));

    TestGame Game => m_Content.Game;

    public void Dispose() => m_Content.Dispose();

    [Fact]
    public void Packages_answer_load_hand_out_their_assets_and_let_go_of_them()
    {
        var answers = new List<string>();
        // Two calls for the same package, the second while the first is still loading. Both have
        // to be answered, in the order of the calls.
        AssetLoader.LoadAssetPackageAsync(EBundle.Skills, isLoaded => answers.Add("first " + isLoaded));
        AssetLoader.LoadAssetPackageAsync(EBundle.Skills, isLoaded => answers.Add("second " + isLoaded));
        // Nobody is answered within the call itself, so a caller can finish its own work first.
        Assert.Empty(answers);
        Assert.InRange(AssetLoader.ComputeProgression(), 0, .75f);
        Game.Until(() => answers.Count == 2);
        Assert.Equal(["first True", "second True"], answers);
        // Minus .75 is the value with no load in progress; during one it lies between 0 and .75.
        Assert.Equal(-.75f, AssetLoader.ComputeProgression());
        Assert.Equal(["Skills"], AssetLoader.GetAllLoadedPackages());

        Assert.Equal("Ann, Bo", AssetLoader.LoadAsset<TextAsset>(EBundle.Skills, "Lists/Names")!.Text);
        // Asking for a component type gives the one on the template's root, here with its field of
        // view of 33.
        Assert.Equal(33, AssetLoader.LoadAsset<Camera>(EBundle.Skills, "Crate")!.FieldOfView);
        var placed = AssetLoader.LoadAsset<SceneObject>(EBundle.Skills, "Crate", instantiate: true)!;
        Assert.Equal(("Crate", 1), (placed.Name, placed.Children.Count));
        // With null as the package, the asset is found in Static, which this test has not loaded.
        Assert.Equal("in", AssetLoader.LoadAsset<TextAsset>(null, "Built")!.Text);
    }

    [Fact]
    public void An_unloaded_package_gives_its_memory_back()
    {
        m_Content.Wait<bool>(done => AssetLoader.LoadAssetPackageAsync(EBundle.Skills, done));
        // A weak reference does not keep the text alive, so after the unload and the collection it
        // shows whether the loader still holds on to it.
        var text = Watch();
        AssetLoader.UnloadAssetPackage(EBundle.Skills);
        Assert.False(AssetLoader.IsAssetPackageLoaded(EBundle.Skills));
        GC.Collect();
        Assert.False(text.IsAlive);
    }

    /// <summary>
    /// Were this call inlined, the loaded asset could stay in a local or register of the test and
    /// survive the collection, though the loader had let go of it.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]       // nothing of this call may keep it alive
    static WeakReference Watch() => new(AssetLoader.LoadAsset<TextAsset>(EBundle.Skills, "Lists/Names"));

    [Fact]
    public void Missing_things_are_said_and_never_thrown()
    {
        // The package exists but is not loaded. This one call accounts for two messages, one about
        // the package and one about the cast.
        Assert.Null(AssetLoader.LoadAsset<TextAsset>(EBundle.Skills, "Lists/Names"));
        // The name is no known package, and this is logged even with logError off. The next line
        // tries the same way out of the folder through the asset's path, and it too gives null.
        Assert.Null(AssetLoader.LoadAsset<TextAsset>("../Skills", "Lists/Names", logError: false));
        Assert.Null(AssetLoader.LoadAsset<TextAsset>(EBundle.Skills, "../Status/Note", logError: false));
        var errors = Game.TakeErrors();
        Assert.Contains(errors, error => error.Contains("GetAsset<PawBrawl.Framework.Texts.TextAsset>() failed - Bundle is not loaded: Skills/Lists/Names"));
        Assert.Contains(errors, error => error.Contains("can't cast the asset : Skills/Lists/Names to the wanted type"));
        Assert.Contains(errors, error => error.Contains("s_GroupToTQAddressable does not contain referenceName: ../Skills"));
    }

    [Fact]
    public void One_bad_package_of_several_gives_one_answer_and_can_be_tried_again()
    {
        var count = 0;
        // Skills and LD02 are fine, Status is not, and the common answer is false. The count shows
        // that the callback did not run once for each package.
        Assert.False(m_Content.Wait<bool>(done => AssetLoader.LoadAssetPackageAsync(isLoaded => { count++; done(isLoaded); }, false, EBundle.Skills, EBundle.Status, EBundle.LD02)));
        // Leaves time for a second answer, which would otherwise come after the check.
        Game.Frames(5);
        Assert.Equal(1, count);
        Assert.False(m_Content.Wait<bool>(done => AssetLoader.LoadAssetPackageAsync(EBundle.Status, done)));
        Assert.Contains(Game.TakeErrors(), error => error.Contains("can't find asset at path : Status/Broken.xml"));

        // The failed package is unloaded before the file is mended, so the next load starts from
        // the beginning and reads the new text.
        AssetLoader.UnloadAssetPackage(EBundle.Status);
        File.WriteAllText(Path.Combine(m_Content.Folder, "Status", "Broken.xml"), "<Object/>");
        Assert.True(m_Content.Wait<bool>(done => AssetLoader.LoadAssetPackageAsync(EBundle.Status, done)));
    }

    [Fact]
    public void A_caller_that_fails_keeps_no_answer_from_the_others()
    {
        var isAnswered = false;
        // This caller is registered first, so its exception is thrown before the second one gets
        // its turn. The exception must end up in the log, and the load must still be counted as
        // finished.
        AssetLoader.LoadAssetPackageAsync(EBundle.Skills, _ => throw new InvalidOperationException("my own fault"));
        AssetLoader.LoadAssetPackageAsync(EBundle.Skills, _ => isAnswered = true);
        Game.Until(() => isAnswered);
        Assert.Contains("my own fault", Game.TakeErrors()[0]);
        Assert.Equal(-.75f, AssetLoader.ComputeProgression());
    }

    [Fact]
    public void An_unload_during_a_load_leaves_nobody_waiting()
    {
        var answers = new List<bool>();
        AssetLoader.LoadAssetPackageAsync(EBundle.Skills, answers.Add);
        // Unloads while the first load is under way. That caller gets false, the one after the
        // unload gets true, and the package is there in the end.
        AssetLoader.UnloadAssetPackage(EBundle.Skills);
        AssetLoader.LoadAssetPackageAsync(EBundle.Skills, answers.Add);
        Game.Until(() => answers.Count == 2);
        // Which answer comes first is left open; sorting puts false before true.
        Assert.Equal([false, true], answers.Order());
        Assert.True(AssetLoader.IsAssetPackageLoaded(EBundle.Skills));
        Assert.NotNull(AssetLoader.LoadAsset<Camera>(EBundle.Skills, "Crate"));
    }

    [Fact]
    public void Persistent_packages_stay_and_tagged_ones_go_together()
    {
        // Static is persistent and carries no tag, so it must outlast both the unload by tag and
        // the general one.
        m_Content.Wait<bool>(done => AssetLoader.LoadAssetPackageAsync(EBundle.Static, done, persistent: true));
        m_Content.Wait<bool>(done => AssetLoader.LoadAssetPackageWithTagAsync(done, "map", EBundle.Skills, EBundle.LD02));
        Assert.Equal([EBundle.Skills, EBundle.LD02], AssetLoader.GetLoadedPackagesWithTag("map"));
        // Takes away both packages of the tag, so the general unload after it finds nothing but
        // the persistent one, which it leaves.
        AssetLoader.UnloadTaggedAssetPackages("map");
        AssetLoader.UnloadAssetPackages();
        Assert.Empty(AssetLoader.GetLoadedPackagesWithTag("map"));
        Assert.Equal(["Static"], AssetLoader.GetAllLoadedPackages());
    }

    [Fact]
    public void Scenes_come_with_their_package_and_unknown_ones_answer_no()
    {
        // The package was not loaded before; the scene call fetches it first. Tree stands in the
        // scene file and shows that the scene was really built.
        Assert.True(m_Content.Wait<bool>(done => AssetLoader.LoadSceneAsync(EBundle.LD02, callback: done)));
        Assert.NotNull(World.Find("Tree"));
        Assert.NotNull(AssetLoader.Instance);
        // An unknown scene must answer false instead of leaving the caller waiting, when it is
        // loaded and when it is unloaded.
        Assert.False(m_Content.Wait<bool>(done => AssetLoader.LoadSceneAsync("Nowhere", loadMatchingPackage: false, done)));
        Assert.False(m_Content.Wait<bool>(done => AssetLoader.UnloadSceneAsync("Nowhere", done)));
    }

    [Fact]
    public void Downloads_of_what_is_here_are_done_at_once()
    {
        // Starts at -1 so that the 0 below proves that the size was reported and not merely left
        // alone.
        var size = -1f;
        Assert.True(m_Content.Wait<bool>(done => AssetLoader.DownloadAssetsBundles([EBundle.Skills, EBundle.LD02], done, bytes => size = bytes)));
        Assert.Equal(0, size);
        Assert.True(m_Content.Wait<bool>(done => AssetLoader.DownloadAssetPackageAsync("Skills", done)));
        Assert.False(m_Content.Wait<bool>(done => AssetLoader.DownloadAssetPackageAsync("Nothing", done)));
    }

    [Theory]
    [InlineData(EBundleLoading.File)]
    [InlineData(EBundleLoading.Memory)]
    public void A_package_can_also_come_as_one_file(EBundleLoading how)
    {
        Directory.CreateDirectory(Path.Combine(m_Content.Folder, "Bundles"));
        // The archive holds the content of the folder without the folder's own name, so Crate.xml
        // lies at its root. It is named Skills without an extension, as the package is.
        ZipFile.CreateFromDirectory(Path.Combine(m_Content.Folder, "Skills"), Path.Combine(m_Content.Folder, "Bundles", "Skills"));
        // Plain text in place of an archive, to make opening this package fail in both ways of
        // loading.
        File.WriteAllText(Path.Combine(m_Content.Folder, "Bundles", "Status"), "no package");
        // Static, so it is set before the loader is made and asked for anything.
        AssetBundleLoader.BundleLoading = how;
        var loader = new SceneObject("Loader").Add<LoaderHolder>().ComponentContainer.AddTQComponent<AssetBundleLoader>();

        Assert.True(m_Content.Wait<bool>(done => loader.LoadAssetPackageAsync(EBundle.Skills, done)));
        // The name is written in capitals while the file is Crate.xml, so the lookup must ignore
        // case.
        Assert.True(loader.LoadAsset<Camera>(out var camera, EBundle.Skills, "CRATE"));
        Assert.Equal(33, camera!.FieldOfView);
        loader.UnloadAssetPackage(EBundle.Skills);
        Assert.False(loader.IsAssetPackageLoaded(EBundle.Skills));

        Assert.False(m_Content.Wait<bool>(done => loader.LoadAssetPackageAsync(EBundle.Status, done)));
        Assert.Contains("AssetLoader.GetBundle('Status') failed - uri: ", Game.TakeErrors()[0]);
    }

    [Fact]
    public void Single_files_are_found_by_trying_extensions_the_frequent_ones_first()
    {
        // This loader reads single files, so no package has to be loaded first.
        var loader = new SceneObject("Loader").Add<LoaderHolder>().ComponentContainer.AddTQComponent<AssetDatabaseLoader>();
        for (var i = 0; i < 3; i++) Assert.True(loader.LoadAsset<TextAsset>(out _, EBundle.Skills, "Lists/Names"));
        // The place in the list depends on how often an extension has led to a file; after three
        // finds .txt is expected at index 9.
        Assert.Equal(9, loader.SupportedExtensions.IndexOf(".txt"));
        // Two misses of the same name leave one error: a missing file is reported the first time
        // and then kept quiet.
        for (var i = 0; i < 2; i++) Assert.False(loader.LoadAsset<TextAsset>(out _, EBundle.Skills, "Lists/None"));
        Assert.Single(Game.TakeErrors());
    }
}

/// <summary>
/// An empty behaviour that gives the tests a ComponentContainer to which they can add a loader.
/// </summary>
public sealed class LoaderHolder : TQBehaviour;
