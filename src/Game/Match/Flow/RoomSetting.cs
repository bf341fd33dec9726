using PawBrawl.Netplay;

namespace PawBrawl.Match.Flow;

/// <summary>The session of a quick start that is started again.</summary>
public sealed record RoomSetting
{
    /// <summary>With whoever has the same code; otherwise nobody else finds the room.</summary>
    public bool PlayTogether { get; init; }
    public string RoomCode { get; init; } = "007";
    public EGameMode Mode { get; init; } = EGameMode.AutoHostOrClient;
}
