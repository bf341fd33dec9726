namespace PawBrawl.Services.Packages;

/// <summary>Adds the scenes of open package files to those that the program knows anyway.</summary>
sealed class PackageScenes(ISceneSource? others, IEnumerable<TQBundle> bundles) : ISceneSource
{
    public bool Knows(string scene) => SourceOf(scene) != null;
    public Task Prepare(string scene) => SourceOf(scene)!.Prepare(scene);
    public SceneObject Template(string scene) => SourceOf(scene)!.Template(scene);

    ISceneSource? SourceOf(string scene) =>
        bundles.Select(bundle => bundle.Bundle?.Scenes).FirstOrDefault(source => source?.Knows(scene) == true) ?? (others?.Knows(scene) == true ? others : null);
}
