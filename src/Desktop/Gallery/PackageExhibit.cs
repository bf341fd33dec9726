using PawBrawl.Engine;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Interface;
using PawBrawl.Services.Packages;

namespace PawBrawl.Desktop.Gallery;

/// <summary>All packages to load and unload, and what that does to the memory.</summary>
public sealed class PackageExhibit : Exhibit
{
    public override void Show(string name) => SoundExhibit.Build("Prototype/PackageDesk").Add<PackageDesk>();
}

sealed class PackageDesk : Component
{
    const int c_Lines = 14;

    readonly List<string> m_History = [];

    protected override void OnStart()
    {
        var card = World.Get<Assets>().Load<SceneObject>("Prototype/PackageCard")!;
        var known = World.Get<Assets>().Files.Select(file => file.Address.Split('/')[0]).ToHashSet();
        foreach (var package in Enum.GetValues<EBundle>())
        {
            if (!known.Contains(package.ToString())) continue;
            var row = card.Copy(Object.Find("Content"));
            row.Name = package.ToString();
            row.Find("Label")!.Get<Text>()!.Value = package.ToString();
            var button = row.Find("LoadButton")!;
            button.Name = "Load" + package;
            button.Get<Button>()!.Clicked += () => Switch(package, row);
            Show(package, row, AssetLoader.IsAssetPackageLoaded(package) ? "loaded" : "");
        }
        Note("at the start");
    }

    void Switch(EBundle package, SceneObject row)
    {
        if (AssetLoader.IsAssetPackageLoaded(package))
        {
            AssetLoader.UnloadAssetPackage(package);
            Show(package, row, "");
            Note($"without {package}");
            return;
        }
        var began = World.Clock.RealTime;
        Show(package, row, "loading");
        AssetLoader.LoadAssetPackageAsync(package, isLoaded =>
        {
            Show(package, row, isLoaded ? $"loaded in {World.Clock.RealTime - began:f2} s" : "failed");
            Note($"with {package}");
        });
    }

    static void Show(EBundle package, SceneObject row, string state)
    {
        row.Find("State")!.Get<Text>()!.Value = state;
        row.Find("Load" + package)!.Find("Label")!.Get<Text>()!.Value = AssetLoader.IsAssetPackageLoaded(package) ? "UNLOAD" : "LOAD";
    }

    void Note(string what)
    {
        var megabytes = GC.GetTotalMemory(forceFullCollection: true) / 1e6;
        Object.Find("Memory")!.Get<Text>()!.Value = $"{megabytes:f1} MB";
        m_History.Add($"{megabytes:f1} MB {what}");
        Object.Find("History")!.Get<Text>()!.Value = string.Join('\n', m_History.TakeLast(c_Lines));
        Log.Info($"Packages: {m_History[^1]}");
    }
}
