using PawBrawl.App.Flow;
using PawBrawl.Match.Flow;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Tutorials;

/// <summary>Brings the lesson that a match is played for, as soon as its map is there.</summary>
public sealed class MatchTutorials : TQBehaviour
{
    protected override void OnCreate()
    {
        base.OnCreate();
        PawBrawlGameManager.OnMapLoaded += Begin;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        PawBrawlGameManager.OnMapLoaded -= Begin;
    }

    void Begin()
    {
        if (PBFTUEManager.FTUELevelTutorialEnabled && ServerNetworker.Instance.Live()?.Map == EPawBrawlMap.LDFTUE) PBFTUEManager.InstantiateFTUELevelManager(Object);
        else if (PBFTUEManager.IsFirstGameVSBot && MatchmakingData.IsFTUE) PBFTUEManager.InstantiateFirstGameVSBotManager(Object);
    }
}
