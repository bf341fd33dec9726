using PawBrawl.Match.Photos;

namespace PawBrawl.Menus.Lobby;

/// <summary>For a lobby with more than one place to stand in. Waits for its first user: <see cref="MainMenuLobbyMenuState"/> makes its only platform itself.</summary>
public sealed class LobbyBackgroundManager : Singleton<LobbyBackgroundManager>
{
    /// <summary>None as long as there is only one place.</summary>
    public LobbyPlatform? CurrentPlatform { get; set; }

    /// <summary>There is none to load yet.</summary>
    public void LoadBackground(string name) { }

    /// <summary>Only has it at hand; nothing is placed in the scene.</summary>
    /// <param name="path">In the package of the interface.</param>
    public void GeneratePlatform(string path) => AssetLoader.LoadAsset<SceneObject>(EBundle.UI, path);
}
