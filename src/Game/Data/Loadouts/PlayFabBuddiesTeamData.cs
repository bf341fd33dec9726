using PawBrawl.Backend.Hosted;

namespace PawBrawl.Data.Loadouts;

/// <summary>A team that the services give to everybody. Waits for its first user; players keep their own in <see cref="BuddiesTeam"/>.</summary>
public sealed class PlayFabBuddiesTeamData
{
    public PlayFabBuddiesTeamData(TextData? titleData)
    {
        if (titleData == null) TQLog.Error("PlayFabBuddiesTeamData: the title data is not available");
    }

    public string BuddiesTeam { get; set; } = "";

    /// <summary>Nothing is kept there yet.</summary>
    public void ReadBuddiesTeamData() { }
}
