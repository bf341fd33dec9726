namespace PawBrawl.Data.Loadouts;

/// <summary>The parts of the tutorial. The services know them by name.</summary>
public enum FTUEType
{
    None = -1,
    AvatarCreation,
    Level,

    /// <summary>Matches against bots.</summary>
    BotGame,

    /// <summary>The steps in the lobby.</summary>
    UI,

    /// <summary>The buddies' adventure.</summary>
    VivuvevIvovaruva,
    Count,
}
