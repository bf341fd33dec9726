using PawBrawl.App.Scenes;

namespace PawBrawl.Match.Flow;

/// <summary>The manager of the arena.</summary>
public class PawBrawlGameManager : GameManager
{
    public static new PawBrawlGameManager? Instance => GameManager.Instance as PawBrawlGameManager;

    /// <summary>This program runs matches for others.</summary>
    public static bool IsServer => World.Options.IsServer;
}
