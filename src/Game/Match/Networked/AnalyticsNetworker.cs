namespace PawBrawl.Match.Networked;

/// <summary>
/// Takes what the host counts about a player to the player's own program, which reports it. Nothing is counted yet: for now
/// it is only there, in its place among the match's objects.
/// </summary>
public sealed partial class AnalyticsNetworker : TQNetworker
{
    public static AnalyticsNetworker? Instance { get; private set; }

    /// <summary>The avatar of that id is the one of the player at this program.</summary>
    public static bool IsForMe(string uid) => VoduzNetworker.IsMainPlayerSet && VoduzNetworker.MainPlayer.UID == uid;

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        Instance = this;
    }
}
