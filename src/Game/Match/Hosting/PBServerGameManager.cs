using PawBrawl.App.Scenes;

namespace PawBrawl.Match.Hosting;

/// <summary>The scene in which a match server waits for its match.</summary>
public sealed class PBServerGameManager : GameManager
{
    /// <summary>Seconds that a match lasts when nothing else is said.</summary>
    public const int c_DefaultGameTime = 180;

    /// <summary>Seconds that a server waits once all its players have gone.</summary>
    public const float c_DefaultExpirationTime = 30;
}
