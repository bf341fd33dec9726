/*
 * Loads each package that has a folder in the content, one after another in one game; a failure
 * names the package and the collected errors.
 */
namespace PawBrawl.Game.Tests.Services;

public sealed class PackagesTests
{
    [Fact]
    public void Every_package_of_the_game_loads()
    {
        using var content = new ContentGame();
        foreach (var package in Enum.GetValues<EBundle>())
            if (Directory.Exists(Path.Combine(content.Folder, package.ToString())))
                Assert.True(content.Wait<bool>(done => AssetLoader.LoadAssetPackageAsync(package, done)), $"{package}: {string.Join('\n', content.Game.TakeErrors())}");
    }
}
