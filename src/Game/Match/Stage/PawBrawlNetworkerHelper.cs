using PawBrawl.Netplay;

namespace PawBrawl.Match.Stage;

/// <summary>Spawns the objects that run a match and belong to nobody. For the host.</summary>
public static class PawBrawlNetworkerHelper
{
    /// <summary>On every peer: the match's object is there.</summary>
    public static event Action? OnServerNetworkerSpawned;

    internal static void TellServerNetworkerSpawned() => OnServerNetworkerSpawned?.Invoke();

    /// <summary>None without a template of that name.</summary>
    public static NetworkObject? SpawnNetworker(NetworkRunner runner, string name) =>
        PawBrawlRessourcesHelper.LoadNetworker<SceneObject>(name) is { } template ? runner.Spawn(template) : null;

    public static NetworkObject? SpawnTimerNetworker(NetworkRunner runner) => SpawnNetworker(runner, "TimerNetworker");
    public static NetworkObject? SpawnServerNetworker(NetworkRunner runner) => SpawnNetworker(runner, "ServerNetworker");
    public static NetworkObject? SpawnAnalyticsNetworker(NetworkRunner runner) => SpawnNetworker(runner, "AnalyticsNetworker");
    public static NetworkObject? SpawnPopupTextManager(NetworkRunner runner) => SpawnNetworker(runner, "PopupTextManager");
    public static NetworkObject? SpawnFXNetworker(NetworkRunner runner) => SpawnNetworker(runner, "FXNetworkerManager");
    public static NetworkObject? SpawnSkillNetworker(NetworkRunner runner) => SpawnNetworker(runner, "SkillNetworkManager");

    /// <summary>The clock comes before the match: rules set it.</summary>
    public static void SpawnAllNetworkerManager(NetworkRunner runner)
    {
        SpawnTimerNetworker(runner);
        SpawnServerNetworker(runner);
        SpawnAnalyticsNetworker(runner);
        SpawnPopupTextManager(runner);
        SpawnFXNetworker(runner);
        SpawnSkillNetworker(runner);
    }
}
